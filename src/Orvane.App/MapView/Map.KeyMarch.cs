namespace Orvane.App;

// Marches without a mouse: with Shift held, the arrows lead the chosen stack from region to region, Page Up and Page Down turn to the regions
// between them, the space bar looks for others to join, and Return lets it go.
partial class Map
{
    /// <summary>Return and Escape belong to the march as long as it is drawn, wherever the focus is.</summary>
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

    /// <summary>No pointer leads it: it stays with the march's head, also while the map moves below.</summary>
    void placeKeyTip()
    {
        if (load is March { isLedByKeys: true } march)
            placeTip(march, windowPlace(march.head.position) / stage!.scale);
    }

    /// <summary>The march that keys have begun, or a new one that still stands where the stack does.</summary>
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

    /// <summary>The neighbour that lies most in that direction.</summary>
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
