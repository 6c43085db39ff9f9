using static Orvane.Rules.MovementManager.EndMovementStateType;

namespace Orvane.Rules;

// Anti-aircraft guns and fighters along a flight. They fight at once, without a battle phase.
public partial class MovementManager
{
    /// <summary>Lets enemies in the region fight the moving aircraft. False when the move is over, because all aircraft were lost or turned
    /// back.</summary>
    bool flyThrough(QV_Region region, bool isLast)
    {
        if (forceMove || sc.settings.debugModeNoAirBattle || sc.phases.currentPhaseType == GamePhaseType.AerialDefenseMovement)
            return true;
        if (!region.hasEnemyUnit(side, true))
            return true;

        var enemies = region.unitsEnemy(side, true);
        var guns = antiAircraftUnits(enemies);
        var aircraft = fightersOf(enemies);
        bool tried = triesToIntercept(aircraft);
        bool intercepted = tried && isIntercepted(aircraft, region, isLast);
        if (guns.isEmpty && !tried)
            return true;

        if (!guns.isEmpty && !aaInterception(guns, region))
            return false;
        if (intercepted && !dogfight(aircraft, region))
            return false;
        if (isLast && checkAirAttackOnLandOrSea(region, side, movingStack))
            ending = Battle;
        return true;
    }

    static QV_UnitStack fightersOf(QV_UnitStack enemies) => canFly(enemies).addUnit(canFly(enemies.transportedUnits()).airInterceptor());

    static QV_UnitStack canFly(QV_UnitStack units) => units.withMainMoveDomain(DomainType.Air).withCombatDomain(DomainType.Air, true);

    bool triesToIntercept(QV_UnitStack aircraft) =>
        !aircraft.isEmpty
        && (aircraft.hasAirInterceptor(false, false) || movingStack.hasAirInterceptor(false, false) && !aircraft.insideHost);

    bool isIntercepted(QV_UnitStack aircraft, QV_Region region, bool isLast)
    {
        if (sc.settings is { debugMode: true, airInterceptionNeverSuccess: true })
            return false;
        bool success = aircraft.hasAirInterceptor(false, false)
            ? BattleController.airInterceptionTest(
                aircraft,
                movingStack,
                sc.nationSides.sideFor(aircraft),
                region,
                isLast,
                aircraft.insideHost
            )
            : BattleController.airInterceptionTest(movingStack, aircraft, side, region, isLast, false);
        return success || sc.settings is { debugMode: true, airInterceptionAlwaysSuccess: true };
    }

    bool aaInterception(QV_UnitStack guns, QV_Region region)
    {
        var flight = new QV_UnitStack(movingStack);
        var battle = meet(guns, region);
        battle.setAttackingUnits(guns.withCategory(UnitCategoryType.Combat));
        battle.antiAircraftBattleModifier();
        battle.defender.onlyPanics = true;
        var record = file(battle.quickBattle());

        var turning = whoTurnsBack(allOfThem: false);
        sc.table.tell(new StackIntercepted(flight, guns, region, record, true, record.interceptionWords()));
        sendHome(turning);
        return !movingStack.isEmpty;
    }

    bool dogfight(QV_UnitStack aircraft, QV_Region region)
    {
        var flight = new QV_UnitStack(movingStack);
        var battle = meet(aircraft, region);
        battle.setAttackingUnits(canFight(movingStack).addUnit(canFight(aircraft)));
        battle.dogfightBattleModifier();
        var record = file(battle.quickBattle());

        bool won = record.winnerSide == side,
            lost = !won && record.winnerSide != null && !record.nothingHappened;
        if (lost)
            movingStack.emptyMove();
        var turning = whoTurnsBack(allOfThem: lost);
        sc.table.tell(new StackIntercepted(flight, aircraft, region, record, false, record.interceptionWords()));
        sendHomeEnemies(region, allOfThem: won);
        sendHome(turning);
        return !movingStack.isEmpty;

        static QV_UnitStack canFight(QV_UnitStack units) => units.withCombatDomain(DomainType.Air, true);
    }

    /// <summary>Puts the moving aircraft into the region where they fight, because aircraft that turn back start their return from
    /// there.</summary>
    BattleController meet(QV_UnitStack enemies, QV_Region region)
    {
        tellLeg();
        stand(region);
        return new BattleController(sc, movingStack, enemies, region, DomainType.Air, isBombing: false);
    }

    StatisticBattle file(StatisticBattle record)
    {
        var player = sc.players.current;
        sc.statistics.addStatisticBattle(sc.currentTurn, player, record);
        ACHM.add(AchievementStatType.StatBattleDone, 1);
        if (player is { isComputer: false })
            ACHM.add(AchievementStatType.StatKilledUnit, record.killedBySide(player.nationSide));
        return record;
    }

    /// <summary>Removes the aircraft that turn back from the moving stack, and returns them: those in panic, or all aircraft if no combat
    /// unit would be left.</summary>
    QV_UnitStack whoTurnsBack(bool allOfThem)
    {
        movingStack = movingStack.withoutDead();
        var turning = movingStack.panicked();
        turning.emptyMove();
        if (allOfThem || !turning.isEmpty && turning.count == movingStack.countFor(UnitCategoryType.Combat))
            turning = new(movingStack);
        movingStack.removeUnit(turning);
        return turning;
    }

    void sendHome(QV_UnitStack aircraft)
    {
        foreach (var (home, units) in new MovementManager(sc).moveToOrigin(aircraft))
            sc.table.tell(new AircraftTurnedBack(units, home));
        sc.removeDeadUnits();
    }

    /// <summary>Sends home the enemy aircraft that have lost a fight or are in panic. Those inside a base or on a carrier are at home
    /// already, so they stay.</summary>
    void sendHomeEnemies(QV_Region region, bool allOfThem)
    {
        foreach (var slot in region.anchorUnitsEnemy(side).FindAll(slot => !slot.isHosted))
        {
            var aircraft = slot.toStack.withMainMoveDomain(DomainType.Air);
            sendHome(allOfThem ? aircraft.withoutDead() : aircraft.withoutDead().panicked());
        }
    }
}
