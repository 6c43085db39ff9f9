namespace Orvane.App;

// The files that the console writes: the lines that were typed, the aliases, and the saved output.
partial class DebugCommand
{
    readonly List<string> pHistory = [];
    readonly Dictionary<string, string> pAliases = [];
    int pRecallIndex;

    static string historyFile => Path.Combine(PathGameData.pathToGameLogDir, DebugCommandDefs.pHistoryFileName);
    static string aliasFile => Path.Combine(PathGameData.pathToGameUserConfigDir, PathGameData.debugCmdFilename);

    public void load()
    {
        pHistory.AddRange(ParserUtil.getStringListFromDict(ParserUtil.load(historyFile), DebugCommandDefs.pHistoryJSONKey) ?? []);
        foreach (var (name, text) in ParserUtil.load(aliasFile) ?? [])
            pAliases[name] = text?.ToString() ?? "";
    }

    public void onSaveHistory() =>
        ParserUtil.save(
            new() { [DebugCommandDefs.pHistoryJSONKey] = pHistory.ConvertAll(line => (object?)line) },
            historyFile,
            force: true
        );

    void saveAliases() => ParserUtil.save(pAliases.ToDictionary(alias => alias.Key, alias => (object?)alias.Value), aliasFile, force: true);

    /// <summary>Opens the file with the saved output of the console, in the system's program for text files.</summary>
    public Action<string> openFile { get; init; } = _ => { };

    public CommandResult saveLog(string[] words)
    {
        string file = Path.Combine(PathGameData.pathToGameLogDir, DebugCommandDefs.pSaveLogFileName);
        try
        {
            Directory.CreateDirectory(PathGameData.pathToGameLogDir);
            File.WriteAllText(file, output.ToString());
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return CommandResult.error(problem.Message);
        }
        openFile(file);
        return CommandResult.ok("Log output saved in file " + file);
    }

    public void onSaveLog() => log(saveLog([]));

    /// <summary>Closes the console's window.</summary>
    public Action hide { get; init; } = () => { };

    /// <summary>Closes the console and saves the lines that were typed in it. If the program ends while the console is open, these lines
    /// are lost.</summary>
    public void onClose()
    {
        onSaveHistory();
        hide();
    }

    public CommandResult closeCmd(string[] words)
    {
        onClose();
        return CommandResult.silent(true);
    }

    void updateHistory(string line)
    {
        if (pHistory.Count >= DebugCommandDefs.pHistoryStack)
            pHistory.RemoveRange(0, pHistory.Count - DebugCommandDefs.pHistoryStack + 1);
        pHistory.Add(line);
        pRecallIndex = 0;
    }

    public void recallPreviousCommand()
    {
        pRecallIndex = Math.Min(pRecallIndex + 1, pHistory.Count);
        if (pRecallIndex > 0)
            input = pHistory[^pRecallIndex];
    }

    public void recallNextCommand()
    {
        pRecallIndex = Math.Max(pRecallIndex - 1, 0);
        if (pRecallIndex > 0)
            input = pHistory[^pRecallIndex];
    }

    public CommandResult commandHistory(string[] words) =>
        pHistory.Count == 0
            ? CommandResult.silent(false)
            : CommandResult.ok("Command history :", string.Concat(pHistory.Select(line => "\n" + line)));

    public CommandResult addAlias(string[] words)
    {
        const string key = DebugCommandDefs.pAliasKey;
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, $" <aliasName> <command> - Recall an alias using \"{key}\", e.g. : {key}myAlias");
        string text = string.Concat(words.Skip(2).Select(word => word + " "));
        pAliases[words[1]] = text;
        saveAliases();
        return CommandResult.ok($"Alias added {key}{words[1]} for command {text}");
    }

    public CommandResult removeAlias(string[] words)
    {
        if (words.Length < 2 || words.asksForUsage())
            return CommandResult.usage(words, " <aliasName>");
        if (!pAliases.Remove(words[1]))
            return CommandResult.error($"Alias not found {DebugCommandDefs.pAliasKey}{words[1]}");
        saveAliases();
        return CommandResult.ok($"Alias removed {DebugCommandDefs.pAliasKey}{words[1]}");
    }

    public CommandResult listAliases(string[] words) =>
        CommandResult.ok(
            "Alias list : ",
            string.Concat(pAliases.Select(alias => $"\n{DebugCommandDefs.pAliasKey}{alias.Key}   ->   {alias.Value}"))
        );
}
