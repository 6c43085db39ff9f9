namespace Orvane.App;

// The first Tab lists what the line may become, further ones put it there, one after the other.
partial class DebugCommand
{
    string pLastInputValue = "";
    int pCompletionCall;

    /// <summary>Any other key was pressed: the next Tab begins with the line as it is then.</summary>
    public void endCompletion() => pCompletionCall = 0;

    /// <summary>The first time takes long, as everything is compiled for it: while the console opens nobody feels that.</summary>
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
