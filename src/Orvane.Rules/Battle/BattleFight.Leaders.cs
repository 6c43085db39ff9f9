namespace Orvane.Rules;

public sealed partial class BattleFight
{
    /// <summary>Lets two fleets compete for the better position. The winner fires first, and also chooses the range if it is the winner's
    /// turn.</summary>
    async Task testManeuver()
    {
        int attackerDie = battle.attacker.maneuver = battle.throwDie(),
            defenderDie = battle.defender.maneuver = battle.throwDie();
        battle.computeManeuverTest();
        var winner = battle.maneuverTestWinner();
        await begin(BattlePhaseType.ManeuverTest);
        await table.show(new ManeuverTested(battle, attackerDie, defenderDie, battle.attacker.maneuver, battle.defender.maneuver, winner));

        var chooser = battle[winner].nationSide;
        if (chooser == null)
            return;
        bool longRange = false;
        if (Array.TrueForAll(bothRoles, hasShips))
        {
            if (chooser != sc.players.current?.nationSide)
                return;
            longRange = await choosesLongRange(winner, chooser);
        }
        if (longRange)
            battle.applyNavalLongRangeModifier();
        await table.show(new RangeChosen(battle, winner, longRange));
    }

    bool hasShips(BattleRole role) => battle[role].units.Any(unit => unit is { isCombat: true, mainMoveDomain: DomainType.Sea });

    async Task<bool> choosesLongRange(BattleRole role, QV_NationSide side)
    {
        if (person is not { } player)
            return side.mainNation is { navalManeuverModifier: > 0 };
        var question = new RangeToFight(battle, role);
        await table.answer(question, player);
        return question.longRange == true;
    }

    /// <summary>Tests whether leaders are hit, except generic ones and those that a card protects.</summary>
    async Task testLeaders()
    {
        await begin(BattlePhaseType.LeaderLoss);
        if (sc.current is { sRule_noLeaderLossPhase: true })
            return;
        foreach (var role in bothRoles)
        {
            if (battle[role].leader is not { isGenericLeader: false } leader || battle.skipLeaderLoss(role))
                continue;
            int die = battle.throwDie();
            var fate = battle.leaderLossDraw(die, role) ? battle.strikeLeader(leader, role) : LeaderFate.Safe;
            if (fate == LeaderFate.Killed && person is { } player && !player.owns(leader))
                ACHM.add(statisticFor(leader), 1);
            await table.show(new LeaderTested(battle, role, leader, die, fate == LeaderFate.Safe ? null : battle.diceResult, fate));
        }
    }

    static AchievementStatType statisticFor(QV_Unit leader) =>
        leader.leaderRank switch
        {
            LeaderRankType.Star_1 => AchievementStatType.StatLeader1SDead,
            LeaderRankType.Star_2 => AchievementStatType.StatLeader2SDead,
            LeaderRankType.Star_3 or LeaderRankType.Monarch => AchievementStatType.StatLeader3SDead,
            _ => AchievementStatType.None,
        };
}
