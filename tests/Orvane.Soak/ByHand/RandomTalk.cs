using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Types random lines into the console, made from its commands, from names and ids of the war, and from nonsense.</summary>
sealed class RandomTalk(Random chance)
{
    const int remembered = 12,
        pause = 4;

    static readonly string[] others =
    [
        .. "? 0 1 2 3 -5 40 999999999999 x y Human Computer Disabled UC US UL A L S E Main Alternative Land Sea details cardsHand Expert !m m Noël".Split(
            ' '
        ),
    ];

    // After these commands the console would not get the next lines.
    static readonly string[] unused = ["close"];

    readonly Queue<string> last = new();
    string[] commands = [];

    public int lines { get; private set; }
    public IEnumerable<string> lastLines => last;

    public void say(PlayedProgram play)
    {
        // Types only now and then, so that the war can continue in between.
        if (chance.Next(pause) > 0 || play.hand.stage.screens.top is { isModal: true })
            return;
        play.open();
        // The war may have ended while the console was opening.
        if (play.program.war?.scene is not { isDebugConsoleVisible: true })
            return;
        if (commands.Length == 0)
            commands = [.. play.scene.commands.commands.Select(command => command.commandName).Except(unused)];
        for (int i = chance.Next(1, 5); i > 0 && play.program.war is { scene: not null }; i--)
            type(play, line(play.sc));
        // Sometimes the console stays open while the war continues.
        if (chance.Next(pause) > 0)
            play.program.war?.scene?.showDebugConsole(false);
    }

    void type(PlayedProgram play, string line)
    {
        lines++;
        last.Enqueue(line);
        if (last.Count > remembered)
            last.Dequeue();
        play.hand.tap(Keys.A, control: true);
        play.hand.type(line);
        play.hand.tap(chance.Next(20) == 0 ? Keys.Tab : Keys.Enter);
        play.hand.run();
    }

    string line(ScenarioController sc)
    {
        string command = one(commands);
        // Makes correct lines more often than chance would.
        if (chance.Next(3) > 0)
            switch (command)
            {
                case "unitAdd":
                    return $"unitAdd {chance.Next(6)} {one("UC", "US", "UL")} {one("A", "L", "S")} {one("A", "E")} {region(sc)}";
                case "unitHit" or "supplyUnits" or "addMoveRange":
                    return $"{command} {chance.Next(3)} {unit(sc)} {unit(sc)}";
                case "changeNationality":
                    return $"{command} {chance.Next(4)} {region(sc)}";
                case "playerType":
                    return $"{command} {player(sc)} {one("Human", "Human", "Computer", "Disabled")}";
                case "regionVP" or "regionIncome":
                    return $"{command} {region(sc)} {chance.Next(-3, 20)}";
                // A war that ends at once shows little, so players are rarely eliminated.
                case "killPlayer" when chance.Next(10) > 0:
                    return "listPlayers cardsHand";
            }
        return string.Join(' ', Enumerable.Range(0, chance.Next(5)).Select(_ => word(sc)).Prepend(command));
    }

    string word(ScenarioController sc) =>
        chance.Next(5) switch
        {
            0 => region(sc),
            1 => unit(sc),
            2 => player(sc),
            _ => one(others),
        };

    string one(params string[] words) => words[chance.Next(words.Length)];

    string region(ScenarioController sc) => DebugCommandDefs.written(sc.regions.regions[chance.Next(sc.regions.regions.Length)].name);

    string unit(ScenarioController sc) => sc.units[chance.Next(sc.units.count)]!.id.ToString();

    string player(ScenarioController sc) => DebugCommandDefs.written(sc.players[chance.Next(sc.players.count)]!.name);
}
