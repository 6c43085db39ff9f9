namespace Orvane.App;

/// <summary>Understands what is typed into the console: commands, aliases, what was typed before, and words that are only begun.</summary>
sealed partial class DebugCommand
{
    readonly SortedDictionary<string, DebugCommandStruct> pCommands = new(StringComparer.Ordinal);
    readonly HashSet<string> expanding = [];

    /// <summary>The line as it stands in the console.</summary>
    public string input { get; set; } = "";

    /// <summary>The last answer.</summary>
    public CommandResult output { get; private set; } = CommandResult.silent(true);

    /// <summary>Why a command must wait, or nothing.</summary>
    public Func<DebugCommandStruct, string[], string?> refusal { get; init; } = (_, _) => null;

    /// <summary>A command has changed the war.</summary>
    public Action changed { get; init; } = () => { };

    public bool addCommand(DebugCommandStruct command)
    {
        if (command.commandName == "" || command.commandFunc == null)
            return false;
        pCommands[command.commandName] = command;
        return true;
    }

    /// <summary>Regardless of capitals first, as in a dictionary.</summary>
    public IEnumerable<DebugCommandStruct> commands => pCommands.Values.OrderBy(one => one.commandName, StringComparer.OrdinalIgnoreCase);

    /// <summary>Runs the line. When it has done what it says, it makes room for the next one.</summary>
    public bool onValidateCommand()
    {
        string line = removeInconsistentChars(input.Trim());
        if (!parseCommand(line))
            return false;
        updateHistory(line);
        input = "";
        return true;
    }

    // Some keyboards write these signs for the arrow keys.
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

    /// <summary>The text of the alias takes its place in the line, and in the
    /// history. An alias that leads back to itself would never end.</summary>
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

    /// <summary>Each answer takes the place of the last one.</summary>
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
