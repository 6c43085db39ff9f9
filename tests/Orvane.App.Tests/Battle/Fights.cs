using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Starts battles and sieges, and plays them as a player would.</summary>
static class Fights
{
    /// <summary>Plays until the given phase, moves the first stack of one region into the other, and ends the phase.</summary>
    public static void attack(this PlayedProgram play, string from, string to, GamePhaseType phase = GamePhaseType.LandMovement)
    {
        play.playUntil(phase);
        var war = new OpenWar(play.hand, play.scene);
        play.hand.run(3);
        war.march(war.region(from).unitViews[0], to);
        play.hand.click(play.scene.hud.nextPhaseButton);
    }

    /// <summary>Begins a war and lets an army of Velmar attack Marrowford. Each side has the given number of combat units there.</summary>
    public static void attackMarrowford(this PlayedProgram play, int each)
    {
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.gather("Marrowford", each);
        play.gather("Brask", each);
        play.attack("Brask", "Marrowford");
    }

    /// <summary>Begins a war and plays until the siege of Marrowford can begin. Then the computer plays the besieger, and a person the
    /// besieged side.</summary>
    public static void besiegeByComputer(this PlayedProgram play)
    {
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        play.clearField("Marrowford");
        play.attack("Brask", "Marrowford");
        play.hand.runUntil(() => play.hand.stage.screens.top is GUIFightList);
        play.hand.run(1);
        (play.sc.players.with("Velmar")!.playerType, play.sc.players.with("Sorrin")!.playerType) = (PlayerType.Computer, PlayerType.Human);
    }

    /// <summary>Removes all enemy units from the region except those inside its town.</summary>
    public static void clearField(this PlayedProgram play, string name)
    {
        var region = play.region(name);
        play.sc.units.killStack(region.unitsEnemy(play.sc.players.current!.nationSide, false), UnitDamageCause.Card, region.id);
        play.sc.removeDeadUnits();
    }

    /// <summary>Moves combat units of the region's own side into it until it has the given number of them.</summary>
    public static void gather(this PlayedProgram play, string name, int count)
    {
        play.reinforce(play.region(name).nationSide!, name, count);
    }

    /// <summary>Moves combat units from a side's other regions on land into this one until it has the given number of them. Does nothing if
    /// the side has no stack there yet.</summary>
    public static void reinforce(this PlayedProgram play, QV_NationSide side, string name, int count)
    {
        var (sc, there) = (play.sc, play.region(name));
        if (there.unitsAnchors().Find(slot => side.contains(slot.nation)) is not { } slot)
            return;
        // Makes the map show the moves in the frame loop, not on other threads.
        using var _ = play.hand.stage.loop.hold();
        foreach (var region in sc.regions.Where(region => region != there && region.nationSide == side && region.domain == DomainType.Land))
        foreach (var unit in region.unitsAllied(side, false).toUnit())
            if (there.unitsAllied(side, false).countFor(UnitCategoryType.Combat) < count && unit.isCombat)
                new MovementManager(sc) { forceMove = true }.move(new QV_UnitStack(unit), [there], slot.toStack);
        sc.table.show();
    }

    /// <summary>Moves a card of the scenario from a player's draw pile into his hand.</summary>
    public static void deal(this PlayedProgram play, string player, string card)
    {
        var owner = play.sc.players.with(player)!;
        var dealt = owner.deck.First(one => one.name == card);
        owner.deck.removeCard(dealt);
        owner.cardsInHand.addCard(dealt);
        dealt.inHand = true;
    }

    /// <summary>Plays battles until the condition is true, only with keys or only with the mouse.</summary>
    public static void fightUntil(this PlayedProgram play, bool byKeys, Func<bool> reached) =>
        play.hand.runUntil(
            () =>
            {
                if (reached())
                    return true;
                if (play.hand.all<BattleUnitView>(view => view.offered != null).FirstOrDefault() is { } offered)
                    play.press(byKeys ? Keys.Enter : null, offered);
                else if (
                    play.hand.all<Button>(button => button.isEnabled && button.text == L.str("Battle_RollAll")).FirstOrDefault() is { } all
                )
                    play.press(byKeys ? Keys.A : null, all);
                else if (play.hand.all<Button>(button => button is { shortcut: Keys.Enter, isEnabled: true }).FirstOrDefault() is { } main)
                    play.press(byKeys ? Keys.Enter : null, main);
                return false;
            },
            400
        );

    /// <summary>Presses the key, or clicks the node if the key is null.</summary>
    public static void press(this PlayedProgram play, Keys? key, Node node)
    {
        if (key is { } pressed)
            play.hand.tap(pressed);
        else
            play.hand.click(node);
    }

    public static QV_Region region(this PlayedProgram play, string name) => play.sc.regions.First(one => one.name == name);

    public static bool canPress(this PlayedProgram play, string key) =>
        play.hand.all<Button>(button => button.text == L.str(key) && button.isEnabled).Any();
}
