namespace Orvane.Rules;

/// <summary>Replaces each unit by its successor, which the scenario defines. Successors that belong to another side are sent to the capital
/// of that side.</summary>
public sealed class ConvertUnitsEffect : ZoneEffect
{
    public ConvertUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (lacksZone || (targetType != CardEffectTargetType.PreviousTarget && !hasChoice))
            return false;
        possibleTargets = targetType switch
        {
            CardEffectTargetType.Stacks => stacksInZone(sc).FindAll(stack => stack.hasConvertibleUnits(true)),
            CardEffectTargetType.Units => convertible(new(selectedInZone())),
            _ => null,
        };
        return targetType is not (CardEffectTargetType.Stacks or CardEffectTargetType.Units) || possibleTargets is { Count: > 0 };
    }

    static List<QV_Unit> convertible(QV_UnitStack units) => units.convertibleUnits().withStatus(UnitStatusType.On_Map).toUnit();

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets("CardsGUI_Convert");

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        QV_UnitStack before = new(),
            after = new(),
            turncoats = new(),
            stranded = new();
        List<QV_Region> regions = [];
        foreach (var unit in convertible(new(getModelsToModify())))
        {
            // If two units have the same successor, only the first of them is replaced.
            if (unit.convertInto is not { } successor || successor.hasStatus(UnitStatusType.On_Map))
                continue;
            if (sc.regions.regionWith(unit, true, true) is { } region)
                regions.Add(region);
            before.addUnit(unit);
            after.addUnit(successor);
            stranded.addUnit(exchange(unit, successor, sc));
            if (sc.nationSides.sideFor(unit.nation) is { } old && sc.nationSides.sideFor(successor.nation) is { } now && old != now)
                turncoats.addUnit(successor);
        }

        // The new units become the targets, because the next effect of the card may take them over.
        targets = after.toUnit();
        List<CardEffectGUIFeedback> shown =
        [
            new(CardEffectGUIFeedbackType.ConvertedUnits, new List<QV_UnitStack> { before, after }, this),
            new(CardEffectGUIFeedbackType.UpdateRegionStacks, regions, this),
        ];
        if (!stranded.isEmpty)
            shown.AddRange(killUnits(sc, stranded)!);
        turncoats = turncoats.withStatus(UnitStatusType.On_Map);
        if (turncoats.isEmpty)
            return shown;

        var orders = new TeleportOrders(sc, card);
        orders.toCapital(turncoats);
        return [.. shown, .. teleports(orders.made), .. killUnits(sc, orders.rejected)];
    }

    /// <summary>Replaces the unit by its successor, and moves the units that were aboard the old unit into the new one. Returns the units
    /// for which there is no room.</summary>
    static QV_UnitStack exchange(QV_Unit unit, QV_Unit successor, ScenarioController sc)
    {
        var load = new QV_UnitStack(unit.transportedUnits);
        unit.unloadTransportedUnits();
        var homeless = stepInto(unit, successor, sc);
        unit.poolStatus = unit.canBeBought ? UnitStatusType.In_Force_Pool : UnitStatusType.Not_Available;
        unit.reset(); // the unit needs its full strength, because a buyer pays the full price

        // If the successor has no room for a unit that was aboard, this unit is unloaded at the position of the successor, as after the
        // loss of a ship.
        foreach (var passenger in load)
            if (!successor.addTransportedUnit(passenger))
                homeless.addUnit(setDown(passenger, successor, sc));
        return homeless;
    }

    static QV_UnitStack stepInto(QV_Unit unit, QV_Unit successor, ScenarioController sc)
    {
        var carrier = unit.insideTransport ? unit.lastTransporter : null;
        var structure = unit.insideStructure ? unit.lastStructure : null;
        var region = sc.regions.regionWith(unit, true, true);
        var slot = region?.unitsAnchors().Find(one => one.contains(unit, false));
        unit.removeFromHost();
        sc.regions.removeStack(new QV_UnitStack(unit));

        sc.phases.the<ZUN_PhasePurchase>().withdraw(sc, new(successor));
        successor.poolStatus = UnitStatusType.On_Map;
        if (carrier?.addTransportedUnit(successor) == true || structure?.addUnit(successor) == true)
            return new();
        if (slot == null)
            return standIn(region, successor);
        slot.addStack(new QV_UnitStack(successor));
        return new();
    }

    static QV_UnitStack setDown(QV_Unit passenger, QV_Unit successor, ScenarioController sc) =>
        successor.insideStructure && successor.lastStructure?.addUnit(passenger) == true
            ? new()
            : standIn(sc.regions.regionWith(successor, true, true), passenger);

    static QV_UnitStack standIn(QV_Region? region, QV_Unit unit)
    {
        var alone = new QV_UnitStack(unit);
        if (region == null || region.rejected(alone) is { isEmpty: false })
            return alone;
        region.placeStack(alone);
        return new();
    }
}
