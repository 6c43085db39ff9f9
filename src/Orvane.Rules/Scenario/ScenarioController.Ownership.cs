namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>Gives a land region to a side, and credits the gold, victory points and tension that sides gain or lose by this. False when
    /// none of these has changed.</summary>
    public bool changeNationality(QV_Region? region, QV_NationSide? side)
    {
        if (region == null || side == null || region.domain == DomainType.Sea)
            return false;

        var changes = region.changeNationality(this, side, 0, includeStructure: false);
        if (region.structure is { } structure)
        {
            ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, this));
            if (!structure.isFortification && !ZUN_PhaseSiege.hasSiege(region, withModificators: false))
            {
                var before = nationSides.sideFor(structure.nation);
                changes.AddRange(structure.changeNationality(this, side.mainNation, before, side, killUnits: true));
            }
            // Which fleets blockade the port depends on its new owner.
            ZUN_PhaseSiege.setBlockade(region, ZUN_PhaseSiege.verifyBlockade(region));
        }
        return changes.Count > 0 && pay(changes, region);
    }

    /// <summary>Credits the gold, victory points and tension of the changes. False when nothing has changed.</summary>
    public bool pay(List<SideResourcesTension> changes, QV_Region place)
    {
        notePoints(changes, place);
        bool hasPaid = players.updateTreasury(changes);
        hasPaid |= players.updateVPs(changes);

        int tension = SideResourcesTension.sumTIChanges(changes);
        if (tension == 0)
            return hasPaid;
        if (current != null)
            current.tensionIndex += tension;
        return true;
    }

    /// <summary>Records the victory points that the sides gain or lose because of this place, so that the summary can name it. Returns the
    /// changes, which are not paid yet.</summary>
    public List<SideResourcesTension> notePoints(List<SideResourcesTension> changes, QV_Region place)
    {
        foreach (var change in changes)
            if (change is { side: { } side, vpChange: not 0 })
                statistics.addPointChange(
                    currentTurn,
                    players.current,
                    new(
                        change.type == SideResourcesTensionType.Structure && place.structure is { } town ? town.id : place.id,
                        side.id,
                        change.vpChange
                    )
                );
        return changes;
    }

    /// <summary>Updates whether there is a battle in the region. If there is none, an army may take a land region that its owner does not
    /// defend. Returns what sides gain or lose by this, but does not credit it yet.</summary>
    public List<SideResourcesTension> updateBattleStatus(QV_Region? region)
    {
        if (region == null)
            return [];
        List<QV_UnitStack> stacks = [.. region.unitsAnchors().Where(slot => slot.unitCount > 0).Select(slot => slot.toStack)];
        bool inBattle = areInBattle(stacks, region.isInBattle);

        var changes = inBattle ? [] : takenBy(region, stacks);
        // If there already was a battle, it is not opened again: that would count as another army that joins the battle, and would use up a
        // card that allows this.
        if (region.isInBattle == inBattle)
            return changes;
        if (inBattle)
        {
            region.openBattle();
            return changes;
        }
        region.callOffBattle();
        // The siege was only suspended by the battle, so it may continue.
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, this));
        return changes;
    }

    /// <summary>Updates battle, siege and blockade after units have appeared or disappeared without a move. They may have
    /// started one of these, or ended it.</summary>
    public void lookAgainAt(QV_Region? place)
    {
        if (place == null)
            return;
        if (place.isInBattle || place.anchorsSide().Count > 1)
            pay(updateBattleStatus(place), place);
        ZUN_PhaseSiege.updateBlockades(place, this);
        if (ZUN_PhaseSiege.hasSiege(place, false) && !ZUN_PhaseSiege.isInSiege(place, this))
            ZUN_PhaseSiege.setSiege(place, false);
    }

    /// <summary>Whether enemy armies, or enemy fleets at sea, face each other in the region.</summary>
    public bool enemiesMeetIn(QV_Region region) =>
        areInBattle([.. region.unitsAnchors().Select(slot => slot.toStack).Where(stack => stack.mainMoveDomain == region.domain)]);

    /// <summary>At the end of a player's turn, opens battles between other sides that are in the same region but do not fight yet. They
    /// fight these battles in their own turns.</summary>
    public void openBattlesOfOthers()
    {
        foreach (var region in regions.regions)
            if (!region.isInBattle && enemiesMeetIn(region))
                lookAgainAt(region);
    }

    /// <summary>Whether any two of the stacks can fight each other.</summary>
    /// <param name="hasBegun">Whether their battle has begun already. A leader may be needed to start a battle, but not to continue
    /// it.</param>
    public bool areInBattle(List<QV_UnitStack> stacks, bool hasBegun = false) =>
        stacks.Index().Any(first => stacks.Skip(first.Index + 1).Any(later => areInBattle(first.Item, later, hasBegun)));

    bool areInBattle(QV_UnitStack a, QV_UnitStack b, bool hasBegun) =>
        !a.isHidden()
        && !b.isHidden()
        && b.nation != null
        && !(nationSides.sideFor(a)?.contains(b.nation) ?? false)
        && a.canFightWith(b, hasBegun);

    List<SideResourcesTension> takenBy(QV_Region region, List<QV_UnitStack> stacks)
    {
        if (region.domain != DomainType.Land)
            return [];
        var owner = nationSides.sideFor(region);
        if (owner != null && landArmy(region.unitsAllied(owner, false)).count > 0)
            return [];

        var conqueror = stacks
            .Where(stack => !stack.isHidden() && landArmy(stack).count > 0)
            .Select(nationSides.sideFor)
            .FirstOrDefault(side => side != null && side != owner && region.whoComesOutAgainst(side).isEmpty);
        int year = current?.currentDate.date.Year ?? 0;
        return conqueror == null ? [] : region.changeNationality(this, conqueror, year, includeStructure: false);
    }

    static QV_UnitStack landArmy(QV_UnitStack stack) => stack.withoutHidden().withMoveDomain(DomainType.Land);
}
