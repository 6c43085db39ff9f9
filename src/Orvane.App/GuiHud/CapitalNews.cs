namespace Orvane.App;

/// <summary>Reports the fall of a capital: the map moves to the capital, and the war waits until the player has read a message about
/// it.</summary>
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

    /// <summary>Returns the capitals that have fallen since the player's last turn in a match by e-mail. The player has not seen them fall,
    /// because these turns were played at other devices.</summary>
    IEnumerable<(QV_Region region, QV_Nation nation, QV_NationSide by)> fallenElsewhere()
    {
        var sc = game.sc;
        if (
            sc.current!.match.type != Rules.MatchType.Email
            || sc.phases.current is not ZUN_PhaseBeginTurn
            // A computer player may have its turn at this device before the player.
            || sc.currentGameWatcher(alive: true) is not { } reader
            || (game.report.ownersAfter(sc.currentTurn, reader) ?? game.report.ownersAfter(sc.currentTurn - 1, reader)) is not { } before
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

    /// <summary>Returns the capital that was taken in this event, with its old and its new owner, or null. A capital that has a town is
    /// taken only when the town is taken.</summary>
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

    /// <summary>Returns the name of the nation. If its side has another name, the text also says for which side it fights, because players
    /// know the sides better than the nations that belong to them. Neutral nations fight for nobody.</summary>
    string known(QV_Nation nation)
    {
        string name = L.str(nation.name);
        var side = game.sc.nationSides.sideFor(nation);
        return side is null or { neutral: true } || L.nameOf(side) == name ? name : L.str("Report_NationOfSide", name, L.phraseOf(side));
    }

    async Task tell(QV_Region region, QV_Nation nation, QV_NationSide by)
    {
        var map = game.map;
        var (place, zoom) = (map.camera.center, map.zoom);
        await map.moveTo(region, Map.zoomMapExamineRegion);
        var shown = (map.camera.center, map.zoom);
        await game.messages.show(
            L.str("Report_CapitalTaken_Title", L.str(region.name)),
            L.str("Report_CapitalTaken", L.str(by.name), known(nation)),
            isBlocking: true,
            sender: this,
            // If only computers play at this device, nobody can close the message, so it closes by itself.
            passes: game.sc.currentGameWatcher(alive: true) == null
        );
        // Moves the map back to its old place, unless the player has moved it while reading the message.
        if (shown == (map.camera.center, map.zoom))
            await map.moveTo(place, zoom);
    }
}
