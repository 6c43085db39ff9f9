using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class BattlePictures
{
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English), InlineData(SystemLanguage.French)]
    public void Battle(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                play.start("new");
                play.attack("Brask", "Marrowford");
                save<GUIFightList>(play, $"battles-to-fight-{language}");
                watch<GUIBattle>(play, $"battle-{language}");
                save<GUIBattleDetails>(play, $"battles-fought-{language}");
                play.hand.click(play.hand.button(L.str("Fights_WholeBattle")));
                play.hand.run(.5f);
                Studio.save($"battle-summary-{language}");
            },
            language
        );

    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English), InlineData(SystemLanguage.French)]
    public void Siege(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                play.start("new");
                play.playUntil(GamePhaseType.LandMovement);
                play.deal("Velmar", "The Mine");
                play.clearField("Marrowford");
                // In English the town has a garrison, in French only its walls.
                if (language == SystemLanguage.French)
                    play.sc.units.killStack(play.region("Marrowford").structure!.toStack, UnitDamageCause.Card, Guid.Empty);
                play.sc.removeDeadUnits();
                play.attack("Brask", "Marrowford");
                save<GUIFightList>(play, $"sieges-to-decide-{language}");
                watch<GUIPhaseSiege>(play, $"siege-{language}");
                save<GUISiegeDetails>(play, $"sieges-decided-{language}");
            },
            language
        );

    [Fact, Trait("Category", "Pictures")]
    public void Sea_battle() =>
        PlayedProgram.draw(play =>
        {
            play.start("new");
            play.playUntil(GamePhaseType.NavalMovement);
            var side = play.sc.players.current!.nationSide!;
            side.mainNation!.navalManeuverModifier = 20;
            // One transport carries a land unit, the other one its general.
            var army = play.region("Sallowfield").unitsAllied(side, false);
            QV_Unit[] ships = [.. play.region("Ambry Gulf").unitsAllied(side, false).Where(unit => unit.isTransport)];
            play.sc.place(new QV_UnitStack(army.First(unit => unit.isCombat)), ships[0]);
            play.sc.place(army.withCategory(UnitCategoryType.Leader), ships[1]);
            play.attack("Ambry Gulf", "Ide Strait", GamePhaseType.NavalMovement);
            play.playUntil(GamePhaseType.AerialMovement);
            play.hand.click(play.scene.hud.nextPhaseButton);
            play.hand.runUntil(() =>
            {
                if (play.hand.stage.screens.top is GUIMessageBox)
                    play.dismiss();
                return play.hand.stage.screens.top is GUIFightList;
            });
            play.hand.tap(Keys.Enter);
            watch<GUIBattle>(play, "sea-battle");
        });

    /// <summary>A battle with more units than fit into the lines.</summary>
    [Fact, Trait("Category", "Pictures")]
    public void Crowded_battle() =>
        PlayedProgram.draw(play =>
        {
            play.start("new");
            play.attack("Brask", "Marrowford");
            play.hand.runUntil(() => play.hand.stage.screens.top is GUIFightList);
            foreach (var player in play.sc.players)
                play.reinforce(player.nationSide!, "Marrowford", 18);
            play.hand.tap(Keys.Enter);
            play.hand.runUntil(() =>
            {
                if (!play.canPress("Battle_RollAll"))
                    play.dismiss();
                return play.canPress("Battle_RollAll");
            });
            play.hand.tap(Keys.A);
            play.hand.run(3);
            Studio.save("crowd");
        });

    /// <summary>A battle in which the player holds as many cards as possible.</summary>
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English), InlineData(SystemLanguage.French)]
    public void Battle_with_a_full_hand_of_cards(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                play.start("new");
                play.playUntil(GamePhaseType.LandMovement);
                var owner = play.sc.players.with("Velmar")!;
                foreach (var card in owner.deck.Take(8 - owner.cardsInHand.count).ToArray())
                    play.deal("Velmar", card.name);
                play.attack("Brask", "Marrowford");
                play.hand.runUntil(() => play.hand.stage.screens.top is GUIFightList);
                play.hand.tap(Keys.Enter);
                play.hand.runUntil(() => play.hand.all<CardView>(card => card.isSeen).Any());
                play.hand.run(1);
                Studio.save($"battle-full-hand-{language}");
                play.hand.stage.pointer.moveTo(play.hand.all<CardView>(card => card.isSeen).ElementAt(2).windowPoint(new(40, 60)));
                play.hand.run(.5f);
                Studio.save($"battle-full-hand-card-{language}");
            },
            language
        );

    /// <summary>Twelve units against a few: shows a rout, a pursuit, and the choice of the next region.</summary>
    [Fact, Trait("Category", "Pictures")]
    public void Breakthrough() =>
        PlayedProgram.draw(play =>
        {
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            play.gather("Brask", 12);
            var side = play.sc.players.current!.nationSide!;
            side.canBreakthrough = true;
            // Hits only cause panic, because dead units cannot be pursued.
            foreach (var unit in play.region("Brask").unitsAllied(side, false))
                unit.pCanBreakthrough = unit.successAttackIsPanic = true;
            foreach (var unit in play.region("Marrowford").unitsEnemy(side, false).toUnit().Skip(3))
                play.sc.units.killUnit(unit, UnitDamageCause.Card, Guid.Empty);
            play.sc.removeDeadUnits();
            play.attack("Brask", "Marrowford");
            save<GUIFightList>(play, "great-attack");
            watch<GUIBattle>(play, "pursuit");
            save<GUIPhaseBreakthrough>(play, "breakthrough");
        });

    /// <summary>Waits until the screen is open and at rest, and saves a picture. Leaves the list of battles afterwards.</summary>
    static void save<T>(PlayedProgram play, string name)
        where T : GUIScene
    {
        play.hand.runUntil(() => play.hand.stage.screens.top is T);
        play.hand.run(1.5f);
        Studio.save(name);
        if (typeof(T) == typeof(GUIFightList))
            play.hand.tap(Keys.Enter);
    }

    /// <summary>Saves a picture of each step of a battle or siege: one while its title is shown, and
    /// one when the player has to act.</summary>
    static void watch<T>(PlayedProgram play, string name)
        where T : GUIScene
    {
        var hand = play.hand;
        HashSet<string> drawn = [];
        hand.runUntil(() => hand.stage.screens.top is T);
        for (int i = 0; i < 400; i++)
        {
            hand.run(.7f);
            if (!hand.stage.screens.all.OfType<T>().Any())
                return;
            var offered = hand.all<BattleUnitView>(view => view.offered != null).FirstOrDefault();
            var main = hand.all<Button>(button => button is { shortcut: Keys.Enter, isEnabled: true }).FirstOrDefault();
            string step = play.sc.phases.current is ZUN_PhaseBattle { battleCtlr: { } battle }
                ? $"{battle.round}-{battle.currentBattlePhase}"
                : $"{((ZUN_PhaseSiege)play.sc.phases.current).attackerWon}";
            if (drawn.Add($"{step}{(offered != null || main != null ? "-asked" : "")}"))
            {
                // Waits for cards that are still moving: they hide more of each other than in the end.
                if (main != null)
                    hand.run(.3f);
                Studio.save($"{name}-{drawn.Count:00}-{step}");
            }
            if (offered != null)
                hand.click(offered);
            else if (main != null)
                hand.tap(Keys.Enter);
        }
    }
}
