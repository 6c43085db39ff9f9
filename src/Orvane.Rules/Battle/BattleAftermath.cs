namespace Orvane.Rules;

/// <summary>What follows a battle: who owns the region, and where the beaten units go. Everything
/// is changed first, then reported.</summary>
sealed partial class BattleAftermath
{
    readonly ScenarioController sc;
    readonly BattleController battle;
    readonly QV_Region region;
    readonly StatisticBattle result;
    readonly WaysOut waysOut;

    /// <summary>Whether the attacker has to leave. This includes a winner without any unit left that can hold the region.</summary>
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
        var present = region.units(true);
        List<QV_Unit> survivors = [.. present.Concat(present.transportedUnits()).Where(unit => !unit.isDead)];
        if (isConquered)
            conquer(spoils);
        // Units that died with the town are recorded now, because `clearField` removes them, and they are then no longer marked as dead.
        var lost = survivors.FindAll(unit => unit.isDead);
        clearField();
        retreat();
        result.lostInRetreat = new(lost.Union(survivors.Where(unit => unit.isDead)));
        clearField();
        region.hideAnchorOutOfStructure();
        region.anchors.removeEmptied(); // otherwise a garrison that fell outside leaves a slot that a loaded game lacks
        if (othersFaceEachOther())
            region.openBattle();

        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
        // A sunk fleet no longer blockades a port, and a fleet that has no enemies left may now blockade one.
        ZUN_PhaseSiege.updateBlockades(region, sc);
    }

    /// <summary>Whether two other sides, which were in the region before the attacker came, can now fight each other, each in its own turn.
    /// False while the current player still has units in the region, for example bombers, because this player would have to fight that
    /// battle again and again. In that case, the battle between the other two sides is opened at the end of the turn.</summary>
    bool othersFaceEachOther() => !region.hasAlliedUnit(sc.players.current?.nationSide, false, false) && sc.enemiesMeetIn(region);

    void conquer(Spoils spoils)
    {
        var side = result.winnerSide;
        var changes = region.changeNationality(sc, side, sc.current?.currentDate.date.Year ?? 0, includeStructure: false);
        // The town may have belonged to the enemy even if the region did not, so it is handed over separately.
        if (region.structure is { isFortification: false } town)
            changes.AddRange(town.changeNationality(sc, side?.mainNation, sc.nationSides.sideFor(town.nation), side, killUnits: true));
        result.setSRT(spoils.add(changes));
        // Records the points of a third side that may have owned the land, because the record of the battle has room only for the two sides
        // that fought.
        sc.notePoints(changes.FindAll(change => change.side != result.attacker && change.side != result.defender), region);
    }

    /// <summary>Removes the dead units and ends all panic.</summary>
    void clearField()
    {
        region.removeDeadUnits();
        foreach (var slot in region.unitsAnchors())
            slot.resetPanics();
        battle.attacker.units.resetPanics();
        battle.defender.units.resetPanics();
    }
}
