namespace Orvane.Rules;

/// <summary>All records of a war, by turn and by the player whose turn it was. What happens in player A's turn is recorded under A, even
/// when it concerns another player.</summary>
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

    public List<StatisticBattle>? statisticBattle(int turn, QV_Player? player, DomainType domain) =>
        of(turn, player)?.statisticBattle(domain, opponent: null);

    public StatisticBattle? statisticBattleLast(int turn, QV_Player? player) => of(turn, player)?.statisticBattleLast();

    public StatisticSiege? statisticSiege(int turn, QV_Player? player, QV_Region region) =>
        of(turn, player)?.statisticSiege(region, besieged: null);

    public List<StatisticSiege>? statisticSiege(int turn, QV_Player? player) => of(turn, player)?.statisticSiege(besieged: null);

    public StatisticIncomeDetails incomeDetailsFor(int turn, QV_Player? player) =>
        of(turn, player)?.incomeDetails ?? StatisticIncomeDetails.none;

    /// <summary>The player's income in the latest earlier turn with an income phase.</summary>
    public StatisticIncomeDetails incomeDetailsPreviousFor(int turn, QV_Player? player)
    {
        for (int earlier = turn - 1; earlier >= 0; earlier--)
            if (incomeDetailsFor(earlier, player) is { isActualValue: true } paid)
                return paid;
        return StatisticIncomeDetails.none;
    }

    /// <summary>The tension index at the end of that turn, or `noTensionIndex` when none was recorded.</summary>
    public int getTensionIndex(int turn, QV_Player? player) => of(turn, player)?.endTurnTensionIndex ?? StatisticPlayerTurn.noTensionIndex;

    /// <summary>The treasury and victory points of `targetPlayer` at the end of the turn of `turnPlayer`.</summary>
    public BasicResources? getBasicResources(QV_Player? targetPlayer, int turn, QV_Player? turnPlayer) =>
        targetPlayer == null ? null : of(turn, turnPlayer)?.endTurnBasicResources(targetPlayer);

    public void addRaid(int turn, QV_Player? player, AirRaid raid) => recordFor(turn, player)?.raids.Add(raid);

    public IReadOnlyList<AirRaid> raids(int turn, QV_Player? player) => of(turn, player)?.raids ?? [];

    public IReadOnlyList<PointChange> pointChanges(int turn, QV_Player? player) => of(turn, player)?.pointChanges ?? [];

    /// <param name="place">The id of the region or town that has a new owner.</param>
    /// <param name="sides">The ids of the sides that saw it happen.</param>
    public void setWitnesses(int turn, QV_Player? player, Guid place, List<Guid> sides)
    {
        if (recordFor(turn, player) is { } record)
            record.witnesses[place] = sides;
    }

    /// <summary>The ids of the sides that saw how the region or town got its last owner in that turn. Null when this was not
    /// recorded, as in older versions.</summary>
    public List<Guid>? witnesses(int turn, QV_Player? player, Guid place) => of(turn, player)?.witnesses.GetValueOrDefault(place);

    public void addPointChange(int turn, QV_Player? player, PointChange change) => recordFor(turn, player)?.pointChanges.Add(change);

    /// <summary>Records a card that its owner had to discard because of another player.</summary>
    public void addTakenCard(int turn, QV_Player? player, QV_Card card) => recordFor(turn, player)?.takenCards.Add(card.id);

    public IReadOnlyList<Guid> takenCards(int turn, QV_Player? player) => of(turn, player)?.takenCards ?? [];

    public Dictionary<Guid, List<Guid>>? getStructureOwners(int turn, QV_Player? player) => of(turn, player)?.structureOwners;

    public Dictionary<Guid, List<Guid>>? getRegionOwners(int turn, QV_Player? player) => of(turn, player)?.regionOwners;
}
