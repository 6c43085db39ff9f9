using static Orvane.Rules.BattlePhaseType;

namespace Orvane.Rules;

/// <summary>Fights a battle step by step, whoever plays the sides. The battle phase starts it and applies the record that it returns: the
/// owner of the region, points and gold do not change here.</summary>
public sealed partial class BattleFight(ScenarioController sc, BattleController battle)
{
    static readonly BattleRole[] bothRoles = [BattleRole.Attacker, BattleRole.Defender];

    readonly Table table = sc.table;
    readonly CardPlay cards = new(sc);

    /// <summary>Fights the battle to its end. Cards that end with the battle leave play.</summary>
    public async Task<StatisticBattle> fight()
    {
        battle.updateFirstRoundModificators();
        await table.show(new BattleBegan(battle));
        do battle.updateBattlePhase();
        while (await perform(battle.currentBattlePhase));
        return await end();
    }

    /// <summary>Performs a step of the battle. False after the last one.</summary>
    async Task<bool> perform(BattlePhaseType step)
    {
        switch (step)
        {
            case PlayCards:
                await playCards();
                return true;
            case ManeuverTest:
                await testManeuver();
                return true;
            case AsyncRound:
                await fightHalfRound();
                return true;
            case CancelDamages:
                await cancelDamages();
                return true;
            case Panic:
                await dealPanics();
                return true;
            case Death:
                await dealLosses();
                return true;
            case Rout:
                await rout();
                return true;
            case PlayPursuitCards:
                await playPursuitCards();
                return true;
            case Pursuit:
                await pursue();
                return true;
            case Elimination:
                await eliminate();
                return true;
            case LeaderLoss:
                await testLeaders();
                return false;
            case RetreatWithoutBattle:
                await begin(step, battle.retreatingRole);
                return false;
            case NoValidTarget:
                await begin(step);
                return false;
            default:
                await fightRound();
                return true;
        }
    }

    Task begin(BattlePhaseType step, BattleRole role = BattleRole.None) => table.show(new BattleStepBegan(battle, step, role));

    void tellDamage(BattleRole role) =>
        table.tell(
            new DamageChanged(battle, role, battle.playerPanicToDistributeCount(role), battle.playerStepsLostToDistributeCount(role))
        );

    /// <summary>Lets the human player whose turn it is roll the first die of a step, for both sides. The other dice follow
    /// automatically.</summary>
    Task offerDie() => person is { } player ? table.answer(new DieToThrow(), player) : Task.CompletedTask;

    /// <summary>The player whose turn it is, if this is a human player at this device. Otherwise null.</summary>
    QV_Player? person => sc.isLocalHuman(sc.players.current) ? sc.players.current : null;

    async Task<StatisticBattle> end()
    {
        // Make the record before cards end, since they still count for the result.
        var result = battle.saveStat();
        battle.decideBreakthrough();
        bool fought = battle.currentBattlePhase == LeaderLoss;
        await table.show(
            new BattleEnded(
                battle,
                result,
                fought ? points(result, result.winnerSide) + result.battleVP : 0,
                fought ? points(result, result.loserSide) - result.battleVP : 0
            )
        );
        await cards.onBattleOver(battle);
        return result;
    }

    /// <summary>The points that the region, the structure and dead units are about to bring the side.</summary>
    int points(StatisticBattle result, QV_NationSide? side)
    {
        if (side == null)
            return 0;
        int points = battle.gainsByFallen(side).resources.victoryPoints;
        if (result.winner == BattleRole.Attacker && battle is { domain: DomainType.Land, attackersCanHold: true, region: { } region })
            foreach (var change in region.simulateChangeNationality(sc.nationSides, result.winnerSide, includeStructure: true))
                if (change.side == side)
                    points += change.vpChange;
        return points;
    }
}
