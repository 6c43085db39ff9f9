namespace Orvane.Rules;

/// <summary>Takes structures off the map. Whoever is inside goes home, if there is a way out.</summary>
public sealed class RemoveStructuresEffect : CardEffect
{
    public RemoveStructuresEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        possibleTargets = structureSelection?.structures().toList;
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var structures = (List<QV_Structure>)targets!;
        List<Reinforcement> orders = [];
        QV_UnitStackList? lost = new();
        foreach (var structure in structures.FindAll(structure => structure.unitCount > 0))
        {
            var garrison = structure.toStack;
            if (structure.hasSiege(true))
            {
                lost.addStack(garrison);
                continue;
            }
            comeOut(sc, structure);
            orders.AddRange(Reinforcement.createTeleportationsToCapital(garrison, true, true, card, sc, ref lost!));
        }
        return [.. killUnits(sc, lost), .. teleports(orders), new(CardEffectGUIFeedbackType.RemoveStructures, structures, this)];
    }
}
