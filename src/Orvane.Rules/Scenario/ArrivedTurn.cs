namespace Orvane.Rules;

public enum TurnArrival
{
    New,

    /// <summary>The same turn stood there already.</summary>
    Known,
    Damaged,

    /// <summary>Damaged as well, but the same turn has come whole.</summary>
    Replaced,

    /// <summary>A saved game, but of no match.</summary>
    NoTurn,

    /// <summary>An archive of something else, which concerns nobody here.</summary>
    Foreign,

    /// <summary>The disk is full or protected.</summary>
    NotStored,
}

/// <summary>An archive that lay in the folder for matches by e-mail, or a folder into which it was unpacked.</summary>
/// <param name="save">Where the turn stands now; null when it was not taken in.</param>
public sealed record ArrivedTurn(string archive, TurnArrival arrival, string? save = null)
{
    public Guid match { get; init; }

    /// <summary>When it was put there.</summary>
    public DateTime date { get; init; }

    /// <summary>An earlier look has found it already, and nothing about it has changed.</summary>
    public bool wasSeen { get; init; }

    public bool isWhole => save != null;
}
