namespace Orvane.Rules;

/// <summary>Removes structures from the map. Garrisons are sent home if that is possible, and lost otherwise.</summary>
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
        var orders = new TeleportOrders(sc, card);
        foreach (var structure in structures.FindAll(structure => structure.unitCount > 0))
        {
            var garrison = structure.toStack;
            if (structure.hasSiege(true))
            {
                orders.giveUp(garrison);
                continue;
            }
            comeOut(sc, structure);
            orders.toCapital(garrison);
        }
        return
        [
            .. killUnits(sc, orders.rejected),
            .. teleports(orders.made),
            new(CardEffectGUIFeedbackType.RemoveStructures, structures, this),
        ];
    }
}
