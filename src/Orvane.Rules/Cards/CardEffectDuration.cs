namespace Orvane.Rules;

/// <summary>How long an applied effect stays in force.</summary>
public sealed class CardEffectDuration(CardEffectDurationType type = CardEffectDurationType.None)
{
    public CardEffectDurationType type { get; set; } = type;

    /// <summary>The die of this turn's end test, -1 when none was rolled yet.</summary>
    public int testDice { get; private set; } = -1;
    public int minRoll { get; set; }
    public int maxRoll { get; set; }
    public int numberTurns { get; set; }
    public List<QV_NationSide>? nextTurnSides { get; set; }
    public List<QV_NationSide> doneSides { get; private set; } = [];

    /// <summary>An effect whose duration is not valid counts as having none.</summary>
    public bool isValid => type switch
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

    public bool fromDictionary(Dictionary<string, object?>? dict, bool fromSave) => throw new NotImplementedException();
    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
    public bool isOver(QV_Card? card, int firstTurn, ScenarioController? sc, BattleController? bc, GamePhaseType phaseType, out int dice) =>
        throw new NotImplementedException();

    public void reset()
    {
        doneSides = [];
        testDice = -1;
    }

    public void onTurnChanged() => testDice = -1;

    public override string ToString() =>
        $"[CardEffectDuration: type={type}, minRoll={minRoll}, maxRoll={maxRoll}, numberTurns={numberTurns}, nextTurnSides={nextTurnSides?.Count}]";
}
