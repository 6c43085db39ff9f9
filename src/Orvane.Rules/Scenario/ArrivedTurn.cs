namespace Orvane.Rules;

public enum TurnArrival
{
    New,

    /// <summary>The same turn has already arrived before.</summary>
    Known,
    Damaged,

    /// <summary>The archive is damaged, but the same turn has also arrived undamaged.</summary>
    Replaced,

    /// <summary>A saved game, but not one of a match by e-mail.</summary>
    NoTurn,

    /// <summary>An archive that is ignored, usually because it does not belong to the game. The player is not told about it.</summary>
    Foreign,

    /// <summary>The turn could not be written, for example because the disk is full.</summary>
    NotStored,
}

/// <summary>An archive that was found in the folder for matches by e-mail, or a folder into which one was unpacked.</summary>
/// <param name="save">The folder in which the turn is now. Null when the turn was not imported.</param>
public sealed record ArrivedTurn(string archive, TurnArrival arrival, string? save = null)
{
    public Guid match { get; init; }

    /// <summary>The time at which the archive was put into the folder.</summary>
    public DateTime date { get; init; }

    /// <summary>Whether an earlier search has already found the archive, and it has not changed since.</summary>
    public bool wasSeen { get; init; }

    public bool isWhole => save != null;
}
