namespace Orvane.App;

/// <summary>Runs what developers type into the console: commands and aliases. Also keeps the history
/// and completes names of commands.</summary>
sealed partial class DebugCommand
{
    readonly SortedDictionary<string, DebugCommandStruct> pCommands = new(StringComparer.Ordinal);
    readonly HashSet<string> expanding = [];

    /// <summary>The text in the input line.</summary>
    public string input { get; set; } = "";

    /// <summary>The last result that was not silent.</summary>
    public CommandResult output { get; private set; } = CommandResult.silent(true);

    /// <summary>Returns why a command cannot run now, or null if it can.</summary>
    public Func<DebugCommandStruct, string[], string?> refusal { get; init; } = (_, _) => null;

    /// <summary>Called after a command has changed the war.</summary>
    public Action changed { get; init; } = () => { };

    public bool addCommand(DebugCommandStruct command)
    {
        if (command.commandName == "" || command.commandFunc == null)
            return false;
        pCommands[command.commandName] = command;
        return true;
    }

    /// <summary>All commands in alphabetical order, regardless of capitals.</summary>
    public IEnumerable<DebugCommandStruct> commands => pCommands.Values.OrderBy(one => one.commandName, StringComparer.OrdinalIgnoreCase);

    /// <summary>Runs the input line. If that succeeds, adds the line to the history and clears it.</summary>
    public bool onValidateCommand()
    {
        string line = removeInconsistentChars(input.Trim());
        if (!parseCommand(line))
            return false;
        updateHistory(line);
        input = "";
        return true;
    }

    // Removes the characters that the arrow keys type on some systems.
    static string removeInconsistentChars(string text) => string.Concat(text.Where(sign => sign is < '\uF700' or > '\uF703'));

    bool parseCommand(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            return false;
        if (pCommands.TryGetValue(words[0], out var command))
            return log(refusal(command, words) is { } reason ? CommandResult.error(reason) : run(command, words));
        return words[0].StartsWith(DebugCommandDefs.pAliasKey, StringComparison.Ordinal)
            ? recall(words[0])
            : log(CommandResult.error("Unknown command : " + words[0]));
    }

    CommandResult run(DebugCommandStruct command, string[] words)
    {
        var answer = command.commandFunc(words);
        if (answer.isOk && command.changes(words))
            changed();
        return answer;
    }

    /// <summary>Replaces the alias in the input line by its text and runs that, so the history gets the text too. An alias that calls
    /// itself would never end, so it is refused.</summary>
    bool recall(string word)
    {
        string name = word[DebugCommandDefs.pAliasKey.Length..];
        if (!pAliases.TryGetValue(name, out string? text))
            return log(CommandResult.error("Unknown alias : " + word));
        if (!expanding.Add(name))
            return log(CommandResult.error($"Alias {word} recalls itself"));
        try
        {
            input = text;
            onValidateCommand();
        }
        finally
        {
            expanding.Remove(name);
        }
        return false;
    }

    /// <summary>Shows the result instead of the last one, unless it is silent. Returns whether the command succeeded.</summary>
    bool log(CommandResult answer)
    {
        if (answer.logType is LogType.Error or LogType.Warning or LogType.Log)
            output = answer;
        return answer.isOk;
    }

    public void showHelp() => log(help([]));

    public CommandResult help(string[] words) =>
        CommandResult.ok(
            $"List all commands ({pCommands.Count}). Type a command followed by '?' for more info (ex : \"aics ?\").",
            string.Concat(
                commands.Select(one =>
                    $"\n{one.commandName}\n   {DebugCommandDefs.commandHelpColor}{one.commandMan}{DebugCommandDefs.commandEndColor}\n"
                )
            )
        );
}
