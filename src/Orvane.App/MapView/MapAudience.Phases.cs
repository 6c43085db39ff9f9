namespace Orvane.App;

partial class MapAudience
{
    async Task begin(QV_Phase phase)
    {
        map.putDown();
        var before = map.watcher;
        map.updateFOW(true);
        map.setAllowedMovingDomain(DomainType.None);
        var focus = map.regionViewFor(map.nextPhaseFocusRegion);
        map.nextPhaseFocusRegion = null;
        if (focus != null)
        {
            VisualEffects.blink(map, focus, StateLook.movementOrangeColor);
            await lookAt([focus]);
        }
        else if (!sc.isLocalHuman(sc.players.current))
            // Nobody waits for that.
            map.comeBackWhenCalm().unawaited();
        else
            await (map.watcher == before ? map.comeBack() : map.showFront());
    }

    /// <summary>Somebody who plays here gives the orders, or has something there that he may lose.</summary>
    internal bool concernsPeople(QV_Region region) =>
        sc.players.Any(player =>
            sc.isLocalHuman(player)
            && !player.eliminated
            && (
                player == sc.players.current
                || player.owns(region)
                || player.owns(region.structure)
                || region.hasAlliedUnit(player.nationSide, true, false)
            )
        );

    /// <summary>Whoever is attacked sees where before the fight covers the map.</summary>
    void announceFight(QV_Region region)
    {
        if (concernsPeople(region))
            map.nextPhaseFocusRegion = region;
    }

    /// <summary>The map turns to what happens to people here.</summary>
    /// <param name="side">That sees the region in any case.</param>
    internal Task turnTo(QV_Region region, QV_NationSide? side = null) =>
        map.regionViewFor(region) is { } view && isSeen(view, side) && concernsPeople(region) ? lookAt([view]) : Task.CompletedTask;

    /// <summary>Beaten stacks leave the field, others break through. Where to is marked, unless the fog hides it.</summary>
    async Task follow(QV_UnitStack stack, QV_Region from, QV_Region to)
    {
        await turnTo(from);
        if (from == to || map.regionViewFor(to) is not { } goal || !isSeen(goal, sc.nationSides.sideFor(stack)))
            return;
        await turnTo(to);
        goal.setSelectState(RegionState.MoveRetreatBattle);
    }

    void showDefendable(QV_NationSide? side)
    {
        foreach (var view in map.views)
            view.showDefendable(ZUN_PhaseAerialDefenseMovement.regionCanBeDefended(view.region, side));
    }

    void makeReady(PhaseReady ready)
    {
        // Every region is looked at again with it.
        map.setAllowedMovingDomain(sc.isLocalHuman(ready.player) ? StackFace.domainOf(ready.phase.type) : DomainType.None);
        showDefendable(ready.phase is ZUN_PhaseAerialDefenseMovement && sc.isLocalHuman(ready.player) ? ready.player.nationSide : null);
    }

    // A march that is being drawn belongs to the phase that ends.
    void end()
    {
        map.putDown();
        showDefendable(null);
        map.unSelectUnit();
        map.clearRegionsState();
    }
}
