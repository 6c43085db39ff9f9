using static Orvane.Rules.BattlePhaseType;

namespace Orvane.Rules;

// Interceptions are fought at once while aircraft move: one round, one shot for each unit, and no questions to players.
public partial class BattleController
{
    /// <summary>Fights an interception to its end, and returns its record. Set the firing order and the special modifiers before the
    /// call.</summary>
    public StatisticBattle quickBattle()
    {
        openLogFile(
            $"Quick Battle {region?.name} - {domain} - {attacker.nationSide?.name}"
                + $" VS {defender.nationSide?.name} ({currentBattleType})"
        );
        logFile?.write("\n *** PHASE ROUND BATTLE *** \n");
        fireAtOnce();
        round = maxRound;
        foreach (var role in bothRoles)
            quickBattleApplyPanic(role);
        quickBattleApplyDeath();

        currentBattlePhase = Death;
        do updateBattlePhase();
        while (quickBattleSwitchPhase());

        logFile?.write("\n *** PHASE END BATTLE *** \n");
        return recordAndTidy();
    }

    void fireAtOnce()
    {
        for (; !attackingUnitsEnded; shiftAttackingUnit())
        {
            int die = throwRandomDie();
            var result = attackResultForCurrentUnit(die, 0);
            if (result == AttackResultType.Panic)
                addCurrentAsPanic();
            else if (result == AttackResultType.Hit)
                addCurrentAsStepLost();
            logShot(currentAttackingUnit()!, combatFactorCurrentUnit(currentAttackingPlayer), die, result);
        }
    }

    // The number of units that must panic is not set back to 0 here, because the rout test that follows adds this number to the die.
    void quickBattleApplyPanic(BattleRole role)
    {
        int panics = playerPanicToDistributeCount(role);
        if (panics > 0)
            foreach (var unit in PhaseBattleAI.panicUnits(fit(role), panics, domain, role))
                unit.setOnPanic(true);
    }

    void quickBattleApplyDeath()
    {
        foreach (var struckDomain in domain == DomainType.Air ? [domain] : new[] { DomainType.Air, domain })
        foreach (var role in bothRoles)
            quickBattleApplyDeath(role, struckDomain);
    }

    void quickBattleApplyDeath(BattleRole role, DomainType struckDomain)
    {
        logFile?.write($"\n *** STEP LOSSES {role} {struckDomain} *** \n");
        logFile?.write($"\t{playerStepsLostToDistributeCount(role, struckDomain)} kills to distribute");
        foreach (var unit in computeStepLosses(role, struckDomain)?.Values.Distinct() ?? [])
            logFile?.write($"\t{unit.name} {(unit.isDead ? "Killed" : "Hit")}");
    }

    /// <summary>Performs the current step of the battle. False when the battle is over.</summary>
    bool quickBattleSwitchPhase()
    {
        switch (currentBattlePhase)
        {
            case Rout:
                quickBattleRout();
                return true;
            case PlayPursuitCards:
                return true; // no cards are played in air battles
            case Pursuit:
                quickBattlePursuit();
                return true;
            case Elimination:
                quickBattleElimination();
                return true;
            case LeaderLoss:
                quickBattleLeaderLoss();
                return false;
            default:
                return false;
        }
    }

    void quickBattleRout()
    {
        logFile?.write("\n *** PHASE ROUT *** \n");
        if (lastSideInRout == BattleRole.None && !routTest(throwRandomDie()))
            logFile?.write("\tRout test failed");
        else
        {
            logFile?.write(routTestSucceed ? $"\tRout test succeed : {diceResult}" : "\tAll units in panic");
            loseSupportInRout();
        }
    }

    /// <summary>Kills half of the support units of the side in rout, rounded up, and returns them.</summary>
    internal List<QV_Unit> loseSupportInRout()
    {
        var support = stackInRout().withCategory(UnitCategoryType.Support).withoutDead();
        return lose(support.firstUnits((support.count + 1) / 2));
    }

    internal List<QV_Unit> lose(QV_UnitStack units)
    {
        foreach (var unit in units)
        {
            sc.units.killUnit(unit, UnitDamageCause.Combat, region?.id ?? Guid.Empty);
            noteLoss(unit);
        }
        return units.toUnit();
    }

    void quickBattlePursuit()
    {
        logFile?.write("\n *** PHASE PURSUIT *** \n");
        if (getPursuingUnits() is { } pursuers)
        {
            pursuers.resetShoots();
            addPursuitModifier(otherSide(lastSideInRout), pursuers);
            setAttackingUnits(pursuers);
            fireAtOnce();
            quickBattleApplyDeath();
        }
        currentBattlePhase = Death;
    }

    void quickBattleElimination()
    {
        var role = eliminatedRole;
        logFile?.write($"\n *** PHASE ELIMINATION FOR {role} *** \n");
        if (role != BattleRole.None)
            lose(playerSupportUnit(role, withDead: false));
    }

    /// <summary>The side without living combat units; the attacker when neither side has any.</summary>
    internal BattleRole eliminatedRole => Array.Find(bothRoles, allCombatUnitDead);

    // Rolls one die, which decides for both leaders whether they are hit.
    void quickBattleLeaderLoss()
    {
        logFile?.write("\n *** PHASE LEADER LOSS *** \n");
        int die = throwRandomDie();
        foreach (var role in bothRoles)
        {
            if (this[role].leader is not { isGenericLeader: false } leader)
                continue;
            var fate = leaderLossDraw(die, role) ? strikeLeader(leader, role) : LeaderFate.Safe;
            string result =
                leader.isDead ? "DEAD"
                : fate == LeaderFate.Wounded ? "WOUNDED"
                : "SAFE";
            logFile?.write($"\tLeader Loss {role} {leader.name, -15} - Dice {die} - Result {result}\n");
        }
    }

    // Aircraft may be intercepted again this turn, so the modifiers of this fight are removed.
    StatisticBattle recordAndTidy()
    {
        var record = saveStat();
        foreach (var role in bothRoles)
        foreach (var unit in this[role].units)
            unit.modificatorList.list.RemoveAll(isOfThisFight);
        return record;

        static bool isOfThisFight(Modificator mod) => mod is { phase: GamePhaseType.Battle, duration: ModificatorDurationType.NextPhase };
    }

    /// <summary>Each bomber drops its bombs once. The damage is the number of strength points that the defender loses.</summary>
    public StatisticBattle bombing()
    {
        updateBombingBonus();
        openLogFile(
            $"Bombing {region?.name} - {domain} - {attacker.nationSide?.name} VS "
                + (sc.nationSides.sideFor(region)?.name ?? region?.nation?.name ?? "No Nation")
        );
        logFile?.write("\n *** PHASE ROUND BATTLE *** \n");
        for (; !attackingUnitsEnded; shiftAttackingUnit())
        {
            int die = throwRandomDie();
            var result = attackResultForCurrentUnit(die, 0);
            if (result == AttackResultType.Hit)
                foreach (var target in defender.combatUnits)
                    target.takeHit(1);
            logShot(currentAttackingUnit()!, combatFactorCurrentUnit(currentAttackingPlayer), die, result);
        }
        round = maxRound;
        removeBombingBonus();
        logFile?.write("\n *** PHASE END BATTLE *** \n");
        return recordAndTidy();
    }
}
