using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

/// <summary>Somebody types into the console of a played war.</summary>
static class ConsolePlay
{
    public static void open(this PlayedProgram play)
    {
        SharedData.debugMode = true;
        if (!play.scene.isDebugConsoleVisible)
            play.hand.tap(Keys.F1);
        play.hand.run();
    }

    /// <summary>In the place of what stands in the line.</summary>
    public static void type(this PlayedProgram play, string line)
    {
        play.hand.tap(Keys.A, control: true);
        play.hand.tap(Keys.Back);
        play.hand.type(line);
        play.hand.tap(Keys.Enter);
    }

    /// <summary>Answers what the console then shows.</summary>
    public static CommandResult say(this PlayedProgram play, string line)
    {
        play.type(line);
        // What was changed is shown like an order. News of a lost capital waits until somebody reads it.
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
