namespace Orvane.Rules;

/// <summary>Repairs that were bought bring weakened units back to strength.</summary>
public partial class ZUN_PhaseReplacement : QV_Phase
{
    /// <summary>Paid already, so it is saved and survives the reset of the phase.</summary>
    public int replacementBought { get; set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Replacement);
        showNextPhaseButton = false;
        isAIPlayable = false;
        cancelInitScene = false;
        if (loading) replacementBought = 0;
    }

    public override bool canExecute(ScenarioController sc) => replacementBought != 0 && updateWeakenedUnits(sc).Count > 0;

    public override bool initialize(ScenarioController sc)
    {
        if (!base.initialize(sc)) return false;
        var weakened = updateWeakenedUnits(sc).Values.SelectMany(stack => stack).ToList();
        if (sc.players.current!.isHuman && replacementBought >= weakened.Count)
            foreach (var unit in weakened) replaceUnit(unit); // nothing to choose
        return true;
    }

    /// <summary>The current side's weakened combat units, region by region.</summary>
    public Dictionary<QV_Region, QV_UnitStack> updateWeakenedUnits(ScenarioController sc)
    {
        var side = sc.players.current?.nationSide;
        Dictionary<QV_Region, QV_UnitStack> weakened = [];
        foreach (var region in sc.regions.regions)
        {
            var units = region.unitsAllied(side, true).weakened().withCategory(UnitCategoryType.Combat);
            if (!units.isEmpty) weakened[region] = units;
        }
        return weakened;
    }

    public int replaceUnitCount(ScenarioController sc) => updateWeakenedUnits(sc).Values.Sum(units => units.count);

    /// <summary>Spends a repair on a weakened unit; a second time it takes the repair back.</summary>
    public bool replaceUnit(QV_Unit unit)
    {
        if (unit.isFullHealth)
        {
            if (unit.stepsBeforeRefill < 0) return false;
            unit.undoRefillMaxSteps();
            replacementBought++;
            return true;
        }
        if (replacementBought == 0 || unit.isDead) return false;
        unit.refillMaxSteps();
        replacementBought--;
        return true;
    }

    public override void endExecute(ScenarioController sc) => replacementBought = 0;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["repairBought"] = replacementBought;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        base.fromDictionary(dictionary);
        replacementBought = ParserUtil.getInt32FromDict(dictionary, "repairBought", replacementBought);
        return true;
    }
}
