namespace Orvane.App;

/// Word 0 is the name of the command as it was typed.
delegate CommandResult DebugCommandDelegate(string[] words);

/// One command of the console.
readonly record struct DebugCommandStruct(string commandName, string commandMan, DebugCommandDelegate commandFunc)
{
    const int never = int.MaxValue;

    /// With so many words it changes the war; with fewer it only looks.
    public int changesFrom { get; init; } = never;

    /// It has nothing to do with the war, and runs whatever happens there.
    public bool isFree { get; init; }

    /// When nobody at this device plays any more, no step of the war waits for orders: this command then does not either.
    public bool takesEmptySeats { get; init; }

    public bool changes(string[] words) => words.Length >= changesFrom && !(changesFrom > 1 && words.asksForUsage());
}
