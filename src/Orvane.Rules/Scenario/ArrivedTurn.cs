namespace Orvane.Rules;

public enum TurnArrival
{
    New,

    /// The same turn stood there already.
    Known,
    Damaged,

    /// Damaged as well, but the same turn has come whole.
    Replaced,

    /// An archive of something else.
    NoTurn,

    /// The disk is full or protected.
    NotStored,
}

/// An archive that lay in the folder for matches by e-mail, or a folder into which it was unpacked.
/// <param name="save">Where the turn stands now; null when it was not taken in.</param>
public sealed record ArrivedTurn(string archive, TurnArrival arrival, string? save = null)
{
    public Guid match { get; init; }

    /// When it was put there.
    public DateTime date { get; init; }

    /// An earlier look has found it already, and nothing about it has changed.
    public bool wasSeen { get; init; }

    public bool isWhole => save != null;
}
