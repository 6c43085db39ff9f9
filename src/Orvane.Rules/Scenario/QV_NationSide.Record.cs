namespace Orvane.Rules;

public partial class QV_NationSide
{
    /// <summary>The ids of the nations that a save lists for this side. NationSideController gives these nations to the side when all files
    /// have been read.</summary>
    public List<Guid>? nationsFromSave { get; private set; }

    public void clearNationsFromSave() => nationsFromSave = null;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["anonymousUnits"] = anonymousUnits;
        record["nations"] = nations.Select(nation => (object?)nation.toDictionary()).ToList();

        // Points and treasury are saved even when they are 0. Otherwise the side would get back what it had at the start of the scenario.
        record["initialVP"] = victoryPoints;
        record["treasury"] = treasury;

        if (relations.Count > 0)
            record["relations"] = relations
                .Select(entry =>
                    (object?)
                        new Dictionary<string, object?>
                        {
                            ["relationType"] = entry.Value.type.ToString(),
                            ["relationTurn"] = entry.Value.turn,
                            ["relationNationId"] = entry.Key.id.ToString(),
                        }
                )
                .ToList();
        writeModificators(record);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool isLaidOver = alreadyLoaded;
        if (!base.fromDictionary(dictionary))
            return false;

        description = ParserUtil.getStringFromDict(dictionary, "description", description);
        nounPhrase = ParserUtil.getStringFromDict(dictionary, "nounPhrase", nounPhrase);
        sideFlag = ParserUtil.getStringFromDict(dictionary, "sideFlag", sideFlag);
        sideMapFlag = ParserUtil.getStringFromDict(dictionary, "sideMapFlag", sideMapFlag);

        neutral = ParserUtil.getBooleanFromDict(dictionary, "neutral", neutral);
        aiOnly = ParserUtil.getBooleanFromDict(dictionary, "aiOnly", aiOnly);
        canEntrench = ParserUtil.getBooleanFromDict(dictionary, "canEntrench", canEntrench);
        breaksThrough = ParserUtil.getBooleanFromDict(dictionary, "canBreakthrough", breaksThrough);
        canTakeRailroad = ParserUtil.getBooleanFromDict(dictionary, "canTakeRailroad", canTakeRailroad);
        alwaysShootsFirst = ParserUtil.getBooleanFromDict(dictionary, "alwaysShootsFirst", alwaysShootsFirst);

        treasury = ParserUtil.getInt32FromDict(dictionary, "treasury", treasury);
        resources.victoryPoints = ParserUtil.getInt32FromDict(dictionary, "initialVP", victoryPoints);
        winningScore = ParserUtil.getInt32FromDict(dictionary, "goalVP", winningScore);
        maxCardsInHand = ParserUtil.getInt32FromDict(dictionary, "maxCardsInHand", maxCardsInHand);
        anonymousUnits = ParserUtil.getBooleanFromDict(dictionary, "anonymousUnits", anonymousUnits);
        iconAnonymousUnits = ParserUtil.getStringFromDict(dictionary, "iconAnonymousUnits", iconAnonymousUnits);
        fowType = ParserUtil.getEnumFromDict(dictionary, "fowType", fowType);
        fowViewRange = ParserUtil.getInt32FromDict(dictionary, "fowViewRange", fowViewRange);

        if (ParserUtil.getFromDict<List<object?>>(dictionary, "nations") is { } entries)
            readNations(entries.OfType<Dictionary<string, object?>>(), isLaidOver);
        mainNation = this[ParserUtil.getGuidFromDict(dictionary, "mainNation", Guid.Empty)] ?? mainNation;
        if (name == "" && mainNation is { } nation)
            name = nation.name;

        facing = ParserUtil.getEnumFromDict(dictionary, "facing", facing);
        if (ParserUtil.getFromDict<List<object?>>(dictionary, "relations") is { } others)
            readRelations(others);

        readModificators(dictionary!, isLaidOver);

        sideColor = colour(dictionary, "sideColor", sideColor);
        sideTextColor = colour(dictionary, "sideTextColor", sideTextColor);
        return true;
    }

    void readNations(IEnumerable<Dictionary<string, object?>> entries, bool isLaidOver)
    {
        if (isLaidOver)
        {
            nationsFromSave = [.. entries.Select(idFromDictionary)];
            return;
        }
        foreach (var entry in entries)
        {
            var id = idFromDictionary(entry);
            var nation = this[id];
            if (nation == null)
                nations.Add(nation = new QV_Nation(id));
            nation.fromDictionary(entry);
        }
    }

    void readRelations(List<object?> entries)
    {
        // If the type or the turn is missing in an entry, the value from the previous entry is used.
        var type = NationRelationType.Self;
        int turn = 0;
        foreach (var entry in entries.Select(entry => entry as Dictionary<string, object?>))
        {
            type = ParserUtil.getEnumFromDict(entry, "relationType", type);
            turn = ParserUtil.getInt32FromDict(entry, "relationTurn", turn);
            var other = new QV_NationSide(ParserUtil.getGuidFromDict(entry, "relationNationId", Guid.Empty));
            relations[other] = new NationRelation(type, turn);
        }
    }

    Colour colour(Dictionary<string, object?>? dictionary, string key, Colour known)
    {
        string digits = ParserUtil.getStringFromDict(dictionary, key, "");
        if (digits == "")
            return known;
        try
        {
            return ConvertUtil.HexToColor(digits);
        }
        catch (FormatException)
        {
            // A mistake in one colour must not keep the other sides from being read.
            Debugger.LogWarning($"Side {id}: \"{key}\" is no colour: {digits}");
            return known;
        }
    }

    public void updateIdModels(ScenarioController sc)
    {
        foreach (var nation in nations)
            nation.updateIdModels(sc);
    }
}
