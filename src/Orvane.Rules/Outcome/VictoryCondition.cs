namespace Orvane.Rules;

/// <summary>A rule of the scenario that makes the player of one side win or lose when it is met.</summary>
public abstract partial class VictoryCondition : ModifiedModel
{
    protected VictoryCondition(VictoryConditionType type) => this.type = type;

    public VictoryConditionType type { get; }
    public QV_NationSide? side { get; set; }
    public PlayerOutcomeType outcomeType { get; set; }

    /// <summary>Key of the text that the end-of-turn and end-of-game screens show.</summary>
    public string description { get; set; } = "";

    public VictoryConditionEvaluationTime evaluationTime { get; set; }
    public int evaluationFirstTurn { get; set; }
    public int evaluationLastTurn { get; set; }

    /// <summary>The turn in which the condition was first met. -1 until then.</summary>
    public int turnMet { get; set; } = -1;

    bool enabledByItself = true;

    /// <summary>Whether the condition counts. This is decided by the latest modifier that enables or disables the condition. Without such a
    /// modifier, the condition's own setting is used.</summary>
    public bool enabled
    {
        get
        {
            for (int i = modificators.count - 1; i >= 0; i--)
            {
                if (modificators[i].effect == ModificatorEffectType.EnableVictoryCondition)
                    return true;
                if (modificators[i].effect == ModificatorEffectType.DisableVictoryCondition)
                    return false;
            }
            return enabledByItself;
        }
    }

    public void setEnabled(bool enabled) => enabledByItself = enabled;

    /// <summary>Whether the condition is met. Once met, it stays met as long as it is enabled.</summary>
    public bool evaluate(ScenarioController? sc)
    {
        if (sc?.current == null || !enabled)
            return false;
        if (turnMet >= 0)
            return true;
        if (!evaluateImpl(sc))
            return false;
        turnMet = sc.currentTurn;
        return true;
    }

    protected abstract bool evaluateImpl(ScenarioController sc);

    /// <summary>Whether the condition is checked at the end of this turn.</summary>
    public bool isDue(int turn, int lastTurn) => nextCheck(turn, lastTurn) == turn;

    /// <summary>The turn, this one or a later one, at whose end the condition is checked next. Null if there is none.</summary>
    public int? nextCheck(int turn, int lastTurn) =>
        evaluationTime switch
        {
            VictoryConditionEvaluationTime.EndEachTurnVC => turn,
            VictoryConditionEvaluationTime.EndGameVC => lastTurn,
            VictoryConditionEvaluationTime.EndSpecifiedTurnsVC when turn <= evaluationLastTurn => Math.Max(turn, evaluationFirstTurn),
            _ => null,
        };

    public static bool isPrioritaryVCType(VictoryConditionType type) =>
        type is VictoryConditionType.TensionIndex or VictoryConditionType.OccupiedZone or VictoryConditionType.EliminatedUnits;

    /// <summary>Returns the conditions to apply first. Conditions on victory points are among them only if there are no other
    /// conditions.</summary>
    public static List<VictoryCondition> getPrioritaryVC(List<VictoryCondition>? conditions)
    {
        if (conditions == null)
            return [];
        var first = conditions.FindAll(condition => isPrioritaryVCType(condition.type));
        return first.Count > 0 ? first : [.. conditions];
    }
}
