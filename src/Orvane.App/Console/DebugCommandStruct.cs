namespace Orvane.App;

/// <summary>Word 0 is the name of the command as it was typed.</summary>
delegate CommandResult DebugCommandDelegate(string[] words);

/// <summary>One command of the console.</summary>
readonly record struct DebugCommandStruct(string commandName, string commandMan, DebugCommandDelegate commandFunc)
{
    const int never = int.MaxValue;

    /// <summary>With so many words it changes the war; with fewer it only looks.</summary>
    public int changesFrom { get; init; } = never;

    /// <summary>It has nothing to do with the war, and runs whatever happens there.</summary>
    public bool isFree { get; init; }

    /// <summary>When nobody at this device plays any more, no step of the
    /// war waits for orders: this command then does not either.</summary>
    public bool takesEmptySeats { get; init; }

    public bool changes(string[] words) => words.Length >= changesFrom && !(changesFrom > 1 && words.asksForUsage());
}
