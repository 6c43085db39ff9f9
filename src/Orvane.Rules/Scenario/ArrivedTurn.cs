namespace Orvane.Rules;

public enum TurnArrival
{
    New,

    /// The same turn stood there already.
    Known,
    Damaged,

    /// An archive of something else.
    NoTurn,

    /// The disk is full or protected.
    NotStored,
}

/// An archive that lay in the folder for matches by e-mail.
/// <param name="save">Where the turn stands now; null when it was not taken in.</param>
public sealed record ArrivedTurn(string archive, TurnArrival arrival, string? save = null)
{
    public bool isWhole => save != null;
}
