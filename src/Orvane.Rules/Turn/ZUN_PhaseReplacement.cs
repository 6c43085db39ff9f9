namespace Orvane.Rules;

/// Repairs that were bought bring weakened units back to strength.
public class ZUN_PhaseReplacement : QV_Phase
{
    readonly HashSet<QV_Unit> replaced = [];

    /// Who was refilled when a war was left in this phase, and the steps he had before: all of it can still be taken back.
    Dictionary<Guid, int>? leftReplaced;

    /// Who could use one when the phase began, region by region.
    public Dictionary<QV_Region, QV_UnitStack> candidates { get; private set; } = [];

    /// Paid already, so it is saved and survives the reset of the phase.
    public int replacementBought { get; set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Replacement);
        showNextPhaseButton = false;
        isAIPlayable = false;
        cancelInitScene = false;
        replaced.Clear();
        leftReplaced = null;
        candidates = [];
        if (loading)
            replacementBought = 0;
    }

    public override bool canExecute(ScenarioController sc) =>
        leftReplaced != null || replacementBought != 0 && updateWeakenedUnits(sc).Count > 0;

    public override bool initialize(ScenarioController sc)
    {
        if (!base.initialize(sc))
            return false;
        if (leftReplaced != null)
        {
            takeUpAgain(sc, leftReplaced);
            return true;
        }
        candidates = updateWeakenedUnits(sc);
        var weakened = candidates.Values.SelectMany(stack => stack).ToList();
        if (sc.players.current!.isHuman && replacementBought >= weakened.Count)
            foreach (var unit in weakened)
                replaceUnit(unit); // nothing to choose
        return true;
    }

    void takeUpAgain(ScenarioController sc, Dictionary<Guid, int> left)
    {
        List<QV_Unit> refilled = [.. left.Keys.Select(id => sc.units[id]).OfType<QV_Unit>()];
        foreach (var unit in refilled)
            unit.stepsCurrent = Math.Clamp(left[unit.id], 1, Math.Max(unit.stepsMax, 1));
        candidates = updateWeakenedUnits(sc);
        foreach (var unit in refilled)
        {
            unit.refillMaxSteps();
            replaced.Add(unit);
        }
        leftReplaced = null;
    }

    /// The current side's weakened combat units, region by region.
    public Dictionary<QV_Region, QV_UnitStack> updateWeakenedUnits(ScenarioController sc)
    {
        var side = sc.players.current?.nationSide;
        Dictionary<QV_Region, QV_UnitStack> weakened = [];
        foreach (var region in sc.regions.regions)
        {
            var units = region.unitsAllied(side, true).weakened().withCategory(UnitCategoryType.Combat);
            if (!units.isEmpty)
                weakened[region] = units;
        }
        return weakened;
    }

    public int replaceUnitCount(ScenarioController sc) => updateWeakenedUnits(sc).Values.Sum(units => units.count);

    public bool isReplaced(QV_Unit unit) => replaced.Contains(unit);

    /// Spends a repair on a weakened unit; a second time it takes the repair back. Answers why not, or nothing.
    public string? replaceUnit(QV_Unit unit)
    {
        if (replaced.Remove(unit))
        {
            unit.undoRefillMaxSteps();
            replacementBought++;
            return null;
        }
        if (replacementBought == 0)
            return "Alert_NoReplacementRemaining_Msg";
        if (!unit.isWeakened)
            return null;
        unit.refillMaxSteps();
        replaced.Add(unit);
        replacementBought--;
        return null;
    }

    public override void endExecute(ScenarioController sc)
    {
        replacementBought = 0;
        foreach (var unit in replaced)
            unit.stepsBeforeRefill = -1;
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["repairBought"] = replacementBought;
        if ((replaced.Count > 0 ? replaced.ToDictionary(unit => unit.id, unit => unit.stepsBeforeRefill) : leftReplaced) is { } refilled)
            record["stepsBeforeRefill"] = refilled.ToDictionary(one => one.Key.ToString(), one => (object?)one.Value);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        base.fromDictionary(dictionary);
        replacementBought = ParserUtil.getInt32FromDict(dictionary, "repairBought", replacementBought);
        if (dictionary?.GetValueOrDefault("stepsBeforeRefill") is Dictionary<string, object?> refilled)
        {
            leftReplaced = [];
            foreach (string key in refilled.Keys)
                leftReplaced[ParserUtil.toGuid(key, Guid.Empty)] = ParserUtil.getInt32FromDict(refilled, key, 1);
        }
        return true;
    }
}
