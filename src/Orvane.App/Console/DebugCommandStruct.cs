namespace Orvane.App;

/// <summary>A command of the console. `words` is the typed line, split at its
/// spaces: the name of the command, then its arguments.</summary>
delegate CommandResult DebugCommandDelegate(string[] words);

readonly record struct DebugCommandStruct(string commandName, string commandMan, DebugCommandDelegate commandFunc)
{
    const int never = int.MaxValue;

    /// <summary>The number of words, counting its name, from which on the command
    /// changes the war. With fewer it only shows something.</summary>
    public int changesFrom { get; init; } = never;

    /// <summary>Whether the command can always run, because it has nothing to do with the war.</summary>
    public bool isFree { get; init; }

    /// <summary>Whether the command may change the war at any time when no human player is left at this device. Other commands may change
    /// it only while it waits for a player's orders, which then never happens.</summary>
    public bool takesEmptySeats { get; init; }

    public bool changes(string[] words) => words.Length >= changesFrom && !(changesFrom > 1 && words.asksForUsage());
}
