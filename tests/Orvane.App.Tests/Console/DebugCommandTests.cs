using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public sealed class DebugCommandTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;
    readonly List<string> said = [];
    readonly DebugCommand console;

    public DebugCommandTests()
    {
        PathGameData.useFolders(folder);
        console = begin();
    }

    public void Dispose()
    {
        PathGameData.useFolders(null);
        Directory.Delete(folder, recursive: true);
    }

    DebugCommand begin()
    {
        var made = new DebugCommand();
        made.load();
        foreach (string name in (string[])["sayOnce", "sayTwice", "listen"])
            made.addCommand(new(name, "help of " + name, words =>
                {
                    said.Add(string.Join('|', words));
                    return CommandResult.ok("said");
                }));
        made.addCommand(new("alias", "", made.addAlias));
        made.addCommand(new("fail", "", _ => CommandResult.error("no")));
        return made;
    }

    bool type(string line)
    {
        console.input = line;
        return console.onValidateCommand();
    }

    [Fact]
    public void Tab_lists_the_matching_commands_and_then_goes_through_them()
    {
        console.input = "say";
        string tab()
        {
            console.commandCompletion();
            return console.input;
        }
        Assert.Equal(["say", "sayOnce", "sayTwice", "sayOnce"], [tab(), tab(), tab(), tab()]);
        Assert.Equal(("List 2 commands starting with say\n", "sayOnce\nsayTwice"), (console.output.message, console.output.result));

        console.endCompletion();
        console.input = "li";
        Assert.Equal("listen", tab());
        console.endCompletion();
        console.input = "Say";
        Assert.Equal("Say", tab());
        Assert.Equal("No command found starting with Say", console.output.message);
    }

    [Fact]
    public void Only_successful_commands_clear_the_line_and_are_remembered()
    {
        Assert.True(type("  sayOnce  a   b "));
        Assert.Equal("sayOnce|a|b", Assert.Single(said));
        Assert.Equal("", console.input);
        Assert.False(type("fail"));
        Assert.False(type("SayOnce"));
        Assert.Equal(("SayOnce", "Unknown command : SayOnce"), (console.input, console.output.message));
        Assert.False(type("   "));

        for (int i = 0; i < 25; i++)
            type($"listen {i}");
        for (int i = 0; i < 30; i++)
            console.recallPreviousCommand();
        Assert.Equal("listen 5", console.input);
        console.recallNextCommand();
        Assert.Equal("listen 6", console.input);

        console.onClose();
        var later = begin();
        later.recallPreviousCommand();
        Assert.Equal("listen 24", later.input);
    }

    [Fact]
    public void An_alias_runs_its_command_and_cannot_call_itself()
    {
        Assert.True(type("alias m sayOnce now"));
        Assert.False(type("!m further words"));
        Assert.Equal("sayOnce|now", Assert.Single(said));
        Assert.Equal("", console.input);
        console.recallPreviousCommand();
        Assert.Equal("sayOnce now", console.input);
        Assert.Contains("!m   ->   sayOnce now ", begin().listAliases([]).result);

        type("alias a !b");
        type("alias b !a");
        Assert.False(type("!a"));
        Assert.Equal((LogType.Error, "Alias !a recalls itself"), (console.output.logType, console.output.message));
        Assert.False(type("!none"));
        Assert.Equal("Unknown alias : !none", console.output.message);
    }
}
