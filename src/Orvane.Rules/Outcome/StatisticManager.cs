namespace Orvane.Rules;

/// <summary>The one record of what happened in a game, by turn and, within a turn, by the player whose turn it was: whatever
/// happens during player A's turn is filed under A, whoever it strikes.</summary>
public sealed partial class StatisticManager
{
    readonly SortedDictionary<int, StatisticTurn> turns = [];

    public void reset() => turns.Clear();

    StatisticPlayerTurn? recordFor(int turn, QV_Player? player)
    {
        if (player == null)
            return null;
        if (!turns.TryGetValue(turn, out var record))
            turns[turn] = record = new();
        return record.recordFor(player);
    }

    public void addStatisticsEndTurn(ScenarioController? sc, int turnNumber)
    {
        if (sc != null)
            recordFor(turnNumber, sc.players.current)?.addStatisticsEndTurn(sc);
    }

    public void addHitUnit(int turn, QV_Player? player, UnitDamageInfo damageInfo) => recordFor(turn, player)?.addHitUnit(damageInfo);

    public void addDeadUnit(int turn, QV_Player? player, UnitDeathInfo deathInfo) => recordFor(turn, player)?.addDeadUnit(deathInfo);

    public void addStatisticBattle(int turn, QV_Player? player, StatisticBattle battle) =>
        recordFor(turn, player)?.addStatisticBattle(battle);

    public void addStatisticSiege(int turn, QV_Player? player, StatisticSiege siege) => recordFor(turn, player)?.addStatisticSiege(siege);

    public void setStatisticIncome(int turn, QV_Player player, StatisticIncomeDetails income)
    {
        if (recordFor(turn, player) is { } record)
            record.incomeDetails = income;
    }

    internal StatisticPlayerTurn? of(int turn, QV_Player? player) => turns.GetValueOrDefault(turn)?.of(player);

    /// <summary>None when nothing was recorded for the player in that turn.</summary>
    public List<StatisticBattle>? statisticBattle(int turn, QV_Player? player, DomainType domain) =>
        of(turn, player)?.statisticBattle(domain, opponent: null);

    public StatisticBattle? statisticBattleLast(int turn, QV_Player? player) => of(turn, player)?.statisticBattleLast();

    public StatisticSiege? statisticSiege(int turn, QV_Player? player, QV_Region region) =>
        of(turn, player)?.statisticSiege(region, besieged: null);

    public List<StatisticSiege>? statisticSiege(int turn, QV_Player? player) => of(turn, player)?.statisticSiege(besieged: null);

    public StatisticIncomeDetails incomeDetailsFor(int turn, QV_Player? player) =>
        of(turn, player)?.incomeDetails ?? StatisticIncomeDetails.none;

    /// <summary>The latest earlier income that was really paid.</summary>
    public StatisticIncomeDetails incomeDetailsPreviousFor(int turn, QV_Player? player)
    {
        for (int earlier = turn - 1; earlier >= 0; earlier--)
            if (incomeDetailsFor(earlier, player) is { isActualValue: true } paid)
                return paid;
        return StatisticIncomeDetails.none;
    }

    /// <summary>noTensionIndex where none was noted.</summary>
    public int getTensionIndex(int turn, QV_Player? player) => of(turn, player)?.endTurnTensionIndex ?? StatisticPlayerTurn.noTensionIndex;

    /// <summary>What the target player owned at the end of the other's turn.</summary>
    public BasicResources? getBasicResources(QV_Player? targetPlayer, int turn, QV_Player? turnPlayer) =>
        targetPlayer == null ? null : of(turn, turnPlayer)?.endTurnBasicResources(targetPlayer);

    public void addRaid(int turn, QV_Player? player, AirRaid raid) => recordFor(turn, player)?.raids.Add(raid);

    public IReadOnlyList<AirRaid> raids(int turn, QV_Player? player) => of(turn, player)?.raids ?? [];

    public void addPointChange(int turn, QV_Player? player, PointChange change) => recordFor(turn, player)?.pointChanges.Add(change);

    /// <summary>Cards that somebody else has made their owner discard.</summary>
    public void addTakenCard(int turn, QV_Player? player, QV_Card card) => recordFor(turn, player)?.takenCards.Add(card.id);

    public IReadOnlyList<Guid> takenCards(int turn, QV_Player? player) => of(turn, player)?.takenCards ?? [];

    public Dictionary<Guid, List<Guid>>? getStructureOwners(int turn, QV_Player? player) => of(turn, player)?.structureOwners;

    public Dictionary<Guid, List<Guid>>? getRegionOwners(int turn, QV_Player? player) => of(turn, player)?.regionOwners;
}
