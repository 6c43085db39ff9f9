namespace Orvane.Rules.Tests;

public class CardRuleTests
{
    // Red plays the card in its land movement of turn 3.
    [Theory]
    [InlineData(CardEffectDurationType.ThisGameTurn, 3, "Red", GamePhaseType.EndTurn, false)]
    [InlineData(CardEffectDurationType.ThisGameTurn, 4, "Blue", GamePhaseType.EndTurn, false)]
    [InlineData(CardEffectDurationType.ThisGameTurn, 4, "Red", GamePhaseType.DrawCard, false)]
    [InlineData(CardEffectDurationType.ThisGameTurn, 4, "Red", GamePhaseType.LandMovement, true)]
    [InlineData(CardEffectDurationType.SpecifiedNumberOfTurns, 4, "Red", GamePhaseType.LandMovement, false)]
    [InlineData(CardEffectDurationType.SpecifiedNumberOfTurns, 5, "Red", GamePhaseType.LandMovement, true)]
    [InlineData(CardEffectDurationType.ThisPlayerTurn, 3, "Red", GamePhaseType.EndTurn, false)]
    [InlineData(CardEffectDurationType.ThisPlayerTurn, 3, "Blue", GamePhaseType.BeginTurn, false)]
    [InlineData(CardEffectDurationType.ThisPlayerTurn, 3, "Blue", GamePhaseType.DrawCard, true)]
    [InlineData(CardEffectDurationType.ThisPlayerTurn, 4, "Red", GamePhaseType.DrawCard, true)]
    [InlineData(CardEffectDurationType.ThisBattle, 3, "Red", GamePhaseType.Battle, false)]
    [InlineData(CardEffectDurationType.ThisBattle, 3, "Red", GamePhaseType.PreSiege, true)]
    [InlineData(CardEffectDurationType.Permanent, 9, "Blue", GamePhaseType.EndTurn, false)]
    [InlineData(CardEffectDurationType.None, 3, "Red", GamePhaseType.LandMovement, true)]
    public void An_effect_lasts_as_long_as_its_duration_says(
        CardEffectDurationType type,
        int turn,
        string side,
        GamePhaseType phase,
        bool over
    )
    {
        var (sc, _) = Some.cardGame();
        var card = played(sc);
        sc.current!.currentTurn = turn;
        sc.players.current = sc.players.with(side);
        sc.phases.setPhase(phase);

        Assert.Equal(over, new CardEffectDuration(type) { numberTurns = 2 }.isOver(card, 3, sc, null, phase, out _));
    }

    [Fact]
    public void One_die_roll_a_turn_decides_whether_an_effect_ends()
    {
        var (sc, _) = Some.cardGame();
        var card = played(sc);
        var duration = new CardEffectDuration(CardEffectDurationType.ThisGameTurnThenRoll) { minRoll = 0, maxRoll = 9 };

        Assert.False(test(out int die));
        Assert.Equal(-1, die);
        sc.current!.currentTurn++;
        Assert.False(test(out die));
        Assert.InRange(die, 0, 9);
        Assert.False(test(out die));
        Assert.Equal(-1, die);

        duration.onTurnChanged();
        (duration.minRoll, duration.maxRoll) = (10, 10);
        Assert.True(test(out _));

        bool test(out int die) => duration.isOver(card, 3, sc, null, GamePhaseType.LandMovement, out die);
    }

    [Fact]
    public void An_effect_can_last_until_the_named_sides_have_had_their_turn()
    {
        var (sc, _) = Some.cardGame();
        var card = played(sc);
        var duration = new CardEffectDuration(CardEffectDurationType.NextSpecifiedPlayersTurns)
        {
            nextTurnSides = [sc.players[1]!.nationSide!],
        };

        Assert.Equal(
            [false, false, false, true],
            new[] { 0, 1, 1, 0 }.Select(player =>
            {
                sc.players.current = sc.players[player];
                return duration.isOver(card, 3, sc, null, GamePhaseType.LandMovement, out _);
            })
        );
    }

    // Red has played the card in turn 3. It is the turn of the player who is left.
    [Theory]
    [InlineData(CardEffectDurationType.NextSpecifiedPlayersTurns, "Blue", 3)]
    [InlineData(CardEffectDurationType.ThisGameTurn, "Red", 4)]
    [InlineData(CardEffectDurationType.SpecifiedNumberOfTurns, "Red", 5)]
    public void An_effect_ends_if_the_side_that_it_waits_for_has_lost_the_war(CardEffectDurationType type, string loser, int turn)
    {
        var (sc, _) = Some.cardGame();
        var card = played(sc);
        var duration = new CardEffectDuration(type) { numberTurns = 2, nextTurnSides = [sc.players[1]!.nationSide!] };
        (sc.current!.currentTurn, sc.players.current) = (turn, sc.players.First(player => player.name != loser));
        Assert.False(isOver());
        sc.players.with(loser)!.eliminate();
        Assert.True(isOver());

        bool isOver() => duration.isOver(card, 3, sc, null, GamePhaseType.LandMovement, out _);
    }

    static QV_Card played(ScenarioController sc)
    {
        var card = Some.card(sc, sc.players[0]!, new MarkingEffect());
        card.updatePlayableState(sc, null, true);
        card.initForPlay(true, 3, 1, GamePhaseType.LandMovement, sc.players[0]);
        return card;
    }

    [Theory]
    [InlineData(CardEffectValueChangeType.Add, 3, 7, 10)]
    [InlineData(CardEffectValueChangeType.AddPercentage, 50, 7, 10)]
    [InlineData(CardEffectValueChangeType.AddPercentage, -50, 7, 4)]
    [InlineData(CardEffectValueChangeType.AddPercentage, 50, -7, -10)]
    [InlineData(CardEffectValueChangeType.SetTo, 3, 7, 3)]
    [InlineData(CardEffectValueChangeType.RandomSetTo, 3, 7, 0)] // the range is empty, so no number can be drawn
    public void The_changes_of_numbers_by_cards_are_calculated_correctly(
        CardEffectValueChangeType type,
        int value,
        int before,
        int after
    ) =>
        Assert.Equal(
            after,
            new CardEffectValueChange
            {
                type = type,
                value = value,
                minimum = 3,
                maximum = 1,
            }.getResultingValue(before)
        );

    // Red has 10 points and Blue 9. It is turn 3, with a tension of 4.
    [Theory]
    [InlineData("TurnNumber", """{ "firstTurn": 3, "lastTurn": 5 }""", true)]
    [InlineData("TurnNumber", """{ "firstTurn": 1 }""", false)]
    [InlineData("TensionIndex", """{ "minTI": 4, "maxTI": 4 }""", true)]
    [InlineData("VPLevel", """{ "sideId": "R", "inRange": true, "minVP": 10, "maxVP": 10 }""", true)]
    [InlineData("VPLevel", """{ "sideId": "R", "compOp": "MoreThanOtherSide", "compSideIds": ["R", "B"] }""", true)]
    [InlineData("VPLevel", """{ "sideId": "B", "compOp": "MoreEqualOtherSide", "compSideIds": ["R"] }""", false)]
    [InlineData("VPLevel", "{ }", false)]
    [InlineData("ResourceLevel", """{ "sideId": "R", "resourceType": "Gold", "inRange": true, "minLevel": 10, "maxLevel": 10 }""", false)]
    [InlineData("PlayedCards", """{ "cardIds": ["C"] }""", true)]
    [InlineData("PlayedCards", """{ "cardIds": ["C", "C"] }""", false)]
    [InlineData("PlayedCards", """{ "cardIds": ["C"], "operator": "NoneOption" }""", false)]
    [InlineData("PlayedCards", """{ "cardIds": ["C"], "operator": "InRange", "minCardsPlayed": 2, "maxCardsPlayed": 1 }""", false)]
    [InlineData("MapControl", """{ "sideId": "R", "locType": "Regions" }""", true)]
    [InlineData("MapControl", """{ "sideId": "R", "locType": "Regions", "operator": "AnyOption" }""", false)]
    [InlineData("Victory", "{ }", true)]
    [InlineData("PlayerRole", """{ "role": "Both" }""", false)]
    public void Conditions_are_evaluated_correctly(string kind, string parameters, bool holds)
    {
        var (sc, _) = Some.cardGame();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        (red.victoryPoints, blue.victoryPoints, sc.current!.usesTensionIndex, sc.current.tensionIndex) = (10, 9, true, 4);
        string ids = parameters
            .Replace("\"R\"", $"\"{red.id}\"")
            .Replace("\"B\"", $"\"{blue.id}\"")
            .Replace("\"C\"", $"\"{played(sc).id}\"");

        var condition = CardCondition.create(Enum.Parse<CardConditionType>(kind))!;
        Assert.True(condition.fromDictionary(ParserUtil.load(new StringReader(ids))));
        condition.updateIdModels(sc);

        Assert.Equal(holds, condition.evaluate(red, sc, null));
        Assert.StartsWith($"Type = {condition.GetType().Name}", condition.ToString());
    }

    [Theory]
    [InlineData("nothing", CardObstacle.None)]
    [InlineData("its phase", CardObstacle.Phase)]
    [InlineData("its condition", CardObstacle.Condition)]
    [InlineData("its aim", CardObstacle.NothingToActOn)]
    [InlineData("the aim of its alternative effect", CardObstacle.NothingToActOn)]
    [InlineData("a forced card", CardObstacle.AnotherFirst)]
    [InlineData("a forbidding effect", CardObstacle.NoCardsAllowed)]
    [InlineData("its cancellation", CardObstacle.Cancelled)]
    public void A_card_says_why_it_cannot_be_played(string held, CardObstacle obstacle)
    {
        var (sc, _) = Some.cardGame();
        var red = sc.players[0]!;
        var card = Some.card(sc, red, held == "its aim" ? new HealUnitsEffect() : new MarkingEffect());
        if (held == "its phase")
            card.playablePhases = [GamePhaseType.Supply];
        if (held == "the aim of its alternative effect")
            card.altEffects = [new HealUnitsEffect()];
        if (held == "its condition" || card.altEffects is { Count: > 0 })
        {
            var later = new TurnNumberCond();
            later.fromDictionary(new() { ["firstTurn"] = 9, ["lastTurn"] = 9 });
            card.conditions = [later];
        }
        if (held == "a forced card")
            Some.card(sc, red, new MarkingEffect()).playedUponDrawRule = true;
        if (held == "a forbidding effect")
            red.nationSide!.addModificator(
                new(
                    ModificatorEffectType.ForbidCardPlay,
                    ModificatorType.Alteration,
                    ModificatorDurationType.Permanent,
                    "",
                    0,
                    GamePhaseType.None,
                    Guid.NewGuid(),
                    false
                )
            );
        card.hasNoEffect = held == "its cancellation";

        sc.cards.updatePlayableCards(red, sc, null, GamePhaseType.LandMovement);
        Assert.Equal(obstacle, card.obstacle(sc, null, GamePhaseType.LandMovement));
        Assert.Equal(obstacle is CardObstacle.None or CardObstacle.AnotherFirst, card.isPlayable);
    }

    [Theory]
    [InlineData(GamePhaseType.PreAerialBattle, DomainType.Air)]
    [InlineData(GamePhaseType.PreGroundBattle, DomainType.Land)]
    [InlineData(GamePhaseType.PreNavalBattle, DomainType.Sea)]
    public void Cards_for_one_kind_of_battle_cannot_be_played_in_others(GamePhaseType phase, DomainType domain)
    {
        var (sc, _) = Some.cardGame();
        var red = sc.players[0]!;
        Some.card(sc, red, new MarkingEffect()).playablePhases = [phase];
        foreach (var other in new[] { DomainType.Air, DomainType.Land, DomainType.Sea })
        {
            var battle = Some.battle(sc, [Some.fighter(other)], [Some.fighter(other)], other);
            Assert.Equal(other == domain, sc.cards.updatePlayableCards(red, sc, battle, GamePhaseType.Battle));
        }
    }

    [Fact]
    public void The_conditions_decide_between_main_and_alternative_effects()
    {
        var (sc, _) = Some.cardGame();
        var card = Some.card(sc, sc.players[0]!, new MarkingEffect());
        card.altEffects = [new MarkingEffect()];
        card.conditions = [turns(9, 9), turns(3, 3)];

        card.conditionsOp = CardConditionsOperator.AnyCondition;
        Assert.True(card.updatePlayableState(sc, null, true));
        Assert.Equal(card.mainEffects, card.EffectsToApply);

        card.conditionsOp = CardConditionsOperator.AllConditions;
        Assert.True(card.updatePlayableState(sc, null, true));
        Assert.Equal(card.altEffects, card.EffectsToApply);

        static CardCondition turns(int first, int last)
        {
            var condition = new TurnNumberCond();
            condition.fromDictionary(new() { ["firstTurn"] = first, ["lastTurn"] = last });
            return condition;
        }
    }
}
