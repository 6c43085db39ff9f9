namespace Orvane.Rules;

/// <summary>The phase that shows what has happened since the player's last turn. The turn loop inserts this phase after the first phase of
/// a turn.</summary>
public class ZUN_PhaseSummary : QV_Phase
{
    public const int noTension = int.MinValue;

    public int tensionDelta { get; private set; }
    public Dictionary<QV_Player, BasicResources> resourcesDelta { get; } = [];
    public Dictionary<QV_Player, QV_RegionList> lostRegions { get; } = [];
    public Dictionary<QV_Player, QV_RegionList> wonRegions { get; } = [];
    public Dictionary<QV_Player, List<UnitDeathInfo>> deaths { get; } = [];
    public Dictionary<QV_Player, List<UnitDamageInfo>> damages { get; } = [];
    public Dictionary<QV_Player, List<QV_Card>> playedCards { get; } = [];

    /// <summary>Victory points that the player's side won or lost because regions and towns changed their owner without a battle.</summary>
    public List<PointChange> pointChanges { get; } = [];

    /// <summary>All battles in which the player's side took part, including those that nobody won.</summary>
    public List<StatisticBattle> battles { get; } = [];
    public List<StatisticBattle> victories { get; } = [];
    public List<StatisticBattle> defeats { get; } = [];
    public List<StatisticSiege> sieges { get; } = [];

    /// <summary>Units that were lost aboard a ship.</summary>
    public HashSet<QV_Unit> lostAboard { get; } = [];

    public int numVictories => victories.Count;
    public int numDefeats => defeats.Count;
    public int numSieges => sieges.Count;

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Summary);
        // The phase has no title, because after a quiet turn no screen follows.
        showTitle = showNextPhaseButton = cancelInitScene = false;
        tensionDelta = noTension;
        resourcesDelta.Clear();
        lostRegions.Clear();
        wonRegions.Clear();
        deaths.Clear();
        damages.Clear();
        playedCards.Clear();
        pointChanges.Clear();
        battles.Clear();
        victories.Clear();
        defeats.Clear();
        sieges.Clear();
        lostAboard.Clear();
    }

    // The summary compares with the state at the end of this player's previous turn. In the first turn there is no such state, so it
    // compares with the state before the war, which is recorded under the opening player.
    static QV_Player? referencePlayer(ScenarioController sc) =>
        sc.currentTurn - 1 >= sc.current!.firstTurn ? sc.players.current : sc.openingPlayer;

    public override bool canExecute(ScenarioController sc)
    {
        if (sc.players.current == sc.openingPlayer && sc.currentTurn == sc.current!.firstTurn)
            return false;
        if (sc.statistics.getRegionOwners(sc.currentTurn - 1, referencePlayer(sc)) is not { Count: > 0 })
            return false;
        return sc.userProfile.alwaysDisplaySummary || turnCameFromElsewhere(sc);
    }

    static bool turnCameFromElsewhere(ScenarioController sc) =>
        sc.current!.match is { type: not MatchType.Local }
        && !sc.isEmailPlayer(sc.players.current)
        && sc.previousPlayer(true) is { } previous
        && !sc.isLocalPlayer(previous);

    public override bool initialize(ScenarioController sc)
    {
        var (turn, reference, current) = (sc.currentTurn - 1, referencePlayer(sc)!, sc.players.current!);
        var statistics = sc.statistics;
        var owners = statistics.getRegionOwners(turn, reference);
        var died = statistics.getUnitDeathsSince(sc, turn, reference, sc.currentTurn, current) ?? [];
        var hit = filterDamages(died, statistics.getUnitHitsSince(sc, turn, reference, sc.currentTurn, current) ?? []);
        var cards = statistics.getCardsPlayedSince(sc, turn, reference, sc.currentTurn, current) ?? [];

        foreach (var player in sc.players.players)
        {
            resourcesDelta[player] =
                statistics.getBasicResources(player, turn, reference) is { } then && player.resources is { } now
                    ? now - then
                    : new BasicResources();
            compareRegions(sc, player, owners);
            deaths[player] = died.FindAll(death => playerOwnsUnit(sc, player, death.unitId));
            damages[player] = hit.FindAll(damage => playerOwnsUnit(sc, player, damage.unitId));
            playedCards[player] = [.. cards.Where(card => card.side == player.nationSide)];
        }

        int tension = statistics.getTensionIndex(turn, reference);
        tensionDelta = tension != noTension && sc.current!.usesTensionIndex ? sc.current.tensionIndex - tension : noTension;
        gatherFights(sc, turn, reference, current);
        // After a quiet turn the screen does not open.
        cancelInitScene = !hasNews;
        return true;
    }

    bool hasNews =>
        numVictories + numDefeats + numSieges + numCasualties() + numPlayedCards() > 0
        || wonRegions.Values.Concat(lostRegions.Values).Any(regions => regions.count > 0)
        || resourcesDelta.Values.Any(change => change.victoryPoints != 0);

    void compareRegions(ScenarioController sc, QV_Player player, Dictionary<Guid, List<Guid>>? owners)
    {
        lostRegions[player] = new QV_RegionList();
        if (owners?.TryGetValue(player.id, out var held) != true)
            return;
        var then = sc.regions.getRegionListFromGuidList(held);
        var now = sc.regions.regionsFor(player) ?? new QV_RegionList();
        lostRegions[player] = then - now ?? new QV_RegionList();
        wonRegions[player] = now - then ?? new QV_RegionList();
    }

    void gatherFights(ScenarioController sc, int turn, QV_Player reference, QV_Player current)
    {
        var side = current.nationSide;
        pointChanges.AddRange(
            sc.statistics.pointChangesSince(sc, turn, reference, sc.currentTurn, current)?.Where(change => change.side == side?.id) ?? []
        );
        foreach (var battle in sc.statistics.statisticBattleSince(sc, turn, reference, sc.currentTurn, current) ?? [])
        {
            battles.Add(battle);
            lostAboard.UnionWith(battle.lostAboard ?? new());
            if (battle.gunsMissed)
                continue;
            if (battle.winnerSide == side)
                victories.Add(battle);
            else if (battle.loserSide == side)
                defeats.Add(battle);
        }
        foreach (var siege in sc.statistics.statisticSiegeSince(sc, turn, reference, sc.currentTurn, current) ?? [])
            if (siege.attacker == side || siege.defender == side)
                sieges.Add(siege);
    }

    // Returns only the latest damage of each surviving unit, the most recent first.
    static List<UnitDamageInfo> filterDamages(List<UnitDeathInfo> deaths, List<UnitDamageInfo> damages)
    {
        var seen = deaths.Select(death => death.unitId).ToHashSet();
        return [.. damages.AsEnumerable().Reverse().Where(damage => seen.Add(damage.unitId))];
    }

    public int regionsDelta(QV_Player player) =>
        wonRegions.TryGetValue(player, out var won) && lostRegions.TryGetValue(player, out var lost) ? won.count - lost.count : 0;

    public int numDeaths(QV_Player? player) => countOf(deaths, player);

    public int numDamages(QV_Player? player) => countOf(damages, player);

    public int numPlayedCards(QV_Player? player) => countOf(playedCards, player);

    public int numPlayedCards() => playedCards.Values.Sum(cards => cards.Count);

    public int numCasualties() => deaths.Values.Sum(list => list.Count) + damages.Values.Sum(list => list.Count);

    static int countOf<T>(Dictionary<QV_Player, List<T>> table, QV_Player? player) =>
        player != null && table.TryGetValue(player, out var list) ? list.Count : 0;

    public static bool playerOwnsUnit(ScenarioController sc, QV_Player? player, Guid unitId) =>
        player?.nationSide is { } side && sc.units[unitId] is { } unit && side.contains(unit.nation);
}
