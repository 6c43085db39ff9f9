using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

/// <summary>Types into the console of a played war.</summary>
static class ConsolePlay
{
    public static void open(this PlayedProgram play)
    {
        SharedData.debugMode = true;
        if (!play.scene.isDebugConsoleVisible)
            play.hand.tap(Keys.F1);
        play.hand.run();
    }

    /// <summary>Replaces the text in the line, and presses Enter.</summary>
    public static void type(this PlayedProgram play, string line)
    {
        play.hand.tap(Keys.A, control: true);
        play.hand.tap(Keys.Back);
        play.hand.type(line);
        play.hand.tap(Keys.Enter);
    }

    /// <summary>Types a line, and returns the answer that the console shows.</summary>
    public static CommandResult say(this PlayedProgram play, string line)
    {
        play.type(line);
        // The map shows changes in the same way as orders, so wait for that. A message about a lost
        // capital stays open until the player closes it.
        play.hand.runUntil(
            () => play.program.war is not { } war || war.mayBeSaved || play.hand.stage.screens.top is InGameStaticMessageCanvas,
            what: "the war waits again"
        );
        return play.hand.all<CommandOutput>().FirstOrDefault()?.answer ?? default;
    }

    public static string lineOf(this PlayedProgram play) => play.hand.find<TextField>(field => field.screen is ConsoleWindow).text;

    public static QV_Unit someUnit(this PlayedProgram play) =>
        play.sc.units.First(unit =>
            unit is { poolStatus: UnitStatusType.On_Map, category: UnitCategoryType.Combat, insideHost: false }
            && play.sc.players.current!.owns(unit)
        );
}
