namespace Orvane.App;

/// What was chosen for a war that is to begin.
sealed record NewWar(string scenario)
{
    /// Who plays which side. Without them one person plays the first side, and the computer all others.
    public IReadOnlyList<QV_Player> players { get; init; } = [];

    /// Of a match by e-mail.
    public QV_Match? match { get; init; }
}
