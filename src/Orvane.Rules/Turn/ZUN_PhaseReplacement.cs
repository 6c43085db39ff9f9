namespace Orvane.Rules;

/// <summary>The phase in which bought repairs bring weakened units back to full strength.</summary>
public class ZUN_PhaseReplacement : QV_Phase
{
    readonly HashSet<QV_Unit> replaced = [];

    // The units that had been repaired when the war was saved in the middle of the phase: their ids, with their strength points before the
    // repair.
    Dictionary<Guid, int>? leftReplaced;

    /// <summary>The units that were weakened when the phase began, by region.</summary>
    public Dictionary<QV_Region, QV_UnitStack> candidates { get; private set; } = [];

    /// <summary>The number of repairs that were bought and not used yet. They have been paid for, so this is
    /// saved and not reset with the phase.</summary>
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
        leftReplaced is { Count: > 0 } || replacementBought != 0 && updateWeakenedUnits(sc).Count > 0;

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
                replaceUnit(unit); // enough repairs for all, so there is nothing to choose
        return true;
    }

    // Temporarily undoes the saved repairs, to find the units that were weakened when the phase began. Then repairs the units again.
    void takeUpAgain(ScenarioController sc, Dictionary<Guid, int> stepsBefore)
    {
        var filledUp = stepsBefore.Keys.Select(id => sc.units[id]).OfType<QV_Unit>().Where(unit => unit.isFullHealth).ToList();
        foreach (var unit in filledUp)
            unit.setSteps(Math.Clamp(stepsBefore[unit.id], 1, unit.stepsMax));
        candidates = updateWeakenedUnits(sc);
        replacementBought += filledUp.Count;
        filledUp.ForEach(unit => replaceUnit(unit));
        leftReplaced = null;
    }

    /// <summary>The current side's weakened combat units, by region. Includes those inside towns and aboard ships. The units that have lost
    /// most steps come first, because the screen shows only a few of them beside each other.</summary>
    public Dictionary<QV_Region, QV_UnitStack> updateWeakenedUnits(ScenarioController sc)
    {
        var side = sc.players.current?.nationSide;
        Dictionary<QV_Region, QV_UnitStack> weakened = [];
        foreach (var region in sc.regions.regions)
        {
            var present = region.unitsAllied(side, true);
            var units = present.addUnit(present.transportedUnits()).weakened().withCategory(UnitCategoryType.Combat);
            if (!units.isEmpty)
                weakened[region] = new(units.OrderByDescending(unit => unit.stepsMax - unit.stepsCurrent));
        }
        return weakened;
    }

    public int replaceUnitCount(ScenarioController sc) => updateWeakenedUnits(sc).Values.Sum(units => units.count);

    public bool isReplaced(QV_Unit unit) => replaced.Contains(unit);

    /// <summary>Uses a repair for a weakened unit, or undoes the repair if the unit has already been repaired. Returns the key of a text
    /// when no repair is left, otherwise null.</summary>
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

    /// <summary>Removes repairs that were not used. Otherwise the next player would get them.</summary>
    public void loseTheRest(ScenarioController sc)
    {
        if (replacementBought > 0)
            sc.table.tell(new ReplacementsLost(sc.players.current!, replacementBought));
        replacementBought = 0;
    }

    public override void endExecute(ScenarioController sc)
    {
        loseTheRest(sc);
        foreach (var unit in replaced)
            unit.stepsBeforeRefill = -1;
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["repairBought"] = replacementBought;
        // The list of repaired units is written even when it is empty. Otherwise the phase would start again after loading, and could
        // repair units that the player did not choose.
        if ((candidates.Count > 0 ? replaced.ToDictionary(unit => unit.id, unit => unit.stepsBeforeRefill) : leftReplaced) is { } filledUp)
            record["replaced"] = filledUp.ToDictionary(one => one.Key.ToString(), one => (object?)one.Value);
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        base.fromDictionary(dictionary);
        replacementBought = ParserUtil.getInt32FromDict(dictionary, "repairBought", replacementBought);
        leftReplaced = null;
        if (ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, "replaced") is { } filledUp)
        {
            leftReplaced = [];
            foreach (string id in filledUp.Keys)
                leftReplaced[ParserUtil.toGuid(id, Guid.Empty)] = ParserUtil.getInt32FromDict(filledUp, id, 1);
        }
        return true;
    }
}
