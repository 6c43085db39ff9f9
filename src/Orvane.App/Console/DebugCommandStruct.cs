namespace Orvane.App;

/// <summary>The method that carries out a console command. `words` is the typed line, split at its spaces: the name of the command first,
/// then its arguments.</summary>
delegate CommandResult DebugCommandDelegate(string[] words);

readonly record struct DebugCommandStruct(string commandName, string commandMan, DebugCommandDelegate commandFunc)
{
    const int never = int.MaxValue;

    /// <summary>The number of typed words from which on the command changes the war. The name of the command counts as the first. With
    /// fewer words, the command only shows something.</summary>
    public int changesFrom { get; init; } = never;

    /// <summary>Whether the command can run at any time, because it neither reads nor changes the war.</summary>
    public bool isFree { get; init; }

    /// <summary>Whether the command may change the war at any time if only computers are still playing at this device. All other commands
    /// that change the war must wait until a human player may give orders.</summary>
    public bool takesEmptySeats { get; init; }

    public bool changes(string[] words) => words.Length >= changesFrom && !words.asksForUsage();
}
