namespace Orvane.Rules;

public partial class ZUN_PhaseSiege
{
    public int victoryPointsWinner => attackerWon == true ? (structure?.wonVictoryPoints ?? 0) + SharedData.siegeWonVictoryPoints : 0;
    public int victoryPointsLoser => attackerWon == true ? (structure?.losingVictoryPoints ?? 0) + SharedData.siegeLostVictoryPoints : 0;

    public override void endExecute(ScenarioController sc)
    {
        if (attackerWon == null)
            return;
        var record = stats(sc);
        if (attackerWon == true)
            surrender(sc, record);
        sc.statistics.addStatisticSiege(sc.currentTurn, sc.players.current, record);
        sc.phases.overrideNextPhase = ZUN_PhasePreSiege.siegeList(sc).count > 0 ? GamePhaseType.PreSiege : GamePhaseType.SiegeDetails;
    }

    /// <summary>The record of the siege in its current state.</summary>
    public StatisticSiege stats(ScenarioController sc)
    {
        var (attacker, defender) = (sc.players.current?.nationSide, sc.nationSides.sideFor(structure?.nation));
        return new()
        {
            attacker = attacker,
            defender = defender,
            isSuccess = attackerWon == true,
            deathCountDefender = attackerWon == true ? defenders.count : 0,
            defenseValue = surrenderValue,
            diceResult = diceResult ?? 0,
            region = region,
            structure = structure,
            victoryPointWinner = victoryPointsWinner,
            victoryPointLoser = victoryPointsLoser,
            atkKilledUnitsGains = new(attacker, new BasicResources()),
            defKilledUnitsGains = new(defender, new BasicResources()),
            engagedUnits = new QV_UnitStack(attackers).addUnit(defenders),
        };
    }

    /// <summary>Kills the garrison, and gives the structure to the besieger.</summary>
    void surrender(ScenarioController sc, StatisticSiege record)
    {
        var spoils = new Spoils(sc);
        spoils.add(record.attacker, 0, record.victoryPointWinner);
        spoils.add(record.defender, 0, record.victoryPointLoser);

        sc.units.loseWithPlace(sc, defenders, UnitDamageCause.SiegeSurrender, null, structure!);
        foreach (var side in new[] { record.attacker, record.defender })
        {
            if (side == null)
                continue;
            var gains = defenders.getEliminationGains(side);
            record.setKilledUnitGains(gains);
            spoils.add(gains);
        }

        record.setSRT(
            spoils.add(structure!.changeNationality(sc, record.attacker?.mainNation, record.defender, record.attacker, killUnits: false))
        );
        spoils.pay();
        setSiege(region, false);
        setBlockade(region, verifyBlockade(region)); // the new owner has other enemies at sea
        if (sc.players.current is { isHuman: true })
            ACHM.add(AchievementStatType.StatSiegeWon, 1);
        sc.removeDeadUnits();
    }
}
