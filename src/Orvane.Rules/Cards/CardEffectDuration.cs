namespace Orvane.Rules;

/// <summary>How long an applied effect stays in force.</summary>
public sealed class CardEffectDuration(CardEffectDurationType type = CardEffectDurationType.None)
{
    public CardEffectDurationType type { get; set; } = type;

    /// <summary>The die that decides this turn whether the effect ends, or -1 if it has not been rolled yet.</summary>
    public int testDice { get; private set; } = -1;
    public int minRoll { get; set; }
    public int maxRoll { get; set; }
    public int numberTurns { get; set; }
    public List<QV_NationSide>? nextTurnSides { get; set; }
    public List<QV_NationSide> doneSides { get; private set; } = [];

    /// <summary>Whether the numbers and sides of the duration make sense. An effect with an invalid duration is treated as if it had
    /// none.</summary>
    public bool isValid =>
        type switch
        {
            CardEffectDurationType.NextSpecifiedPlayersTurns => nextTurnSides is { Count: > 0 },
            CardEffectDurationType.ThisGameTurnThenRoll => maxRoll >= minRoll,
            CardEffectDurationType.SpecifiedNumberOfTurns => numberTurns >= 1,
            _ => true,
        };

    public bool spansSeveralTurns =>
        type is CardEffectDurationType.Permanent or CardEffectDurationType.ThisGameTurnThenRoll
        || (type == CardEffectDurationType.SpecifiedNumberOfTurns && numberTurns > 1);

    public bool diceRollSuccess =>
        type == CardEffectDurationType.ThisGameTurnThenRoll && testDice != -1 && testDice >= minRoll && testDice <= maxRoll;

    public bool fromDictionary(Dictionary<string, object?>? dict, bool fromSave)
    {
        if (dict == null)
            return false;
        if (fromSave)
        {
            doneSides = ParserUtil.createModelListFromDict(dict, "doneSides", doneSides)!;
            testDice = ParserUtil.getInt32FromDict(dict, "testDice", -1);
            return true;
        }

        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dict, "type", "").Replace("CED_", ""), CardEffectDurationType.None);
        if (type == CardEffectDurationType.ThisGameTurnThenRoll)
        {
            minRoll = ParserUtil.getInt32FromDict(dict, "minRoll", 0);
            maxRoll = ParserUtil.getInt32FromDict(dict, "maxRoll", 0);
        }
        if (type == CardEffectDurationType.SpecifiedNumberOfTurns)
            numberTurns = ParserUtil.getInt32FromDict(dict, "numberTurns", 0);
        if (type == CardEffectDurationType.NextSpecifiedPlayersTurns)
            nextTurnSides = ParserUtil.createModelListFromDict<QV_NationSide>(dict, "sideIds");
        return true;
    }

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> dict = [];
        if (doneSides.Count > 0)
            dict["doneSides"] = doneSides.ConvertAll(side => (object?)side.id.ToString());
        dict["testDice"] = testDice;
        return dict;
    }

    public void updateIdModels(ScenarioController sc)
    {
        Placeholder.resolve(nextTurnSides, id => sc.nationSides[id]);
        Placeholder.resolve(doneSides, id => sc.nationSides[id]);
    }

    /// <param name="firstTurn">The first turn of the effect.</param>
    /// <param name="phaseType">The phase to test: the current one, or the next one to check whether the effect lasts into it.</param>
    /// <param name="dice">The die rolled for the test, or -1.</param>
    public bool isOver(QV_Card? card, int firstTurn, ScenarioController? sc, BattleController? bc, GamePhaseType phaseType, out int dice)
    {
        dice = -1;
        if (card == null || sc == null || phaseType == GamePhaseType.None)
            return true;
        if (!allowDurationTest(card, firstTurn, sc, phaseType))
            return false;

        switch (type)
        {
            case CardEffectDurationType.ThisGameTurn:
                return sc.currentTurn > firstTurn;
            case CardEffectDurationType.ThisGameTurnThenRoll:
                dice = testDice = SystemUtil.randomRange(0, SharedData.diceMaxValue);
                return !diceRollSuccess;
            case CardEffectDurationType.ThisPlayerTurn or CardEffectDurationType.ThisTurn1stRounds:
                return turnIsOver(card, firstTurn, sc);
            case CardEffectDurationType.NextSpecifiedPlayersTurns:
                return nextTurnsAreOver(sc);
            case CardEffectDurationType.ThisBattle:
                return phaseType != GamePhaseType.Battle;
            case CardEffectDurationType.ThisBattle1stRound:
                return phaseType != GamePhaseType.Battle || bc == null || bc.round > 1;
            case CardEffectDurationType.SpecifiedNumberOfTurns:
                return sc.currentTurn - firstTurn + 1 > numberTurns;
            case CardEffectDurationType.Permanent:
                return false;
            default:
                return true;
        }
    }

    bool allowDurationTest(QV_Card card, int firstTurn, ScenarioController sc, GamePhaseType phaseType)
    {
        if (sc.phases.currentPhaseType is GamePhaseType.BeginTurn or GamePhaseType.Summary)
            return false;
        return type switch
        {
            CardEffectDurationType.ThisGameTurn or CardEffectDurationType.SpecifiedNumberOfTurns => isTurnOf(card.side, sc)
                && !sc.phases.phaseIsAfter(card.phaseLastPlayed, phaseType),
            CardEffectDurationType.ThisGameTurnThenRoll => firstTurn != sc.currentTurn
                && phaseType == sc.phases.currentPhaseType
                && testDice == -1,
            _ => true,
        };
    }

    // A side that has lost the war has no turns any more, so its cards can also end in the turns of other sides.
    static bool isTurnOf(QV_NationSide? side, ScenarioController sc) =>
        Equals(sc.players.current?.nationSide, side) || sc.players.with(side) is { eliminated: true };

    // The effect ends with the player's turn in which the card was played or, if it was delayed, with the turn of the card's own side. The
    // number of the turn is compared too, because if only one side still plays, no turn of another side comes before its next one.
    static bool turnIsOver(QV_Card card, int firstTurn, ScenarioController sc)
    {
        if (card.lastPlayCurrentPlayer is not { } player)
            return false;
        var side = firstTurn > card.lastPlayTurn ? card.side : player.nationSide;
        return sc.currentTurn > firstTurn || !Equals(sc.players.current?.nationSide, side);
    }

    // The effect lasts for one turn of each listed side. It ends when the last of these turns is over and another side plays.
    bool nextTurnsAreOver(ScenarioController sc)
    {
        if (nextTurnSides is not { Count: > 0 })
            return true;
        var current = sc.players.current?.nationSide;
        // Sides that have lost the war in the meantime have no next turn.
        if (!nextTurnSides.Exists(side => isAwaited(side, sc)))
            return doneSides.Count == 0 || !doneSides[^1].Equals(current);
        if (current != null && nextTurnSides.Contains(current) && !doneSides.Contains(current))
            doneSides.Add(current);
        return false;
    }

    /// <summary>The last turn in which the effect is in force. If this is not known yet, because a die or the end of the war ends the
    /// effect, its first turn is returned.</summary>
    public int lastTurn(int firstTurn, ScenarioController sc) =>
        type switch
        {
            // Effects of the kinds `ThisGameTurn` and `SpecifiedNumberOfTurns` end in the middle of the turn, in the phase in which the
            // card was played.
            CardEffectDurationType.ThisGameTurn => firstTurn + 1,
            CardEffectDurationType.SpecifiedNumberOfTurns => firstTurn + numberTurns,
            CardEffectDurationType.NextSpecifiedPlayersTurns => sc.currentTurn + (waitsForNextRound(sc) ? 1 : 0),
            _ => firstTurn,
        };

    bool waitsForNextRound(ScenarioController sc) =>
        nextTurnSides?.Exists(side => isAwaited(side, sc) && placeOf(side, sc) < placeOf(sc.players.current?.nationSide, sc)) == true;

    static int placeOf(QV_NationSide? side, ScenarioController sc) => sc.current?.playOrder(side) ?? -1;

    bool isAwaited(QV_NationSide side, ScenarioController sc) =>
        !doneSides.Contains(side) && sc.players.with(side) is not { eliminated: true };

    public void reset()
    {
        doneSides = [];
        testDice = -1;
    }

    public void onTurnChanged() => testDice = -1;

    public override string ToString() =>
        $"[CardEffectDuration: type={type}, minRoll={minRoll}, maxRoll={maxRoll}, numberTurns={numberTurns}, nextTurnSides={nextTurnSides?.Count}]";
}
