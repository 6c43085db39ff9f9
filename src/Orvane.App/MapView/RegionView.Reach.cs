namespace Orvane.App;

// What the selected stack could do in the region. Many regions show this at once, so it is drawn on the ground, below borders and roads:
// plain green where the stack may pass, striped where it would take the land, and striped in orange where it would fight.
partial class RegionView
{
    static readonly Color open = Palette.signal.faded(.32f);

    // The looks of a region that could be taken, and of one that would be fought for. The stripes of the first are lighter than its ground,
    // those of the second darker, so that the two differ even without their colours.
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
        // The player does not know which units are in the fog, so only show that the region can be reached.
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

    /// <summary>Shows the round mark that says what units would do in the region. It stays hidden if the region is small and seen from
    /// afar. Then there is no room beside its army, and half a mark is less clear than the stripes alone.</summary>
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
