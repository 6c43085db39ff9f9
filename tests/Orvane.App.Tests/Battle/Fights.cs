using Orvane.Rules;

namespace Orvane.App.Tests;

/// Ways into a fight, and what a player can do there.
static class Fights
{
    /// Marches into the enemy's region and passes on to the fights.
    public static void attack(this PlayedProgram play, string from, string to)
    {
        play.playUntil(GamePhaseType.LandMovement);
        var war = new OpenWar(play.hand, play.scene);
        play.hand.run(3);
        war.march(war.region(from).unitViews[0], to);
        play.hand.click(play.scene.hud.nextPhaseButton);
    }

    /// Only who stands behind walls is left there.
    public static void clearField(this PlayedProgram play, string name)
    {
        var region = play.region(name);
        play.sc.units.killStack(region.unitsEnemy(play.sc.players.current!.nationSide, false), UnitDamageCause.Card, region.id);
        play.sc.removeDeadUnits();
    }

    public static QV_Region region(this PlayedProgram play, string name) => play.sc.regions.First(one => one.name == name);

    public static bool canPress(this PlayedProgram play, string key) =>
        play.hand.all<Button>(button => button.text == L.str(key) && button.isEnabled).Any();
}
