namespace Orvane.App;

// Completes commands in the console. The first Tab lists all commands that begin with the typed text. Each further Tab writes the next of
// them into the input line.
partial class DebugCommand
{
    string pLastInputValue = "";
    int pCompletionCall;

    /// <summary>Ends the completion when another key than Tab is pressed, so that the next Tab begins with the text that has been typed by
    /// then.</summary>
    public void endCompletion() => pCompletionCall = 0;

    /// <summary>Completes a command once while the console opens. The first completion is slow, because its code must be compiled, and the
    /// user would notice that later.</summary>
    public void rehearse()
    {
        input = "help";
        commandCompletion();
        endCompletion();
        (input, output) = ("", CommandResult.silent(true));
    }

    public void commandCompletion()
    {
        if (input == "")
        {
            showHelp();
            return;
        }
        if (pCompletionCall++ == 0)
            pLastInputValue = input;
        string[] matches =
        [
            .. commands.Select(one => one.commandName).Where(name => name.StartsWith(pLastInputValue, StringComparison.Ordinal)),
        ];
        if (matches.Length == 0)
        {
            log(CommandResult.error("No command found starting with " + input));
            return;
        }
        if (matches.Length == 1)
            input = matches[0];
        else if (pCompletionCall > 1)
            input = matches[(pCompletionCall - 2) % matches.Length];
        log(CommandResult.ok($"List {matches.Length} commands starting with {pLastInputValue}\n", string.Join('\n', matches)));
    }
}
