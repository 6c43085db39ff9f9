namespace Orvane.Rules;

public partial class PhaseController
{
    public override Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = new()
        {
            ["phaseList"] = recorded().Select(phase => (object?)phase.toDictionary()).ToList(),
            ["override"] = overrideNextPhase.ToString(),
            ["current"] = pCurrentOrderIndex,
            ["prePhaseCardsPlayed"] = prePhaseCardsPlayed,
        };
        if (isEntered && !prePhaseCardsPlayed)
            record["entered"] = true;
        if (hasPlayedCards)
            record["cardsPlayed"] = true;
        if (hasNewCards)
            record["newCards"] = true;
        if (hasPlayedNewCards)
            record["newCardsPlayed"] = true;
        // A phase outside the fixed order is saved by its name. Battles and sieges are not: the loaded war
        // returns to the list where they are chosen.
        if (!pPhaseOrder.Contains(currentPhaseType) && currentPhaseType is not (GamePhaseType.Battle or GamePhaseType.Siege))
            record["named"] = currentPhaseType.ToString();
        return record;
    }

    // The phases to save: those of the order, the battle, and all others with modifiers, because
    // otherwise the effects of cards would be lost.
    IEnumerable<QV_Phase> recorded()
    {
        foreach (var step in pPhaseOrder)
            yield return getPhase(step)!;
        yield return getPhase(GamePhaseType.Battle)!;
        foreach (var phase in pPhases)
            if (phase.modificators != null && phase.type != GamePhaseType.Battle && !pPhaseOrder.Contains(phase.type))
                yield return phase;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        if (ParserUtil.find(dictionary, "phases", out var inner))
            dictionary = inner as Dictionary<string, object?>;
        if (dictionary == null || !ParserUtil.find(dictionary, "phaseList", out var value))
            return false;

        foreach (var record in (value as List<object?> ?? []).OfType<Dictionary<string, object?>>())
            getPhase(ParserUtil.getEnumFromDict(record, "type", GamePhaseType.None))?.fromDictionary(record);

        pCurrentOrderIndex = Math.Clamp(ParserUtil.getInt32FromDict(dictionary, "current", 0), 0, count - 1);
        pCurrentPhaseType = ParserUtil.getEnumFromDict(dictionary, "named", GamePhaseType.None);
        overrideNextPhase = ParserUtil.getEnumFromDict(dictionary, "override", GamePhaseType.None);
        prePhaseCardsPlayed = ParserUtil.getBooleanFromDict(dictionary, "prePhaseCardsPlayed", prePhaseCardsPlayed);
        isEntered = ParserUtil.getBooleanFromDict(dictionary, "entered", prePhaseCardsPlayed);
        hasPlayedCards = ParserUtil.getBooleanFromDict(dictionary, "cardsPlayed", false);
        hasNewCards = ParserUtil.getBooleanFromDict(dictionary, "newCards", false);
        hasPlayedNewCards = ParserUtil.getBooleanFromDict(dictionary, "newCardsPlayed", false);
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var phase in pPhases)
            phase.updateIdModels(sc);
    }
}
