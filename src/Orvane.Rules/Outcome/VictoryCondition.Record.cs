namespace Orvane.Rules;

public abstract partial class VictoryCondition
{
    /// <summary>Creates a condition of this kind. Null for a kind that has no class. Such entries in a scenario's file are left
    /// out.</summary>
    public static VictoryCondition? create(VictoryConditionType type) =>
        type switch
        {
            VictoryConditionType.TensionIndex => new TensionIndexVictoryCondition(),
            VictoryConditionType.OccupiedZone => new OccupiedZoneVictoryCondition(),
            VictoryConditionType.EliminatedUnits => new EliminatedUnitsVictoryCondition(),
            VictoryConditionType.HighestVP => new HighestVPVictoryCondition(),
            VictoryConditionType.GoalVP => new GoalVPVictoryCondition(),
            _ => null,
        };

    // Whether a save contains all data of the condition, and not only its state. The game adds the conditions for the highest score and for
    // the winning score if the scenario does not define them, so they may be missing in the scenario's file.
    bool isSavedWhole => type is VictoryConditionType.HighestVP or VictoryConditionType.GoalVP;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["enabled"] = enabledByItself;
        record["turnMet"] = turnMet;
        writeModificators(record, "modificators");
        if (isSavedWhole)
        {
            record["type"] = type;
            record["outcome"] = outcomeType;
            record["evaluation"] = evaluationTime;
            record["description"] = description;
            if (evaluationTime == VictoryConditionEvaluationTime.EndSpecifiedTurnsVC)
                (record["evalFirstTurn"], record["evalLastTurn"]) = (evaluationFirstTurn, evaluationLastTurn);
            if (side != null)
                record["sideId"] = side.id.ToString();
        }
        return record;
    }

    /// <summary>Reads a record. The first one defines the condition. A later one, from a save, only changes its state.</summary>
    public override bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record == null)
            return false;

        enabledByItself = ParserUtil.getBooleanFromDict(record, "enabled", enabledByItself);
        turnMet = ParserUtil.getInt32FromDict(record, "turnMet", turnMet);
        readModificators(record, alreadyLoaded, "modificators");
        if (alreadyLoaded)
            return true;
        if (!base.fromDictionary(record))
            return false;

        if (ParserUtil.has(record, "sideId"))
            side = new QV_NationSide(ParserUtil.getGuidFromDict(record, "sideId", Guid.Empty));
        outcomeType = ParserUtil.getEnumFromDict(record, "outcome", outcomeType);
        description = ParserUtil.getStringFromDict(record, "description", description);
        evaluationTime = ParserUtil.getEnumFromDict(record, "evaluation", evaluationTime);
        if (evaluationTime == VictoryConditionEvaluationTime.EndSpecifiedTurnsVC)
        {
            evaluationFirstTurn = ParserUtil.getInt32FromDict(record, "evalFirstTurn", evaluationFirstTurn);
            evaluationLastTurn = ParserUtil.getInt32FromDict(record, "evalLastTurn", evaluationLastTurn);
        }
        fromDictionaryImpl(record);
        return true;
    }

    protected virtual void fromDictionaryImpl(Dictionary<string, object?> record) { }

    public void updateIdModels(ScenarioController sc)
    {
        side = sc.nationSides.registered(side);
        updateIdModelsImpl(sc);
    }

    protected virtual void updateIdModelsImpl(ScenarioController sc) { }
}
