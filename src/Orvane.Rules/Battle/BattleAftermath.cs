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
        // Units that fell with the town are noted at once, because clearField restores the dead for later use.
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
        // A sunk fleet no longer blockades a port, and a fleet without enemies may now do so.
        ZUN_PhaseSiege.updateBlockades(region, sc);
    }

    /// <summary>Whether two other sides, which were in the region before the attacker came, now fight each other, each in its own turn.
    /// False while the current player still has units here, for example bombers: this player would have to fight that battle again and
    /// again. It is then opened at the end of the turn.</summary>
    bool othersFaceEachOther() => !region.hasAlliedUnit(sc.players.current?.nationSide, false, false) && sc.enemiesMeetIn(region);

    void conquer(Spoils spoils)
    {
        var side = result.winnerSide;
        var changes = region.changeNationality(sc, side, sc.current?.currentDate.date.Year ?? 0, includeStructure: false);
        // The town may have belonged to the enemy even if the region did not.
        if (region.structure is { isFortification: false } town)
            changes.AddRange(town.changeNationality(sc, side?.mainNation, sc.nationSides.sideFor(town.nation), side, killUnits: true));
        result.setSRT(spoils.add(changes));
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
