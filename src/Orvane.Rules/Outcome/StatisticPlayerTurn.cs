namespace Orvane.Rules;

/// <summary>What happened during one player's turn, and the state of the war at its end.</summary>
public sealed class StatisticPlayerTurn
{
    /// <summary>The tension index of a turn for which none was recorded.</summary>
    public const int noTensionIndex = int.MinValue;

    Dictionary<Guid, List<Guid>>? endTurnRegionOwners;
    Dictionary<Guid, List<Guid>>? endTurnStructureOwners;
    Dictionary<Guid, BasicResources>? endTurnResources;
    readonly List<UnitDamageInfo> hitUnits = [];
    readonly List<UnitDeathInfo> deadUnits = [];
    readonly List<StatisticBattle> battleStats = [];
    readonly List<StatisticSiege> siegeStats = [];

    public StatisticIncomeDetails incomeDetails { get; set; } = StatisticIncomeDetails.none;
    public int endTurnTensionIndex { get; private set; } = noTensionIndex;

    public List<UnitDamageInfo> unitHits => [.. hitUnits];
    public List<UnitDeathInfo> unitDeaths => [.. deadUnits];

    public List<Guid> takenCards { get; private set; } = [];
    public List<AirRaid> raids { get; } = [];
    public List<PointChange> pointChanges { get; } = [];

    public Dictionary<Guid, List<Guid>>? structureOwners => endTurnStructureOwners == null ? null : new(endTurnStructureOwners);

    public Dictionary<Guid, List<Guid>>? regionOwners => endTurnRegionOwners == null ? null : new(endTurnRegionOwners);

    public BasicResources? endTurnBasicResources(QV_Player player) =>
        endTurnResources != null && endTurnResources.TryGetValue(player.id, out var resources) ? new BasicResources(resources) : null;

    public void addHitUnit(UnitDamageInfo damageInfo) => hitUnits.Add(damageInfo);

    public void addDeadUnit(UnitDeathInfo deathInfo) => deadUnits.Add(deathInfo);

    public void addStatisticBattle(StatisticBattle battle) => battleStats.Add(battle);

    public void addStatisticSiege(StatisticSiege siege) => siegeStats.Add(siege);

    /// <summary>Records who holds which regions and structures, the resources of all players, and the tension index. A
    /// second call replaces the first.</summary>
    public void addStatisticsEndTurn(ScenarioController sc)
    {
        endTurnRegionOwners = ownersOf(sc.regions.toList, region => sc.players.with(region.nationSide));
        endTurnStructureOwners = ownersOf(sc.structures.toList, structure => sc.players.with(structure.nation));
        endTurnResources = sc.players.ToDictionary(
            player => player.id,
            player => new BasicResources(player.treasury, player.victoryPoints)
        );
        if (sc.current is { usesTensionIndex: true } scenario)
            endTurnTensionIndex = scenario.tensionIndex;
    }

    static Dictionary<Guid, List<Guid>> ownersOf<T>(IEnumerable<T> places, Func<T, QV_Player?> ownerOf)
        where T : QV_CoreModel
    {
        Dictionary<Guid, List<Guid>> owners = [];
        foreach (var place in places)
        {
            if (ownerOf(place) is not { } owner)
                continue;
            if (!owners.TryGetValue(owner.id, out var held))
                owners[owner.id] = held = [];
            held.Add(place.id);
        }
        return owners;
    }

    public StatisticBattle? statisticBattleLast() => battleStats.LastOrDefault();

    /// <summary>The battles in a domain. If an opponent is given, only those in which its side fought.</summary>
    public List<StatisticBattle> statisticBattle(DomainType domain, QV_Player? opponent) =>
        battleStats.FindAll(battle =>
            (domain == DomainType.All || battle.domain == domain)
            && (opponent == null || Equals(opponent.nationSide, battle.attacker) || Equals(opponent.nationSide, battle.defender))
        );

    public List<StatisticSiege> statisticSiege(QV_Player? besieged) =>
        besieged == null ? siegeStats : siegeStats.FindAll(siege => Equals(siege.defender, besieged.nationSide));

    public StatisticSiege? statisticSiege(QV_Region region, QV_Player? besieged) =>
        statisticSiege(besieged).Find(siege => Equals(siege.region, region));

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        writeList(record, "sieges", siegeStats, siege => siege.toDictionary());
        writeList(record, "battles", battleStats, battle => battle.toDictionary());
        if (incomeDetails.isActualValue)
            record["income"] = incomeDetails.toDictionary();
        writeOwners(record, "regionOwners", endTurnRegionOwners);
        writeOwners(record, "structOwners", endTurnStructureOwners);
        writeList(record, "unitsKilled", deadUnits, death => death.toDictionary());
        writeList(record, "unitsHit", hitUnits, hit => hit.toDictionary());
        writeList(record, "raids", raids, raid => raid.toDictionary());
        writeList(record, "points", pointChanges, change => change.toDictionary());
        if (takenCards.Count > 0)
            record["cardsTaken"] = takenCards.ConvertAll(id => (object?)id.ToString());
        if (endTurnResources is { Count: > 0 })
            record["playerRes"] = endTurnResources.ToDictionary(
                entry => entry.Key.ToString(),
                entry => (object?)entry.Value.toDictionary()
            );
        if (endTurnTensionIndex != noTensionIndex)
            record["ti"] = endTurnTensionIndex;
        return record;
    }

    static void writeList<T>(Dictionary<string, object?> record, string key, List<T> items, Func<T, Dictionary<string, object?>> form)
    {
        if (items.Count > 0)
            record[key] = items.Select(item => (object?)form(item)).ToList();
    }

    static void writeOwners(Dictionary<string, object?> record, string key, Dictionary<Guid, List<Guid>>? owners)
    {
        if (owners is { Count: > 0 })
            record[key] = owners.ToDictionary(
                entry => entry.Key.ToString(),
                entry => (object?)entry.Value.Select(id => (object?)id.ToString()).ToList()
            );
    }

    /// <summary>Reads all valid entries. False only when the record is empty.</summary>
    public bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record is not { Count: > 0 })
            return false;

        foreach (var entry in objectsOf(record, "sieges"))
            if (new StatisticSiege() is var siege && siege.fromDictionary(entry))
                siegeStats.Add(siege);
        foreach (var entry in objectsOf(record, "battles"))
            if (new StatisticBattle() is var battle && battle.fromDictionary(entry))
                battleStats.Add(battle);
        if (record.ContainsKey("income"))
            incomeDetails = StatisticIncomeDetails.fromDictionary(record["income"] as Dictionary<string, object?>);

        raids.AddRange(objectsOf(record, "raids").Select(AirRaid.fromDictionary));
        pointChanges.AddRange(objectsOf(record, "points").Select(PointChange.fromDictionary));
        takenCards = ParserUtil.getGuidListFromDict(record, "cardsTaken") ?? takenCards;
        endTurnRegionOwners = readOwners(record, "regionOwners") ?? endTurnRegionOwners;
        endTurnStructureOwners = readOwners(record, "structOwners") ?? endTurnStructureOwners;

        foreach (var entry in objectsOf(record, "unitsKilled"))
        {
            var death = default(UnitDeathInfo);
            death.fromDictionary(entry);
            deadUnits.Add(death);
        }
        foreach (var entry in objectsOf(record, "unitsHit"))
        {
            var hit = default(UnitDamageInfo);
            hit.fromDictionary(entry);
            hitUnits.Add(hit);
        }

        if (record.ContainsKey("playerRes"))
            endTurnResources = readResources(record["playerRes"] as Dictionary<string, object?>);
        endTurnTensionIndex = ParserUtil.getInt32FromDict(record, "ti", endTurnTensionIndex);
        return true;
    }

    static IEnumerable<Dictionary<string, object?>> objectsOf(Dictionary<string, object?> record, string key) =>
        record.GetValueOrDefault(key) is List<object?> entries ? entries.OfType<Dictionary<string, object?>>() : [];

    static Dictionary<Guid, List<Guid>>? readOwners(Dictionary<string, object?> record, string key)
    {
        if (!record.TryGetValue(key, out var value))
            return null;
        Dictionary<Guid, List<Guid>> owners = [];
        if (value is Dictionary<string, object?> entries)
            foreach (string owner in entries.Keys)
                if (Guid.TryParse(owner, out var id) && ParserUtil.getGuidListFromDict(entries, owner) is { Count: > 0 } held)
                    owners[id] = held;
        return owners;
    }

    static Dictionary<Guid, BasicResources> readResources(Dictionary<string, object?>? entries)
    {
        Dictionary<Guid, BasicResources> all = [];
        foreach (var (player, value) in entries ?? [])
        {
            if (!Guid.TryParse(player, out var id) || value is not Dictionary<string, object?> entry)
                continue;
            var resources = new BasicResources();
            resources.fromDictionary(entry);
            all[id] = resources;
        }
        return all;
    }

    static bool isLost<T>(T? place, ModelRegistry<T> known)
        where T : QV_CoreModel => place?.hasValidID() == true && !known.contains(place);

    public void updateIdModels(ScenarioController sc)
    {
        // Fights in places that the scenario no longer has cannot be shown.
        siegeStats.RemoveAll(siege => isLost(siege.region, sc.regions) || isLost(siege.structure, sc.structures));
        battleStats.RemoveAll(battle => isLost(battle.region, sc.regions));
        foreach (var siege in siegeStats)
            siege.updateIdModels(sc);
        foreach (var battle in battleStats)
            battle.updateIdModels(sc);
    }
}
