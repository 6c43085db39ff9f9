namespace Orvane.App;

/// <summary>Reports the fall of a capital. This is more than a line in the log: the map moves to the capital, and the war waits until
/// the player has read the message.</summary>
sealed class CapitalNews(GameScene game) : IWarListener
{
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        if (!hasLookedBack && happened.Any(one => one is PhaseBegan))
        {
            hasLookedBack = true;
            foreach (var (region, nation, by) in fallenElsewhere())
                await tell(region, nation, by);
        }
        foreach (var one in happened)
            if (fallenIn(one) is var (region, nation, by))
                await tell(region, nation, by);
    }

    bool hasLookedBack;

    /// <summary>Returns the capitals that have fallen since the player's last turn, when a turn has arrived by e-mail. They fell at another
    /// device, so the player has not seen it.</summary>
    IEnumerable<(QV_Region region, QV_Nation nation, QV_NationSide by)> fallenElsewhere()
    {
        var sc = game.sc;
        if (
            sc.current!.match.type != Rules.MatchType.Email
            || sc.phases.current is not ZUN_PhaseBeginTurn
            || !sc.isLocalHuman(sc.players.current)
            || game.report.ownersAfter(sc.currentTurn - 1, sc.players.current) is not { } before
        )
            yield break;
        foreach (var nation in sc.nationSides.toNationList)
        {
            if (nation.capital is not { } region)
                continue;
            var by = region.structure is { } town ? sc.nationSides.sideFor(town.nation) : region.nationSide;
            var last = region.structure is { } held ? before.towns.GetValueOrDefault(held.id) : before.regions.GetValueOrDefault(region.id);
            if (by != null && last != null && by != last && !by.contains(nation))
                yield return (region, nation, by);
        }
    }

    /// <summary>The capital that falls with this event, or null. A capital with a town falls with the town, one
    /// without a town falls with its region.</summary>
    (QV_Region region, QV_Nation nation, QV_NationSide by)? fallenIn(GameEvent happened)
    {
        var (region, by) = happened switch
        {
            StructureTaken taken => (game.sc.regions.withStructure(taken.structure), taken.by),
            RegionTaken { region.structure: null } taken => (taken.region, taken.by),
            _ => (null, null),
        };
        if (region == null || by == null)
            return null;
        var nation = game.sc.nationSides.toNationList.Find(nation => nation.capital == region);
        return nation == null || by.contains(nation) ? null : (region, nation, by);
    }

    async Task tell(QV_Region region, QV_Nation nation, QV_NationSide by)
    {
        var map = game.map;
        var (place, zoom) = (map.camera.center, map.zoom);
        await map.moveTo(region, Map.zoomMapExamineRegion);
        var shown = (map.camera.center, map.zoom);
        await game.messages.show(
            L.str("Report_CapitalTaken_Title", L.str(region.name)),
            L.str("Report_CapitalTaken", L.str(by.name), L.str(nation.name)),
            isBlocking: true,
            sender: this,
            // If only computers play here, nobody can close the message.
            passes: game.sc.currentGameWatcher(alive: true) == null
        );
        // If the player has moved the map meanwhile, it stays there.
        if (shown == (map.camera.center, map.zoom))
            await map.moveTo(place, zoom);
    }
}
