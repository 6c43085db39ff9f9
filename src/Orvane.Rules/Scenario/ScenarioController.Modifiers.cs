namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>All objects whose modifiers can last longer than one phase. Battles are not included, because their modifiers end with
    /// them.</summary>
    public IEnumerable<IModificator> modifierCarriers =>
        [
            .. nationSides,
            .. nationSides.toNationList,
            .. regions.regions,
            .. regionsConnections,
            .. structures,
            .. units,
            .. phases.phases,
            .. current?.victoryConditionsArray() ?? [],
        ];

    /// <summary>Removes the modifiers of active cards that the scenario no longer has. Without the
    /// cards, their effects would never end.</summary>
    void endEffectsOfLostCards(Dictionary<string, object?> savedCards)
    {
        var lost =
            from card in records(savedCards, "cards")
            from effect in records(card, "effects").Concat(records(card, "altEffects"))
            let id = QV_CoreModel.idFromDictionary(effect)
            where ParserUtil.getBooleanFromDict(effect, "active", false) && cards.cardEffectWithId(id) is not { active: true }
            select id;
        foreach (var id in lost.ToList())
        foreach (var carrier in modifierCarriers)
            carrier.removeModificators(id, force: true);

        static IEnumerable<Dictionary<string, object?>> records(Dictionary<string, object?> owner, string key) =>
            ParserUtil.getFromDict<IList>(owner, key)?.OfType<Dictionary<string, object?>>() ?? [];
    }
}
