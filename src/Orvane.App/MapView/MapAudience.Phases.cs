namespace Orvane.App;

partial class MapAudience
{
    async Task begin(QV_Phase phase)
    {
        map.endPlan();
        map.updateFOW(true);
        map.updateRegionsAnchors();
        if (map.nextPhaseFocusRegion is not { } focus) return;
        map.nextPhaseFocusRegion = null;
        if (map.regionViewFor(focus) is not { } view) return;
        VisualEffects.blink(map, view, SharedData.movementOrangeColor.toColor());
        await map.moveTo(view.position, SharedData.zoomMapExamineRegion);
    }

    void makeReady(PhaseReady ready)
    {
        map.updateRegionsAnchors();
        if (sc.isLocalHuman(ready.player)) map.setAllowedMovingDomain(StackFace.domainOf(ready.phase.type));
    }

    // A march that is being drawn belongs to the phase that ends.
    void end()
    {
        map.endPlan();
        map.unSelectUnit();
        if (map.allowedMovingDomain != DomainType.None) map.setAllowedMovingDomain(DomainType.None);
        map.clearRegionsState();
    }
}
