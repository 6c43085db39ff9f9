using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Removes units from the map. A side may get gold and victory points for it.</summary>
public sealed class UnitsRemovedEffect : ZoneEffect
{
    public UnitsRemovedEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public bool allUnitsInZone { get; set; }
    public bool removedUnitsHaveValue { get; set; }
    public QV_NationSide? beneficiarySide { get; set; }
    public int unitsVPValue { get; set; }
    public int unitsIncomeValue { get; set; }

    /// <summary>For each group of this many removed units, the side is paid once. 0 means no payment.</summary>
    public int everyNUnits { get; set; }

    /// <summary>Whether the units may be bought again.</summary>
    public bool availableAfterRemoval { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        allUnitsInZone = getBooleanFromDict(record, "allUnitsInZone", false);
        availableAfterRemoval = getBooleanFromDict(record, "staysAvailable", false);
        removedUnitsHaveValue = getBooleanFromDict(record, "unitsHaveValue", false);
        if (!removedUnitsHaveValue)
            return;
        beneficiarySide = Placeholder.from<QV_NationSide>(record, "benefSideId");
        unitsVPValue = getInt32FromDict(record, "unitsVPValue", 0);
        unitsIncomeValue = getInt32FromDict(record, "unitsGoldValue", 0);
        everyNUnits = getInt32FromDict(record, "everyNUnits", 0);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        base.updateIdModelsImpl(sc);
        beneficiarySide = sc.nationSides.registered(beneficiarySide);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (bc != null || (removedUnitsHaveValue && beneficiarySide == null) || lacksZone)
            return false;
        if (allUnitsInZone ? restrictionZone == null : !hasChoice)
            return false;
        possibleTargets = allUnitsInZone ? restrictionZone!.units(true).toUnit() : selectedInZone();
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        allUnitsInZone ? takeAll() : chooseTargets("CardsGUI_Remove");

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        List<(QV_Unit unit, QV_Region? region)> leaving = getModelsToModify()
            .ConvertAll(unit => (unit, sc.regions.regionWith(unit, true, true)));
        var stranded = new QV_UnitStack();
        foreach (var (unit, _) in leaving)
        {
            if (!availableAfterRemoval)
                unit.canBeBought = false;
            stranded.addUnit(UnitController.unload(unit));
            sc.placeInPool(new QV_UnitStack(unit));
        }

        var regions = leaving.Select(one => one.region).OfType<QV_Region>().ToList();
        List<CardEffectGUIFeedback> shown = [];
        if (removedUnitsHaveValue)
            shown.Add(reward(regions.Count, sc));
        shown.Add(new(CardEffectGUIFeedbackType.RemovedUnits, leaving.ConvertAll(one => one.unit), this));
        if (regions.Count > 0)
            shown.Add(new(CardEffectGUIFeedbackType.UpdateRegionStacks, regions.Distinct().ToList(), this));
        // Kills units that were aboard a removed ship and cannot stay where the ship was.
        stranded = stranded.withStatus(UnitStatusType.On_Map);
        return stranded.isEmpty ? shown : [.. shown, .. killUnits(sc, stranded)!];
    }

    CardEffectGUIFeedback reward(int removed, ScenarioController sc)
    {
        int grants = everyNUnits == 0 ? 0 : removed / Math.Abs(everyNUnits);
        setPoints(sc, beneficiarySide!, beneficiarySide!.victoryPoints + grants * unitsVPValue);
        beneficiarySide.treasury += grants * unitsIncomeValue;
        return new(
            CardEffectGUIFeedbackType.ResourceChange,
            sc.players.with(beneficiarySide) is { } player ? new List<QV_Player> { player } : null,
            this
        );
    }
}
