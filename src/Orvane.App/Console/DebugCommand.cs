namespace Orvane.App;

/// <summary>Runs the commands and aliases that developers type into the console. It also stores the typed lines and completes the names of
/// commands.</summary>
sealed partial class DebugCommand
{
    readonly SortedDictionary<string, DebugCommandStruct> pCommands = new(StringComparer.Ordinal);
    readonly HashSet<string> expanding = [];

    /// <summary>The text in the input line.</summary>
    public string input { get; set; } = "";

    /// <summary>The result that is shown below the input line. Commands with a silent result do not change it.</summary>
    public CommandResult output { get; private set; } = CommandResult.silent(true);

    /// <summary>Returns the reason why a command with these words cannot run now, or null if it can.</summary>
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

    // Removes characters that some systems insert when an arrow key is pressed.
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

    /// <summary>Runs an alias: replaces its name in the input line by its text, and runs that text. So the history contains the text as
    /// well. An alias that calls itself is refused, because it would never end.</summary>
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

    /// <summary>Shows the result of a command. A silent result leaves the last one visible. Returns whether the command
    /// succeeded.</summary>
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
