namespace Orvane.Rules.Tests;

public class CardPlayerTests
{
    static (ScenarioController sc, CardsAI ai, QV_Player player) blue()
    {
        var (sc, _) = Some.cardGame();
        var player = sc.players.current = sc.players[1]!;
        var ai = new CardsAI(player, sc);
        sc.phases.setPhase(GamePhaseType.Income);
        ai.initSession(sc.phases.current, null);
        return (sc, ai, player);
    }

    [Fact]
    public void Each_card_played_makes_the_next_one_less_likely()
    {
        var (sc, ai, player) = blue();
        Some.card(sc, player, new MarkingEffect()).aiPriority = 40;
        sc.cards.updatePlayableCards(player, sc, null, GamePhaseType.Income);
        foreach (var (die, plays) in new[] { (80, true), (71, false), (70, true) })
        {
            SystemUtil.forceRNG([0, die]); // the first number decides which of the best cards, the second whether it is played
            Assert.Equal(plays, ai.selectCardToPlay() != null);
        }
    }

    [Fact]
    public void Useless_cards_are_discarded_first()
    {
        var (sc, ai, player) = blue();
        var (good, useless, kept) = (
            Some.card(sc, player, new MarkingEffect()),
            Some.card(sc, player, new MarkingEffect()),
            Some.card(sc, player, new MarkingEffect())
        );
        good.aiPriority = 50;
        useless.hasNoEffect = true;
        kept.aiDiscardMode = CardAIDiscardMode.Never;
        Assert.Equal([useless, good], ai.selectOwnCardsToDiscard(player.cardsInHand, 2)!);
    }

    [Theory]
    [InlineData(7, false, false)]
    [InlineData(12, true, false)]
    [InlineData(13, false, true)]
    public void A_card_that_can_be_played_again_next_winter_is_kept(int turn, bool plays, bool goesFirst)
    {
        var (sc, ai, player) = blue();
        sc.current!.currentTurn = turn;
        QV_Card winter = Some.card(sc, player, new MarkingEffect()),
            usual = Some.card(sc, player, new MarkingEffect());
        usual.playablePhases = [];
        usual.aiPriority = -50; // the computer discards it rather than the other card
        (winter.conditions, winter.conditionsOp) = ([turns(5, 6), turns(11, 12)], CardConditionsOperator.AnyCondition);
        sc.cards.updatePlayableCards(player, sc, null, GamePhaseType.Income);

        Assert.Equal(plays ? winter : null, ai.selectCardToPlay());
        Assert.Equal([goesFirst ? winter : usual], ai.selectOwnCardsToDiscard(player.cardsInHand, 1)!);

        static TurnNumberCond turns(int first, int last)
        {
            var condition = new TurnNumberCond();
            condition.fromDictionary(new() { ["firstTurn"] = first, ["lastTurn"] = last });
            return condition;
        }
    }

    [Fact]
    public void A_card_is_used_on_the_target_that_the_planner_has_chosen()
    {
        var (sc, ai, player) = blue();
        var card = Some.card(sc, player, new MarkingEffect());
        sc.cards.updatePlayableCards(player, sc, null, GamePhaseType.Income);
        List<QV_Unit> units = [.. Enumerable.Range(0, 20).Select(i => Some.unit($"{i}"))];
        ai.mindRequestCardToPlay(card, Some.stack(units[13]));
        Assert.Equal(card, ai.selectCardToPlay());
        var request = new UnitSelectionRequest(units, player.nationSide, 1, 1, "");
        ai.select(request);
        Assert.Equal([units[13]], request.selection);
    }

    /// <summary>The planner asks for more moves only for armies.</summary>
    [Theory]
    [InlineData(DomainType.Land, false)]
    [InlineData(DomainType.Sea, true)]
    [InlineData(DomainType.Air, true)]
    public void Only_a_card_that_speeds_up_land_units_waits_for_the_planner(DomainType domain, bool plays)
    {
        var (sc, ai, player) = blue();
        var faster = new MovementPointsChangeEffect
        {
            valueChange = new() { type = CardEffectValueChangeType.Add, value = 2 },
            moveDomains = [domain],
            stackSelection = new(),
        };
        var card = Some.card(sc, player, faster);
        card.aiPriority = 300;
        card.setPlayableState(true);
        Assert.Equal(plays ? card : null, ai.selectCardToPlay());
    }

    [Fact]
    public void A_computer_raises_the_income_of_its_own_regions()
    {
        var (sc, ai, player) = blue();
        var islands = Some.road(sc, [.. Enumerable.Range(0, 20).Select(i => $"isle {i}")]);
        islands[13].nationSide = player.nationSide;
        var change = new CardEffectValueChange { type = CardEffectValueChangeType.Add, value = 2 };
        var request = new RegionSelectionRequest(islands, player.nationSide, 1, 1, "");
        choose(sc, ai, player, new SetRegionIncomeEffect { valueChange = change }, request);
        Assert.Equal([islands[13]], request.selection);
    }

    [Fact]
    public void A_computer_saves_the_fortress_that_is_besieged()
    {
        var (sc, ai, player) = blue();
        var land = Some.road(sc, [.. Enumerable.Range(0, 20).Select(i => $"pass {i}")]);
        List<QV_Structure> forts = [.. land.Select(region => Some.structure(sc, region, fort: true))];
        forts[13].setSiege(true);
        var request = new StructureSelectionRequest(forts, player.nationSide, 1, 1, "");
        choose(sc, ai, player, new StructureSiegeModifierEffect { preventSiege = true }, request);
        Assert.Equal([forts[13]], request.selection);
    }

    static void choose(ScenarioController sc, CardsAI ai, QV_Player player, CardEffect effect, UserSelectionRequest targets)
    {
        var card = Some.card(sc, player, effect);
        card.aiPriority = 300;
        card.setPlayableState(true);
        Assert.Equal(card, ai.selectCardToPlay());
        using (sc.cards.lockCardPlay())
            ai.select(targets);
    }

    [Theory]
    [InlineData(2, 5, true, false)]
    [InlineData(2, 5, false, false)]
    [InlineData(5, 2, true, true)]
    [InlineData(5, 2, false, true)]
    public void Only_the_stronger_side_raises_the_points_of_a_battle(int own, int enemies, bool doubles, bool plays)
    {
        var (sc, ai, player) = blue();
        var battle = Some.battle(sc, fighters(enemies), fighters(own));
        CardEffect effect = doubles ? new MultiplyBattleVPEffect { multiplier = 2 } : new AddToBattleVPEffect { addedValue = 2 };
        Assert.Equal(plays, isEverPlayed(sc, ai, player, battle, effect));
    }

    /// <summary>The side whose guns stand wins even with heavier losses, but only when it defends.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void No_attacker_raises_the_points_of_a_battle_against_fortress_guns(bool attacks)
    {
        var (sc, ai, player) = blue();
        var (own, enemies) = (fighters(5), fighters(2));
        enemies[0].isBunker = true;
        foreach (var unit in own)
            unit.nation = player.nationSide![0];
        foreach (var unit in enemies)
            unit.nation = sc.players[0]!.nationSide![0];
        var battle = attacks ? Some.battle(sc, own, enemies) : Some.battle(sc, enemies, own);
        Assert.Equal(!attacks, isEverPlayed(sc, ai, player, battle, new MultiplyBattleVPEffect { multiplier = 2 }));
    }

    /// <summary>A side in rout still wins the battle if its fortress guns stand.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Before_a_pursuit_from_fortress_guns_both_sides_play_the_cards_that_help_them(bool pursues)
    {
        var (sc, ai, player) = blue();
        QV_Unit[] horse = fighters(3),
            routed = [Some.fighter(moral: 0), Some.fighter(moral: 0), Some.fighter(moral: 0)];
        routed[0].isBunker = true;
        foreach (var unit in routed.Skip(1))
            unit.setOnPanic(true);
        foreach (var unit in pursues ? horse : routed)
            unit.nation = player.nationSide![0];
        foreach (var unit in pursues ? routed : horse)
            unit.nation = sc.players[0]!.nationSide![0];
        var battle = Some.battle(sc, horse, routed);
        for (int step = 0; step < 5; step++)
            battle.updateBattlePhase();
        Assert.Equal(BattlePhaseType.Rout, battle.currentBattlePhase);
        battle.routTest(9);
        Assert.Equal((BattleRole.Defender, BattleRole.Defender), (battle.lastSideInRout, battle.winner()));

        var stronger = new PursuitModifierEffect
        {
            valueChange = new() { type = CardEffectValueChangeType.Add, value = 2 },
        };
        Assert.True(
            isEverPlayed(sc, ai, player, battle, pursues ? stronger : new CancelPursuitEffect { type = CardEffectType.CE_CancelPursuit })
        );
    }

    static QV_Unit[] fighters(int count) => [.. Enumerable.Range(0, count).Select(_ => Some.fighter())];

    [Theory]
    [InlineData("a marshal of the army aboard", false)]
    [InlineData("damaged ships", false)]
    [InlineData("a better admiral", true)]
    public void A_fleet_raises_the_points_of_a_battle_only_if_it_will_hit_more(string own, bool plays)
    {
        var (sc, ai, player) = blue();
        var (enemies, fleet) = (ships(2, steps: 3), ships(2, steps: 3));
        if (own == "a marshal of the army aboard")
        {
            (fleet, enemies) = ([ships(1)[0], Some.transport()], ships(3));
            fleet[1].transportedUnits = Some.stack(Some.leader(LeaderRankType.Star_3, moral: 9));
        }
        else if (own == "damaged ships")
            fleet = ships(3, steps: 1);
        else
            (fleet, enemies) = ([admiral(3), .. fleet], [admiral(1), .. enemies]);
        var battle = Some.battle(sc, enemies, fleet, DomainType.Sea);
        Assert.Equal(plays, isEverPlayed(sc, ai, player, battle, new MultiplyBattleVPEffect { multiplier = 2 }));

        static QV_Unit[] ships(int count, int steps = 2) =>
            [.. Enumerable.Range(0, count).Select(_ => Some.fighter(DomainType.Sea, steps: steps))];
        static QV_Unit admiral(int factor) => Some.leader(domain: DomainType.Sea, factor: factor);
    }

    static bool isEverPlayed(ScenarioController sc, CardsAI ai, QV_Player player, BattleController battle, CardEffect effect)
    {
        sc.phases.setPhase(GamePhaseType.Battle);
        ai.initSession(sc.phases.current, battle);
        var card = Some.card(sc, player, effect);
        card.aiPriority = 80;
        card.setPlayableState(true);
        SystemUtil.initRNG(5);
        return Enumerable.Range(0, 40).Any(_ => ai.selectCardToPlay() != null);
    }
}
