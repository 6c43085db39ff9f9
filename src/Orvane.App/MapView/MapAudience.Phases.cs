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
            // The war does not wait for the camera.
            map.comeBackWhenCalm().unawaited();
        else
            await (map.watcher == before ? map.comeBack() : map.showFront());
    }

    /// <summary>Whether the region matters to a human player at this device: it is that player's turn, or the player's side has
    /// land, a town or units there to lose.</summary>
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

    /// <summary>Makes the next phase begin with a look at this region, so that an attacked player sees it before the
    /// battle's screen covers the map.</summary>
    void announceFight(QV_Region region)
    {
        if (concernsPeople(region))
            map.nextPhaseFocusRegion = region;
    }

    /// <summary>Moves the camera to a visible region if it concerns a human player here.</summary>
    /// <param name="side">A side that sees the region even in the fog.</param>
    internal Task turnTo(QV_Region region, QV_NationSide? side = null) =>
        map.regionViewFor(region) is { } view && isSeen(view, side) && concernsPeople(region) ? lookAt([view]) : Task.CompletedTask;

    /// <summary>Shows a retreat or a breakthrough, and marks the region where the stack goes, unless the fog hides it.</summary>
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
        // Besides showing which counters may move, this updates every region.
        map.setAllowedMovingDomain(sc.isLocalHuman(ready.player) ? StackFace.domainOf(ready.phase.type) : DomainType.None);
        showDefendable(ready.phase is ZUN_PhaseAerialDefenseMovement && sc.isLocalHuman(ready.player) ? ready.player.nationSide : null);
    }

    // Clears the map when a phase ends. For example, a march that is still being drawn belongs to that phase.
    void end()
    {
        map.putDown();
        showDefendable(null);
        map.unSelectUnit();
        map.clearRegionsState();
    }
}
