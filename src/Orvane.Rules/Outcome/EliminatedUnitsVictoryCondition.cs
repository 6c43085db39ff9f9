namespace Orvane.Rules;

/// <summary>Met when listed units, or all units of listed nations, are gone from the map or from a zone.</summary>
public sealed class EliminatedUnitsVictoryCondition() : VictoryCondition(VictoryConditionType.EliminatedUnits)
{
    public VictoryConditionEliminationType eliminationType { get; set; }
    public List<QV_Nation> eliminatedNations { get; set; } = [];
    public ConditionOptionsOperator numEliminatedNations { get; set; }
    public int minEliminatedNations { get; set; }
    public int maxEliminatedNations { get; set; }
    public List<QV_Unit> eliminatedUnits { get; set; } = [];
    public ConditionOptionsOperator numEliminatedUnits { get; set; }
    public int minEliminatedUnits { get; set; }
    public int maxEliminatedUnits { get; set; }

    /// <summary>The zone that the units must be gone from. Null for the whole map.</summary>
    public MapZone? eliminationZone { get; set; }

    protected override void fromDictionaryImpl(Dictionary<string, object?> record)
    {
        eliminationType = ParserUtil.getEnumFromDict(record, "eliminationType", eliminationType);
        if (eliminationType == VictoryConditionEliminationType.NationsElimination)
        {
            eliminatedNations = ParserUtil.getGuidListFromDict(record, "eliminatedNations")?.ConvertAll(id => new QV_Nation(id)) ?? [];
            numEliminatedNations = ParserUtil.getEnumFromDict(record, "numEliminatedNations", numEliminatedNations);
            minEliminatedNations = ParserUtil.getInt32FromDict(record, "minEliminatedNations", minEliminatedNations);
            maxEliminatedNations = ParserUtil.getInt32FromDict(record, "maxEliminatedNations", maxEliminatedNations);
        }
        else if (eliminationType == VictoryConditionEliminationType.UnitsElimination)
        {
            eliminatedUnits = ParserUtil.getGuidListFromDict(record, "eliminatedUnits")?.ConvertAll(id => new QV_Unit(id)) ?? [];
            numEliminatedUnits = ParserUtil.getEnumFromDict(record, "numEliminatedUnits", numEliminatedUnits);
            minEliminatedUnits = ParserUtil.getInt32FromDict(record, "minEliminatedUnits", minEliminatedUnits);
            maxEliminatedUnits = ParserUtil.getInt32FromDict(record, "maxEliminatedUnits", maxEliminatedUnits);
        }
        if (ParserUtil.getBooleanFromDict(record, "inSpecifiedZone", false) && ParserUtil.has(record, "eliminationZone"))
            eliminationZone = MapZone.from(record, "eliminationZone");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        Placeholder.resolve(eliminatedUnits, id => sc.units[id]);
        Placeholder.resolve(eliminatedNations, sc.nationSides.nationFor);
        eliminationZone?.updateIdModels(sc);
    }

    /// <summary>Whether the condition would be met if these units were lost as well. Always false for a condition on nations.</summary>
    public bool isMetWithout(QV_UnitStack fallen, ScenarioController sc) =>
        eliminationType == VictoryConditionEliminationType.UnitsElimination && isMetBy(unit => fallen.contains(unit) || isGone(unit, sc));

    bool isMetBy(Func<QV_Unit, bool> isGone) =>
        eliminatedUnits.Count > 0
        && new OptionsCount(numEliminatedUnits, minEliminatedUnits, maxEliminatedUnits).accepts(
            eliminatedUnits.Count(isGone),
            eliminatedUnits.Count
        );

    protected override bool evaluateImpl(ScenarioController sc) =>
        eliminationType switch
        {
            VictoryConditionEliminationType.UnitsElimination => isMetBy(unit => isGone(unit, sc)),
            VictoryConditionEliminationType.NationsElimination => eliminatedNations.Count > 0
                && new OptionsCount(numEliminatedNations, minEliminatedNations, maxEliminatedNations).accepts(
                    eliminatedNations.Count(nation => isGone(nation, sc)),
                    eliminatedNations.Count
                ),
            _ => false,
        };

    bool isGone(QV_Nation nation, ScenarioController sc)
    {
        foreach (var unit in sc.units.units)
            if (nation.Equals(unit.nation) && !isGone(unit, sc))
                return false;
        return true;
    }

    bool isGone(QV_Unit unit, ScenarioController sc) =>
        unit.poolStatus != UnitStatusType.On_Map
        || (
            eliminationZone != null && !eliminationZone.contains(sc.regions.regionWith(unit, inStructure: true, includeTransported: false))
        );
}
