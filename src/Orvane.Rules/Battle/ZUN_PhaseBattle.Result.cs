namespace Orvane.Rules;

public partial class ZUN_PhaseBattle
{
    static void applyResult(ScenarioController sc, BattleController battle, QV_Region region, StatisticBattle result)
    {
        var spoils = new Spoils(sc);
        spoils.add(result.winnerSide, 0, result.battleVP);
        spoils.add(result.loserSide, 0, -result.battleVP);
        countFallen(battle, result, spoils);
        foreach (var role in new[] { BattleRole.Defender, BattleRole.Attacker })
        foreach (var leader in battle[role].fallenLeaders)
            replaceLeader(sc, region, leader);

        sc.statistics.addStatisticBattle(sc.currentTurn, sc.players.current, result);
        var aftermath = new BattleAftermath(sc, battle, region, result);
        aftermath.apply(spoils);
        spoils.pay();
        if (sc.players.current is { isHuman: true } player)
            countForAchievements(player, result);

        sc.phases.overrideNextPhase =
            battle.breaksThrough && !aftermath.attackerLeaves
                ? GamePhaseType.Breakthrough
                : ZUN_BattleListPhase.afterBattle(sc, battle.domain);
        foreach (var units in new[] { battle.attacker.units, battle.defender.units })
            forgetBattle(units);
        sc.removeDeadUnits();
    }

    /// <summary>Records what each side gains by the enemy's dead units and loses by its own.</summary>
    static void countFallen(BattleController battle, StatisticBattle result, Spoils spoils)
    {
        foreach (var side in battle.sides)
        {
            var gains = battle.gainsByFallen(side);
            result.setKilledUnitGains(gains);
            spoils.add(gains);
        }
    }

    // A garrison that came out to fight is shown in a slot, but still belongs to its structure. A new
    // leader must join it there and not in the slot.
    static void replaceLeader(ScenarioController sc, QV_Region region, QV_Unit? leader)
    {
        bool isOfGarrison = region.anchors.anchorUnit(leader, true)?.toStack.Any(unit => unit.insideStructure) == true;
        sc.units.manageDeadLeader(sc, leader, isOfGarrison ? null : region, isOfGarrison ? region.structure : null);
    }

    static void countForAchievements(QV_Player player, StatisticBattle result)
    {
        ACHM.add(AchievementStatType.StatBattleDone, 1);
        if (result.winnerSide == player.nationSide)
        {
            if (result.domain == DomainType.Sea)
                ACHM.add(AchievementStatType.StatBattleSeaWon, 1);
            else if (result.domain == DomainType.Land)
                ACHM.add(AchievementStatType.StatBattleLandWon, 1);
            if (result.winnerHasNoDeathAndPanics)
                ACHM.set(AchievementType.ACH_FLAWLESS_VICTORY);
            ACHM.add(AchievementStatType.StatVP, result.battleVP);
        }
        ACHM.add(AchievementStatType.StatKilledUnit, result.killedBySide(player.nationSide));
    }

    /// <summary>Removes the modifiers that were meant for this battle only. Permanent modifiers from cards stay, except those for a first
    /// round.</summary>
    static void forgetBattle(QV_UnitStack units)
    {
        foreach (var unit in units)
        {
            // A unit that came too late for the first round of this battle may fight in the first round of the next one, unless a card
            // forbids it.
            BattleController.admitLatecomer(unit);
            unit.modificatorList.list.RemoveAll(static mod =>
                mod.phase == GamePhaseType.Breakthrough
                || mod.phase == GamePhaseType.Battle
                    && (mod.duration != ModificatorDurationType.Permanent || BattleController.firstRoundEffects.Contains(mod.effect))
            );
        }
        units.resetShoots();
    }
}
