namespace Orvane.Rules;

/// <summary>Merging slots, and units that stand before their structure to fight while they still belong inside.</summary>
public partial class QV_Region
{
    /// <summary>Merges a side's slots of one domain into the first of them; units inside hosts stay where they are.</summary>
    public void fusionAnchorUnitStacks(QV_NationSide? side, DomainType moveDomain)
    {
        var slots = anchors.anchorUnitsAllied(side).FindAll(slot => !slot.isHosted && slot.hasMoveDomain(moveDomain));
        if (slots.Count < 2)
            return;

        var into = slots[0];
        foreach (var slot in slots.Skip(1))
        {
            into.fusion(slot);
            slot.resetUnits();
        }
        into.fusionUnitStacks();
        MapEvents.tell(new StacksMerged(this, into));
    }

    /// <summary>The same for every side that stands here.</summary>
    public void fusionAnchorUnitStacks(DomainType moveDomain)
    {
        foreach (var side in anchorsSide())
            fusionAnchorUnitStacks(side, moveDomain);
    }

    public List<QV_NationSide> anchorsSide() =>
        [.. unitsAnchors().Select(slot => GM.nationSides.sideFor(slot.nation)).OfType<QV_NationSide>().Distinct()];

    /// <summary>Who comes out of an open town when there is a fight before it: all who fight on land, and the best of their leaders, even
    /// when he waits aboard a ship. Nobody leaves a fort.</summary>
    public QV_UnitStack whoComesOut()
    {
        if (structure is not { isFortification: false, unitCount: > 0 } town)
            return new();
        var inside = town.toStack;
        var fighters = inside.withMoveDomain([DomainType.Land, DomainType.Air]).withCombatDomain(DomainType.Land, true).withoutMoveLocked();
        if (!fighters.isEmpty)
            fighters.addUnit(inside.leader(domain: DomainType.Land));
        return fighters;
    }

    /// <summary>The same, as far as they are the side's enemies.</summary>
    public QV_UnitStack whoComesOutAgainst(QV_NationSide? side) => side?.contains(structure?.nation) == true ? new() : whoComesOut();

    /// <summary>The enemies whom an attack from that side meets in the open.</summary>
    public QV_UnitStack defendersAgainst(QV_NationSide? side) => unitsEnemy(side, false).addUnit(whoComesOutAgainst(side));

    /// <summary>There is a fight here. Who was to sail from the port is needed ashore.</summary>
    public void callOutGarrison()
    {
        var garrison = whoComesOut();
        var aboard = new QV_UnitStack(garrison.Where(static unit => unit.insideTransport));
        if (!aboard.isEmpty)
            GM.sc.place(aboard, structure!);
        outOfStructure(garrison);
    }

    public void openBattle()
    {
        callOutGarrison();
        setInBattle(true);
    }

    /// <summary>Whoever came out for it goes in again.</summary>
    public void callOffBattle()
    {
        setInBattle(false);
        hideAnchorOutOfStructure();
    }

    RegionAnchorUnit? slotBeforeStructure => unitsAnchors().Find(slot => slot.insideStructure);

    /// <summary>Shows units of the structure before it, in a slot that holds them besides the structure. Null without units.</summary>
    public RegionAnchorUnit? outOfStructure(QV_UnitStack? stack)
    {
        if (stack is null or { isEmpty: true } || structuresAnchor?.contains(stack) != true)
            return null;
        if (unitAnchor(stack) is { } shown)
            return shown;

        var before = standBeforeStructure(stack);
        MapEvents.tell(new GarrisonCameOut(this, before));
        return before;
    }

    RegionAnchorUnit standBeforeStructure(QV_UnitStack stack)
    {
        var before = slotBeforeStructure;
        if (before == null)
        {
            before = (RegionAnchorUnit)anchors.addAnchor(RegionAnchorType.UnitsStack);
            before.regionPosition = structuresAnchor!.regionPosition;
            before.mapPosition = structuresAnchor.mapPosition;
        }
        before.addStack(new QV_UnitStack(stack.toUnit().FindAll(unit => !before.contains(unit, false))));
        return before;
    }

    public RegionAnchorUnit? outOfStructure(QV_Unit unit) => outOfStructure(new QV_UnitStack(unit));

    /// <summary>They go back behind the walls.</summary>
    public void hideAnchorOutOfStructure()
    {
        if (slotBeforeStructure is not { } before)
            return;
        before.resetUnits();
        anchors.removeAnchor(before);
        MapEvents.tell(new GarrisonWentIn(this));
    }
}
