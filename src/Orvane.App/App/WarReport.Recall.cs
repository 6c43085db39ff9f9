namespace Orvane.App;

// When a saved war is continued, its log begins with a report of the last turns, back to the turn before the reader's last one. This
// matters most in matches by e-mail, where other turns were played at other devices.
partial class WarReport
{
    /// <summary>Which side holds each region and each town. The keys are their ids.</summary>
    internal sealed record Owners(Dictionary<Guid, QV_NationSide?> regions, Dictionary<Guid, QV_NationSide?> towns);

    public void recall()
    {
        foreach (var reader in sc.players.Where(sc.isLocalHuman))
        foreach (string line in lastRounds(reader))
            log.tell(line, reader);
    }

    IEnumerable<string> lastRounds(QV_Player reader)
    {
        var (current, statistics) = (sc.players.current!, sc.statistics);
        int end = reader == current ? sc.currentTurn : sc.currentTurn + 1;
        var held = ownersAfter(end - 2, reader) ?? ownersAfter(sc.current!.firstTurn - 1, sc.openingPlayer);
        foreach (var (turn, player) in statistics.turnsSince(sc, end - 2, reader, end, reader))
        {
            if ((turn, player) == (sc.currentTurn, current))
                break;
            // The record before the first turn contains only the owners at the start of the war, so there is nothing to report about it.
            if (turn < sc.current!.firstTurn || ownersAfter(turn, player) is not { } after)
                continue;
            yield return L.str("Report_Turn", turn, name(player));
            foreach (string line in turnOf(turn, player, held, after, reader))
                yield return line;
            held = after;
        }
        if (sc.phases.current is ZUN_PhaseBeginTurn)
            yield break;
        yield return L.str("Report_Turn", sc.currentTurn, name(current));
        foreach (string line in turnOf(sc.currentTurn, current, held, ownersNow, reader))
            yield return line;
    }

    IEnumerable<string> turnOf(int turn, QV_Player player, Owners? before, Owners after, QV_Player reader)
    {
        var side = reader.nationSide;
        foreach (var card in sc.cards.cardsPlayed(turn, player) ?? new())
            yield return cardPlayed(name(card.side), card, sc.wasAway(sc.players.with(card.side), player));
        var taken = sc
            .statistics.takenCards(turn, player)
            .Select(id => sc.cards[id])
            .OfType<QV_Card>()
            .Where(card => card.side == side)
            .ToList();
        if (taken.Count > 0)
            yield return cardsLost(player, taken);
        foreach (var battle in sc.statistics.statisticBattle(turn, player, DomainType.All) ?? [])
            if (isReported(reader, battle) && fight(battle) is { Length: > 0 } words)
                yield return words;
        foreach (var raid in sc.statistics.raids(turn, player))
            if (
                sc.regions[raid.region] is { } region
                && sc.nationSides[raid.by] is var by
                && hasSeen(reader, region, raid.witnesses, by, region.nationSide)
            )
                yield return bombs(by, region, raid.damage);
        if (before == null)
            yield break;
        var joined = nationsThatJoined(turn, player);
        foreach (var (id, owner) in after.regions)
            if (
                before.regions.GetValueOrDefault(id) is var last
                && last != owner
                && sc.regions[id] is { } region
                && hasSeen(reader, region, sc.statistics.witnesses(turn, player, id), owner, last)
            )
                // A fortress usually falls later than the region around it. So the report says that only the land was taken, unless the new
                // owner of the region already held the fortress before.
                yield return landTaken(
                    region,
                    owner,
                    region.structure is not { } town
                        || joined.Contains(town.nation)
                        || (town.isFortification ? before : after).towns.GetValueOrDefault(town.id) == owner
                ) + (last == side ? pointsLost(pointsFor(region, side, turn, player)) : "");
        foreach (var (id, owner) in after.towns)
            if (
                before.towns.GetValueOrDefault(id) is var last
                && last != owner
                && sc.structures[id] is { } town
                && !isToldWithLand(town, last, owner)
                && hasSeen(reader, sc.regions.withStructure(town), sc.statistics.witnesses(turn, player, id), owner, last)
            )
                yield return townTaken(town, owner);

        bool isToldWithLand(QV_Structure town, QV_NationSide? from, QV_NationSide? by) =>
            joined.Contains(town.nation)
            || sc.regions.withStructure(town) is { } land
                && !town.isFortification
                && isNamedAfterLand(town, land)
                && (before.regions.GetValueOrDefault(land.id), after.regions.GetValueOrDefault(land.id)) == (from, by);
    }

    /// <summary>Returns the nations that a card gave to another side in that turn. Their towns joined it together with their land.</summary>
    List<QV_Nation?> nationsThatJoined(int turn, QV_Player player) =>
        [
            .. (sc.cards.cardsPlayed(turn, player) ?? new())
                .SelectMany(card => card.mainEffects ?? [])
                .OfType<NationSideChangeEffect>()
                .Select(effect => effect.nation),
        ];

    /// <summary>Returns the victory points that the side lost in that turn because of this region or its town, in battles and without
    /// them.</summary>
    int pointsFor(QV_Region region, QV_NationSide? side, int turn, QV_Player player) =>
        sc.statistics.pointChanges(turn, player)
            .Where(one => one.side == side?.id && (one.place == region.id || one.place == region.structure?.id))
            .Sum(one => one.points)
        + (sc.statistics.statisticBattle(turn, player, DomainType.All) ?? [])
            .Where(battle => battle.region == region)
            .SelectMany(battle => battle.srtChanges)
            .Where(change => change.side == side)
            .Sum(change => change.vpChange);

    /// <summary>Which side held each region and town after a player's turn. Null when that was not recorded.</summary>
    internal Owners? ownersAfter(int turn, QV_Player? player) =>
        sc.statistics.getRegionOwners(turn, player) is { } regions
            ? new(sidesOf(regions), sidesOf(sc.statistics.getStructureOwners(turn, player) ?? []))
            : null;

    Dictionary<Guid, QV_NationSide?> sidesOf(Dictionary<Guid, List<Guid>> held) =>
        held.SelectMany(one => one.Value.Select(id => (id, sc.players[one.Key]?.nationSide)))
            .GroupBy(one => one.id)
            .ToDictionary(one => one.Key, one => one.First().nationSide);

    Owners ownersNow =>
        new(
            sc.regions.regions.Where(region => sc.players.with(region.nationSide) != null)
                .ToDictionary(region => region.id, region => region.nationSide),
            sc.structures.Where(town => sc.players.with(town.nation) != null)
                .ToDictionary(town => town.id, town => sc.nationSides.sideFor(town.nation))
        );
}
