namespace Orvane.Rules;

/// <summary>The field after a battle: who holds the region, and where the others go. Done whole at once, and told.</summary>
sealed partial class BattleAftermath
{
    readonly ScenarioController sc;
    readonly BattleController battle;
    readonly QV_Region region;
    readonly StatisticBattle result;
    readonly WaysOut waysOut;

    /// <summary>Also a victor has to leave when nobody is left of him who could hold the ground.</summary>
    public bool attackerLeaves { get; }

    public BattleAftermath(ScenarioController sc, BattleController battle, QV_Region region, StatisticBattle result)
    {
        (this.sc, this.battle, this.region, this.result) = (sc, battle, region, result);
        waysOut = new(sc, region);
        attackerLeaves = result.winner != BattleRole.Attacker || battle is { domain: DomainType.Land, attackersCanHold: false };
    }

    public void apply(Spoils spoils)
    {
        region.setInBattle(false);
        bool isConquered = region.domain == DomainType.Land && !attackerLeaves;
        if (isConquered)
            conquer(spoils);

        clearField();
        retreat();
        clearField();
        region.hideAnchorOutOfStructure();
        region.anchors.removeEmptied(); // as in a loaded game: of a garrison that fell outside nothing remains there
        if (othersFaceEachOther())
            region.openBattle();

        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
        // A fleet that has sunk closes no port any more, and one that is left alone may now do so.
        ZUN_PhaseSiege.updateBlockades(region, sc);
    }

    /// <summary>A third side may have been here before the attacker came. With him gone it is
    /// for the others to fight it out, each in its own turn: a battle that stays open for whose
    /// turn it is would never end. As long as he is here, it waits for the end of his.</summary>
    bool othersFaceEachOther() => !region.hasAlliedUnit(sc.players.current?.nationSide, false, false) && sc.enemiesMeetIn(region);

    void conquer(Spoils spoils)
    {
        var side = result.winnerSide;
        var changes = region.changeNationality(sc, side, sc.current?.currentDate.date.Year ?? 0, includeStructure: false);
        // A town may have been the enemy's in a region that was not.
        if (region.structure is { isFortification: false } town)
            changes.AddRange(town.changeNationality(sc, side?.mainNation, sc.nationSides.sideFor(town.nation), side, killUnits: true));
        result.setSRT(spoils.add(changes));
    }

    /// <summary>The dead are carried away, and the living take heart.</summary>
    void clearField()
    {
        region.removeDeadUnits();
        foreach (var slot in region.unitsAnchors())
            slot.resetPanics();
        battle.attacker.units.resetPanics();
        battle.defender.units.resetPanics();
    }
}
