namespace Orvane.App;

// Marks the region if the selected stack can reach it. Regions that it can enter freely are plain green. Those that it would conquer have
// green stripes, and those where it would have to fight have orange ones. Borders and roads remain visible above the colour.
partial class RegionView
{
    static readonly Color open = Palette.signal.faded(.32f);

    // The colours and stripes of a region that the stack would conquer, and of one where it would have to fight. They also differ in
    // brightness, for players who cannot tell green from orange.
    static readonly (Color wash, Stripes? stripes) taken =
            (
                Palette.hex(0x2F7F60).faded(.3f),
                new(Color.Lerp(Palette.signal, Palette.paper, .3f).faded(.75f), 4.5f * Terrain.pixel, 9 * Terrain.pixel)
            ),
        fought =
            (
                StateLook.movementOrangeColor.faded(.1f),
                new(StateLook.movementOrangeColor.faded(.45f), 3.5f * Terrain.pixel, 9 * Terrain.pixel)
            );

    MapArea? reachArea,
        reachInFog;
    Node? reachMark;
    bool isMarkHidden;
    (RegionState state, bool isUnderFOW) reach;

    public bool isReached => reach.state != RegionState.None;

    public bool changesReach(RegionState state) => reach != (state, isUnderFOW);

    public void setReach(RegionState state)
    {
        reach = (state, isUnderFOW);
        reachMark?.remove();
        reachMark = null;
        reachArea?.visible = false;
        reachInFog?.visible = false;
        if (!isReached)
            return;
        foreseeReach();
        // In the fog of war, the map shows only that the stack can reach the region, but not whether it would have to fight, because the
        // enemies there are secret.
        if (isUnderFOW)
        {
            reachInFog!.visible = true;
            return;
        }
        bool isFight = MovementManager.selectionStateCouldPass(state);
        reachArea!.visible = true;
        (reachArea.wash, reachArea.stripes) =
            isFight ? fought
            : state == RegionState.MoveSelectedConquer ? taken
            : (open, null);
        reachArea.prepare();
        if (state == RegionState.MoveSelectedPass || StateIcons.of(state) is not { } icon)
            return;
        reachMark = map.hints.add(
            new IconDisc(icon, isFight ? StateLook.movementOrangeColor : Palette.signal)
            {
                position = freeCorner(out float hidden),
                touchable = false,
            }
        );
        isMarkHidden = hidden > 0;
        showReachMark();
    }

    /// <summary>Shows the round icon that says what the selected stack would do in the region. In a small region it is hidden when the map
    /// is zoomed out, because the counters would cover half of it.</summary>
    void showReachMark() => reachMark?.visible = !isMarkHidden || !map.isSeenFromAfar;

    void foreseeReach()
    {
        if (isUnderFOW)
            (reachInFog ??= plain(map.overlay, GroundOrder.reachInFog)).prepare();
        else
            (reachArea ??= plain(map.ground, GroundOrder.reach)).prepare();

        MapArea plain(MapGround layer, int order) =>
            layer.add(
                new MapArea(outline)
                {
                    order = order,
                    touchable = false,
                    visible = false,
                    wash = open,
                }
            );
    }
}
