namespace Orvane.App;

/// <summary>The fall of a capital is no line among others: the map turns
/// to it, and the war waits until everybody here has read of it.</summary>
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

    /// <summary>A turn that came by e-mail begins: what has fallen since the player's last one fell where he could not see it.</summary>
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

    /// <summary>A capital is lost with its town; one without a town, with its land.</summary>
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
            // A war of computers waits for nobody.
            passes: game.sc.currentGameWatcher(alive: true) == null
        );
        // Whoever has looked around meanwhile stays where he is.
        if (shown == (map.camera.center, map.zoom))
            await map.moveTo(place, zoom);
    }
}
