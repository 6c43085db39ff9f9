namespace Orvane.App;

// Draws marches with the keyboard while Shift is held. An arrow key moves the selected stack to the next region in its direction, and Page
// Up and Page Down choose another neighbour. The space bar chooses a stack or town to enter there. Return gives the order.
partial class Map
{
    /// <summary>Handles Return and Escape while the player draws a march with the keyboard: Return gives the order, and Escape cancels the
    /// march. False if no march is being drawn like this, or if another key was pressed.</summary>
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

    /// <summary>The last region of the march that the player is drawing with the keyboard. Null if there is no such march.</summary>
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

    /// <summary>Moves the text about a march that is drawn with the keyboard to the last region of this march. Needed in every frame,
    /// because the map may be moving.</summary>
    void placeKeyTip()
    {
        if (load is March { isLedByKeys: true } march)
            placeTip(march, windowPlace(march.head.position) / stage!.scale);
    }

    /// <summary>Returns the march that the player is drawing with the keyboard, or begins a new one. Null when the stack cannot move
    /// now.</summary>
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

    /// <summary>Returns the neighbour of a region that lies in this direction. Null when there is none.</summary>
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
