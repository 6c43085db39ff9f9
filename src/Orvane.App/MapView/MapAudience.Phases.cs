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
            // Does not wait for the camera. It moves back when nothing else has happened for some time, and the war continues meanwhile.
            map.comeBackWhenCalm().unawaited();
        else
            await (map.watcher == before ? map.comeBack() : map.showFront());
    }

    /// <summary>Whether the region matters to a human player at this device. That is so in the player's own turn, and for regions in which
    /// the player has land, a town or units that could be lost.</summary>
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

    /// <summary>Makes the camera show this region at the beginning of the next phase. So an attacked player sees where the battle is before
    /// its screen covers the map.</summary>
    void announceFight(QV_Region region)
    {
        if (concernsPeople(region))
            map.nextPhaseFocusRegion = region;
    }

    /// <summary>Moves the camera to a region, but only if it matters to a human player at this device and the fog of war does not hide
    /// it.</summary>
    /// <param name="side">A side that can see the region even in the fog, because it has units there.</param>
    internal Task turnTo(QV_Region region, QV_NationSide? side = null) =>
        map.regionViewFor(region) is { } view && isSeen(view, side) && concernsPeople(region) ? lookAt([view]) : Task.CompletedTask;

    /// <summary>Shows that a stack retreats or breaks through to another region. If the player can see that region, the camera moves there
    /// and the region is marked.</summary>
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
        // Updates all regions, and shows which stacks may move. The update is needed even in phases in which no stacks may move.
        map.setAllowedMovingDomain(sc.isLocalHuman(ready.player) ? StackFace.domainOf(ready.phase.type) : DomainType.None);
        showDefendable(ready.phase is ZUN_PhaseAerialDefenseMovement && sc.isLocalHuman(ready.player) ? ready.player.nationSide : null);
    }

    // Removes everything from the map that belongs to the phase, for example a march that the player is still drawing.
    void end()
    {
        map.putDown();
        showDefendable(null);
        map.unSelectUnit();
        map.clearRegionsState();
    }
}
