using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Stops or starts the production of units permanently, everywhere or in a zone.</summary>
public sealed class SetUnitProductionEffect : ZoneEffect
{
    public SetUnitProductionEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public StartAction action { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        action = getEnumFromDict(record, "action", StartAction.None);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (action == StartAction.None || (restrictedToZone && restrictionZone is not { count: > 0 }))
            return false;
        possibleTargets = unitSelection?.units().withoutLeader().toUnit();
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        bool starts = action == StartAction.Start;
        var units = new QV_UnitStack(getModelsToModify());
        foreach (var region in wantedZone?.regions(DomainType.All) ?? new())
            if (starts)
                region.addProductibleUnits(units);
            else
                region.removeProductibleUnits(units);

        foreach (var unit in units)
        {
            unit.canBeBought = restrictedToZone ? sc.regions.unitHasProductionPlaces(unit) : starts;
            if (starts && unit is { canBeBought: true, poolStatus: UnitStatusType.Not_Available, insideHost: false })
                unit.poolStatus = UnitStatusType.In_Force_Pool;
            else if (!starts && unit is { canBeBought: false, poolStatus: UnitStatusType.In_Force_Pool })
                unit.poolStatus = UnitStatusType.Not_Available;
        }
        return [];
    }
}
