using System.Globalization;

namespace Orvane.App;

static class DebugCommandDefs
{
    public const string commandOkColor = "<color=green>",
        commandOutputColor = "<color=white>",
        commandErrorColor = "<color=red>",
        commandWarningColor = "<color=yellow>",
        commandHelpColor = "<color=teal>",
        commandEndColor = "</color>";

    /// <summary>The sign that is typed before the name of an alias to run it.</summary>
    public const string pAliasKey = "!";

    public const string pSaveLogFileName = "DebugCmdLogSaved.txt",
        pHistoryFileName = "DebugCmdHistory.txt",
        pHistoryJSONKey = "history";
    public const int pHistoryStack = 20;

    public const string wrongFormatError = "Wrong format",
        helpMessage = "Usage : ";

    // The largest number that can be typed in a command. With larger ones, calculations in the rules could exceed the range of integers.
    const int most = 1_000_000;

    public static bool isNumber(string word, out int value) =>
        int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value) && Math.Abs((long)value) <= most;

    /// <summary>Returns the name as developers type it in the console: with underscores instead of spaces, because spaces separate the
    /// words of a command.</summary>
    public static string written(string name) => name.Trim().Replace(' ', '_');

    public static bool isNamed(this QV_CoreModel model, string word) => written(model.name) == written(word);

    public static bool asksForUsage(this string[] words) => words.Length > 1 && words[1] == "?";
}

/// <summary>The result of a console command. A silent result is not shown, so the result of the previous command stays on the
/// screen.</summary>
readonly record struct CommandResult(string message, LogType logType, string result, bool isOk)
{
    public static CommandResult ok(string message, string result = "") => new(message, LogType.Log, result, true);

    public static CommandResult warning(string message) => new(message, LogType.Warning, "", false);

    public static CommandResult error(string message) => new(message, LogType.Error, "", false);

    public static CommandResult usage(string[] words, string suffix) => warning(DebugCommandDefs.helpMessage + words[0] + suffix);

    public static CommandResult silent(bool isOk) => new("", LogType.Assert, "", isOk);

    public static readonly CommandResult wrongFormat = error(DebugCommandDefs.wrongFormatError);

    /// <summary>Returns the result as it is written to the file with the saved output.</summary>
    public override string ToString() =>
        logType switch
        {
            LogType.Error => headed(DebugCommandDefs.commandErrorColor, "Error"),
            LogType.Warning => headed(DebugCommandDefs.commandWarningColor, "Warning"),
            LogType.Log =>
                $"{headed(DebugCommandDefs.commandOkColor, "OK")}\n{DebugCommandDefs.commandOutputColor}{result}{DebugCommandDefs.commandEndColor}",
            _ => "",
        };

    string headed(string color, string kind) => $"{color}> Command {kind} : {message}{DebugCommandDefs.commandEndColor}";
}
