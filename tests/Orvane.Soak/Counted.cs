using System.Globalization;
using System.Text.RegularExpressions;
using Orvane.App;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Counts the events of a war independently, and compares the result with the numbers that the game shows in the summary, in the
/// achievements and at the end of the war.</summary>
sealed class Counted(ScenarioController sc)
{
    readonly List<string> faults = [];
    readonly Dictionary<AchievementStatType, int> achieved = [];

    /// <summary>The units that have died since the phase or the battle began, or since the last fight in the air. This list is needed because
    /// aircraft that were shot down are no longer marked as dead when their fight is reported.</summary>
    readonly HashSet<QV_Unit> fallen = [];

    /// <summary>What has happened since the end of each player's last turn. A player is missing until the first turn has ended here,
    /// because the war may have been loaded in the middle of a turn.</summary>
    readonly Dictionary<QV_Player, Since> since = [];

    /// <summary>The current player's money at the end of the last phase. Null if the war has been loaded since then.</summary>
    int? treasuryBefore;

    /// <summary>The state at the end of a player's turn, and what the others have done since.</summary>
    sealed class Since(ScenarioController sc)
    {
        public Dictionary<QV_Player, int> treasuries { get; } = sc.players.ToDictionary(player => player, player => player.treasury);
        public Dictionary<QV_Player, int> lands { get; } = sc.players.ToDictionary(player => player, player => landsOf(player, sc));
        public List<QV_Unit> dead { get; } = [];
        public List<QV_Card> cards { get; } = [];
        public List<StatisticBattle> battles { get; } = [];
        public int sieges { get; set; }
    }

    static int landsOf(QV_Player player, ScenarioController sc) =>
        sc.regions.regions.Count(region => region.nationSide == player.nationSide);

    /// <summary>Returns the faults that were found since the last call.</summary>
    public IEnumerable<string> wrong()
    {
        string[] now = [.. faults];
        faults.Clear();
        return now;
    }

    void compare<T>(string what, T told, T real)
    {
        if (!Equals(told, real))
            faults.Add($"{what}: {told} was counted, {real} is true");
    }

    public void see(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            see(one);
    }

    void see(GameEvent happened)
    {
        var (player, side) = (sc.players.current!, sc.players.current!.nationSide);
        bool isHuman = player.isHuman;
        switch (happened)
        {
            case UnitKilled { cause: not UnitDamageCause.ReplacedByOther } killed:
                fallen.Add(killed.unit);
                note(one => one.dead.Add(killed.unit));
                break;
            case CardPlayed played:
                note(one => one.cards.Add(played.card));
                break;
            case StackIntercepted air:
                note(one => one.battles.Add(air.battle));
                add(AchievementStatType.StatBattleDone, 1);
                if (isHuman)
                    add(AchievementStatType.StatKilledUnit, enemiesAmong(air.stack.Concat(air.enemies), player));
                fallen.Clear();
                break;
            case PhaseBegan or BattleBegan:
                fallen.Clear();
                break;
            case BattleEnded { battle: var battle, result: var result }:
                note(one => one.battles.Add(result));
                if (!isHuman)
                    break;
                add(AchievementStatType.StatBattleDone, 1);
                add(AchievementStatType.StatKilledUnit, enemiesAmong(battle.attacker.units.Concat(battle.defender.units), player));
                if (result.winnerSide != side)
                    break;
                add(AchievementStatType.StatVP, result.battleVP);
                add(battle.domain == DomainType.Sea ? AchievementStatType.StatBattleSeaWon : AchievementStatType.StatBattleLandWon, 1);
                break;
            case SiegeDecided siege:
                if (sc.players.with(siege.siege.structure?.nation) is { } owner && since.TryGetValue(owner, out var ofOwner))
                    ofOwner.sieges++;
                if (isHuman && siege.succeeded)
                    add(AchievementStatType.StatSiegeWon, 1);
                break;
            case LeaderTested { fate: LeaderFate.Killed, leader: var leader } when isHuman && !player.owns(leader):
                add(
                    leader.leaderRank switch
                    {
                        LeaderRankType.Star_1 => AchievementStatType.StatLeader1SDead,
                        LeaderRankType.Star_2 => AchievementStatType.StatLeader2SDead,
                        _ => AchievementStatType.StatLeader3SDead,
                    },
                    1
                );
                break;
            case PhaseReady { phase: ZUN_PhaseSummary summary, player: var reader } when since.Remove(reader, out var news):
                lookAt(summary, reader, news);
                break;
            case PhaseEnded ended:
                // A negative income counts in full even if the treasury holds less, so it cannot be compared when the treasury is empty.
                if (ended.phase is ZUN_PhaseIncome && ended.player.isHuman)
                    achieved[AchievementStatType.StatIncome] =
                        treasuryBefore is { } before && ended.player.treasury > 0
                            ? achieved.GetValueOrDefault(AchievementStatType.StatIncome) + ended.player.treasury - before
                            : sc.achievements.statValue(AchievementStatType.StatIncome);
                foreach (var (type, count) in achieved)
                    compare($"{type}", sc.achievements.statValue(type), count);
                if (ended.phase is ZUN_PhaseEndTurn)
                    since[ended.player] = new(sc);
                break;
            case WarDecided:
                lookAtOutcome();
                break;
        }
        if (happened is PhaseEnded or PhaseBegan { phase: ZUN_PhaseBeginTurn })
            treasuryBefore = player.treasury;
    }

    void note(Action<Since> what)
    {
        foreach (var one in since.Values)
            what(one);
    }

    void add(AchievementStatType type, int count) => achieved[type] = achieved.GetValueOrDefault(type) + count;

    int enemiesAmong(IEnumerable<QV_Unit> fighters, QV_Player player) =>
        fighters.Count(unit => fallen.Contains(unit) && !player.owns(unit));

    void lookAt(ZUN_PhaseSummary summary, QV_Player reader, Since news)
    {
        foreach (var player in sc.players)
        {
            string name = $"{player.name} in the summary of {reader.name}";
            compare($"the dead of {name}", summary.numDeaths(player), news.dead.Count(unit => player.owns(unit)));
            compare(
                $"the cards of {name}",
                named(summary.playedCards[player]),
                named(news.cards.Where(card => card.side == player.nationSide))
            );
            compare($"the money of {name}", summary.resourcesDelta[player].income, player.treasury - news.treasuries[player]);
            compare($"the land of {name}", summary.regionsDelta(player), landsOf(player, sc) - news.lands[player]);
        }
        var fought = news.battles.FindAll(battle => battle.attacker == reader.nationSide || battle.defender == reader.nationSide);
        compare($"the battles of {reader.name}", summary.battles.Count, fought.Count);
        compare($"the sieges of {reader.name}", summary.numSieges, news.sieges);
    }

    static string named(IEnumerable<QV_Card> cards) => string.Join(", ", cards.Select(card => card.name).Order());

    /// <summary>Checks that the lead named on the last screen is the real one.</summary>
    void lookAtOutcome()
    {
        if (sc.players.winners is not [var winner] || VictoryLevel.of(winner, sc).lead is not { Length: > 0 } lead)
            return;
        int distance = Math.Abs(winner.victoryPoints - sc.players.Where(player => player != winner).Max(player => player.victoryPoints));
        // Without a lead the text names only the goal.
        if (distance > 0)
            compare(lead, int.Parse(Regex.Match(lead, @"\d+").Value, CultureInfo.InvariantCulture), distance);
    }
}
