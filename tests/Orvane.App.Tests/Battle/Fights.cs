using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Ways into a fight, and what a player can do there.</summary>
static class Fights
{
    /// <summary>Marches into the enemy's region and passes on to the fights.</summary>
    public static void attack(this PlayedProgram play, string from, string to, GamePhaseType phase = GamePhaseType.LandMovement)
    {
        play.playUntil(phase);
        var war = new OpenWar(play.hand, play.scene);
        play.hand.run(3);
        war.march(war.region(from).unitViews[0], to);
        play.hand.click(play.scene.hud.nextPhaseButton);
    }

    /// <summary>Only who stands behind walls is left there.</summary>
    public static void clearField(this PlayedProgram play, string name)
    {
        var region = play.region(name);
        play.sc.units.killStack(region.unitsEnemy(play.sc.players.current!.nationSide, false), UnitDamageCause.Card, region.id);
        play.sc.removeDeadUnits();
    }

    /// <summary>So many fighters of the region's side stand there, called from elsewhere or sent home.</summary>
    public static void gather(this PlayedProgram play, string name, int count)
    {
        play.reinforce(play.region(name).nationSide!, name, count);
    }

    /// <summary>The same for one of those who fight there already.</summary>
    public static void reinforce(this PlayedProgram play, QV_NationSide side, string name, int count)
    {
        var (sc, there) = (play.sc, play.region(name));
        if (there.unitsAnchors().Find(slot => side.contains(slot.nation)) is not { } slot)
            return;
        // The map shows the moves as part of its frames, not beside them.
        using var _ = play.hand.stage.loop.hold();
        foreach (var region in sc.regions.Where(region => region != there && region.nationSide == side && region.domain == DomainType.Land))
        foreach (var unit in region.unitsAllied(side, false).toUnit())
            if (there.unitsAllied(side, false).countFor(UnitCategoryType.Combat) < count && unit.isCombat)
                new MovementManager(sc) { forceMove = true }.move(new QV_UnitStack(unit), [there], slot.toStack);
        sc.table.show();
    }

    /// <summary>Puts a card that ships into a player's hand.</summary>
    public static void deal(this PlayedProgram play, string player, string card)
    {
        var owner = play.sc.players.with(player)!;
        var dealt = owner.deck.First(one => one.name == card);
        owner.deck.removeCard(dealt);
        owner.cardsInHand.addCard(dealt);
        dealt.inHand = true;
    }

    /// <summary>Answers whatever the fights ask, with nothing but keys or nothing but the mouse.</summary>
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

    /// <summary>By key, or else by a click.</summary>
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
