namespace Orvane.Rules;

public abstract partial class CardEffect
{
    List<Guid>? savedModifiedModels;

    /// <param name="fromSave">Whether the record comes from a save and contains only the state of the effect, not its definition.</param>
    public bool fromDictionary(Dictionary<string, object?>? dict, bool fromSave)
    {
        if (!fromDictionary(dict))
            return false;
        var parameters = ParserUtil.getFromDict<Dictionary<string, object?>>(dict, "effectParameters");
        return fromSave ? readState(dict!, parameters) : readDefinition(dict!, parameters);
    }

    bool readState(Dictionary<string, object?> dict, Dictionary<string, object?>? parameters)
    {
        applied = ParserUtil.getBooleanFromDict(dict, "applied", false);
        active = ParserUtil.getBooleanFromDict(dict, "active", false);
        diceResult = ParserUtil.getInt32FromDict(dict, "diceResult", -1);
        duration?.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(parameters, "duration"), true);
        activationTestLock = ParserUtil.getInt32FromDict(dict, "activationTestLock", 0);
        savedModifiedModels = ParserUtil.getGuidListFromDict(parameters, "modifiedModels");
        return parameters == null || fromDictionaryImpl(parameters, true);
    }

    bool readDefinition(Dictionary<string, object?> dict, Dictionary<string, object?>? parameters)
    {
        delay = ParserUtil.getInt32FromDict(dict, "delay", 0);
        onDiceRoll = ParserUtil.getBooleanFromDict(dict, "diceRollCondition", false);
        if (onDiceRoll)
        {
            rollingSide = new QV_NationSide { id = ParserUtil.getGuidFromDict(dict, "drcSide", Guid.Empty) };
            minDice = ParserUtil.getInt32FromDict(dict, "drcMinimum", 0);
            maxDice = ParserUtil.getInt32FromDict(dict, "drcMaximum", 0);
        }
        if (parameters == null)
            return false;

        targetType = EnumTypes.str2EnumType(
            ParserUtil.getStringFromDict(parameters, "targetType", "").Replace("CET_", ""),
            CardEffectTargetType.None
        );
        read("targetChoice", record => (targetChoice = new()).fromDictionary(record));
        read("duration", record => (duration = new()).fromDictionary(record, false));
        read("valueChange", record => (valueChange = new()).fromDictionary(record));
        read("engagedUnitsSelection", record => (engagedUnitsSelection = new()).fromDictionary(record));
        read("unitSelection", record => (unitSelection = new()).fromDictionary(record));
        read("stackSelection", record => (stackSelection = new()).fromDictionary(record));
        read("structureSelection", record => (structureSelection = new()).fromDictionary(record));
        read("regionsSelection", record => (regionSelection = new()).fromDictionary(record));
        onTargetRoll = ParserUtil.getBooleanFromDict(parameters, "onTargetRoll", onTargetRoll);
        targetRollMin = ParserUtil.getInt32FromDict(parameters, "rollMin", 0);
        targetRollMax = ParserUtil.getInt32FromDict(parameters, "rollMax", 0);
        return fromDictionaryImpl(parameters, false);

        void read(string key, Action<Dictionary<string, object?>> into)
        {
            if (ParserUtil.getFromDict<Dictionary<string, object?>>(parameters, key) is { } record)
                into(record);
        }
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var dict = base.toDictionary();
        dict["applied"] = applied;
        dict["active"] = active;
        dict["activationTestLock"] = activationTestLock;
        // The result of the die is saved. Otherwise an effect that was not applied because of its die could get another roll after loading.
        if (onDiceRoll && diceLaunched)
            dict["diceResult"] = diceResult;

        Dictionary<string, object?> parameters = [];
        if (modifiedModels?.OfType<QV_CoreModel>().Select(model => (object?)model.id.ToString()).ToList() is { Count: > 0 } ids)
            parameters["modifiedModels"] = ids;
        toDictionaryImpl(parameters);
        if (duration != null)
            parameters["duration"] = duration.toDictionary();
        dict["effectParameters"] = parameters;
        return dict;
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;
        duration?.updateIdModels(sc);
        engagedUnitsSelection?.updateIdModels(sc);
        regionSelection?.updateIdModels(sc);
        stackSelection?.updateIdModels(sc);
        structureSelection?.updateIdModels(sc);
        targetChoice?.updateIdModels(sc);
        unitSelection?.updateIdModels(sc);
        card = sc.cards.registered(card);
        if (savedModifiedModels != null)
            modifiedModels = modelsWith(savedModifiedModels, sc);
        savedModifiedModels = null;
        updateIdModelsImpl(sc);
    }

    // Finds the objects that have modifiers of the effect. This is done here for all kinds of effects: if one kind forgot it, its modifiers
    // would stay on the map for ever.
    static IList? modelsWith(List<Guid> ids, ScenarioController sc)
    {
        return found(id => sc.units[id])
            ?? found(id => sc.regions[id])
            ?? found(id => sc.structures[id])
            ?? found(id => sc.nationSides[id])
            ?? found(sc.nationSides.nationFor)
            ?? found(id => sc.regionsConnections[id])
            ?? found(id => sc.current?.victoryCondition(id));

        IList? found<T>(Func<Guid, T?> find)
            where T : QV_CoreModel => ids.Select(find).OfType<T>().ToList() is { Count: > 0 } models ? models : null;
    }
}
