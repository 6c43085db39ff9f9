namespace Orvane.App;

// Marches by keyboard. With Shift held, the arrow keys lead the selected stack from region to region, Page Up and Page Down choose a
// neighbour between these directions, and the space bar chooses other units or a town to join there. Return gives the order.
partial class Map
{
    /// <summary>Ends a march that is drawn by keyboard when Return or Escape is pressed,
    /// wherever the focus is. False when the key has nothing to do with that.</summary>
    public bool endsMarch(KeyPress press)
    {
        if (press.key is not (Keys.Enter or Keys.Escape) || press.control || press.alt || !userInteractions)
            return false;
        if (load is not March { isLedByKeys: true } march)
            return false;
        if (press.key == Keys.Enter)
            march.letGo();
        putDown();
        return true;
    }

    /// <summary>The region to which keys have led the march so far. Null if no march is led by keys.</summary>
    public RegionView? headByKeys => load is March { isLedByKeys: true } march ? march.head : null;

    public bool marchBy(KeyPress press)
    {
        if (press is not { shift: true, control: false, alt: false } || !userInteractions || selectedUnitView is not { } chosen)
            return false;
        var way = press.way;
        if (way == default && press.key is not (Keys.Space or Keys.PageUp or Keys.PageDown) || ledByKeys(chosen) is not { } march)
            return false;

        if (way != default && nextOnWay(march.foothold, way) is { } next)
            march.step(next);
        else if (press.key is Keys.PageUp or Keys.PageDown)
            march.turn(press.key == Keys.PageDown ? 1 : -1);
        else if (press.key == Keys.Space)
            march.nextTarget();
        if (!isInView(march.head.position) || isBelowPanel(march.head.position))
            moveTo(march.head.position).unawaited();
        placeKeyTip();
        return true;
    }

    /// <summary>Keeps the tip at the head of a march that is drawn by keyboard, even while the map moves.</summary>
    void placeKeyTip()
    {
        if (load is March { isLedByKeys: true } march)
            placeTip(march, windowPlace(march.head.position) / stage!.scale);
    }

    /// <summary>Returns the march that was begun by keyboard, or a new one that is still in the stack's region. Null
    /// when the stack cannot march now.</summary>
    March? ledByKeys(RegionAnchorUnitView chosen)
    {
        if (load is March { isLedByKeys: true } begun)
            return begun;
        if (load != null || !isMovable(chosen) || March.of(chosen.units, this) is not { } march)
            return null;
        carry(march);
        march.step(chosen.regionView);
        return march;
    }

    /// <summary>Returns the neighbour that is closest to this direction, or null when there is none.</summary>
    RegionView? nextOnWay(RegionView from, Vector2 way)
    {
        const float aside = .3f;
        return from
            .region.neighbours.Select(regionViewFor)
            .OfType<RegionView>()
            .Select(view => (view, share: Vector2.Dot(Vector2.Normalize(view.position - from.position), way)))
            .Where(one => one.share > aside)
            .OrderByDescending(one => one.share)
            .FirstOrDefault()
            .view;
    }
}
