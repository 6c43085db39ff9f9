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
        // The name of a phase outside the fixed order is saved. This is not done for a battle or a siege, because the loaded war returns to
        // the list where the player chooses them.
        if (!pPhaseOrder.Contains(currentPhaseType) && currentPhaseType is not (GamePhaseType.Battle or GamePhaseType.Siege))
            record["named"] = currentPhaseType.ToString();
        return record;
    }

    // The phases to save: all phases of the fixed order, the battle phase, and every other phase that has modifiers, because cards would
    // otherwise lose their effects after loading.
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
