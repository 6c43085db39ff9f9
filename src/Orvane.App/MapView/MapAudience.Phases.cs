namespace Orvane.App;

partial class MapAudience
{
    async Task begin(QV_Phase phase)
    {
        map.putDown();
        var before = map.watcher;
        map.updateFOW(true);
        map.setAllowedMovingDomain(DomainType.None);
        if (map.nextPhaseFocusRegion is not { } focus)
        {
            if (sc.isLocalHuman(sc.players.current))
                await (map.watcher == before ? map.comeBack() : map.showFront());
            return;
        }
        map.nextPhaseFocusRegion = null;
        if (map.regionViewFor(focus) is not { } view)
            return;
        VisualEffects.blink(map, view, StateLook.movementOrangeColor);
        await map.moveTo(view.position, Map.zoomMapExamineRegion);
    }

    void makeReady(PhaseReady ready)
    {
        // Every region is looked at again with it.
        map.setAllowedMovingDomain(sc.isLocalHuman(ready.player) ? StackFace.domainOf(ready.phase.type) : DomainType.None);
    }

    // A march that is being drawn belongs to the phase that ends.
    void end()
    {
        map.putDown();
        map.unSelectUnit();
        map.clearRegionsState();
    }
}
