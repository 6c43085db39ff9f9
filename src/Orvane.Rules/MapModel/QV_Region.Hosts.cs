namespace Orvane.Rules;

/// <summary>Merges the slots of a side, and lets the garrison of a town come out for a battle. During the battle these units are shown in
/// front of the town, but they still belong to it.</summary>
public partial class QV_Region
{
    /// <summary>Merges a side's slots of one domain into the first of them. Units inside structures or transporters stay where they
    /// are.</summary>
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

    /// <summary>Merges the slots of this domain for every side in the region.</summary>
    public void fusionAnchorUnitStacks(DomainType moveDomain)
    {
        foreach (var side in anchorsSide())
            fusionAnchorUnitStacks(side, moveDomain);
    }

    public List<QV_NationSide> anchorsSide() =>
        [.. unitsAnchors().Select(slot => GM.nationSides.sideFor(slot.nation)).OfType<QV_NationSide>().Distinct()];

    /// <summary>The units that come out of a town without walls when there is a battle in its region: all that can fight on land, and their
    /// best leader, even if it is aboard a ship in the port. Nobody leaves a fortress.</summary>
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

    /// <summary>The units that come out of the town to fight beside this side. Empty when the town belongs to another side.</summary>
    public QV_UnitStack whoComesOutFor(QV_NationSide? side) => side?.contains(structure?.nation) == true ? whoComesOut() : new();

    /// <summary>The units that come out of the town to fight this side. Empty when the town belongs to the side.</summary>
    public QV_UnitStack whoComesOutAgainst(QV_NationSide? side) => side?.contains(structure?.nation) == true ? new() : whoComesOut();

    /// <summary>All enemies that this side meets when it attacks the region: those in the open, and those that come out of the
    /// town.</summary>
    public QV_UnitStack defendersAgainst(QV_NationSide? side) => unitsEnemy(side, false).addUnit(whoComesOutAgainst(side));

    /// <summary>Brings the garrison out of the town for a battle. Those of its units that are aboard
    /// ships in the port go ashore first.</summary>
    public void callOutGarrison()
    {
        var garrison = whoComesOut();
        var aboard = new QV_UnitStack(garrison.Where(static unit => unit.insideTransport));
        if (!aboard.isEmpty)
            GM.sc.place(aboard, structure!);
        outOfStructure(garrison);
    }

    /// <summary>Lets units that have just entered the town take part in a battle outside. Without a battle, they stay in the town.</summary>
    public void callOutNewcomers()
    {
        if (isInBattle)
            callOutGarrison();
    }

    public void openBattle()
    {
        callOutGarrison();
        setInBattle(true);
    }

    /// <summary>Removes the mark of the battle, and sends the garrison back into its structure.</summary>
    public void callOffBattle()
    {
        setInBattle(false);
        hideAnchorOutOfStructure();
    }

    RegionAnchorUnit? slotBeforeStructure => unitsAnchors().Find(slot => slot.insideStructure);

    /// <summary>Shows units of the structure in front of it, in a slot of their own. They stay in the structure as well. Null when the
    /// structure does not contain them.</summary>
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

    /// <summary>Removes the slot in front of the structure. Its units are then only inside.</summary>
    public void hideAnchorOutOfStructure()
    {
        if (slotBeforeStructure is not { } before)
            return;
        before.resetUnits();
        anchors.removeAnchor(before);
        MapEvents.tell(new GarrisonWentIn(this));
    }
}
