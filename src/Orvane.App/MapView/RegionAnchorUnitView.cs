using System.Diagnostics.CodeAnalysis;

namespace Orvane.App;

/// The counter of the stacks in one slot of a region.
sealed class RegionAnchorUnitView : CounterFace
{
    // While others move, a counter steps back: still readable, but no longer inviting.
    const float minimizeFactor = .87f, hovered = 1.075f, invitationSeconds = .8f;

    readonly Map map;
    float invitation, usualSize = 1;
    Tween? inviting;
    HashSet<Guid> shown = [];

    [SetsRequiredMembers]
    public RegionAnchorUnitView(Map map, RegionView regionView, RegionAnchorUnit slot)
    {
        this.map = map;
        this.regionView = regionView;
        this.slot = slot;
        side = SideLook.neutral;
        name = "stack";
        entered = () => grow(hovered);
        left = () => grow(1);
        tipContent = () => map.mayRead ? MapTips.of(this, map) : null;
    }

    public RegionView regionView { get; }
    public RegionAnchorUnit slot { get; }

    /// Everybody who stands here now, whatever the counter shows yet.
    public QV_UnitStack units => slot.toStack;

    public QV_NationSide? owner { get; private set; }

    /// Whether the picture has this unit here; the model may have moved it on.
    public bool shows(QV_Unit? unit) => unit is not null && shown.Contains(unit.id);

    public void update()
    {
        var units = this.units.withoutDead();
        owner = map.sc.nationSides.sideFor(units.nation);
        shown = [.. units.toUnit().Select(unit => unit.id)];
        StackFace.dress(this, units, map);
        updateOpacity(false);
    }

    /// A move of this counter that is shown now takes its units away from here.
    public void forget(QV_UnitStack gone)
    {
        foreach (var unit in gone) shown.Remove(unit.id);
    }

    public void standAt(Vector2 place)
    {
        if (Vector2.DistanceSquared(position, place) < .01f) return;
        if (stage == null || !visible) position = place;
        else moveTo(place, .2f);
    }

    /// In the fog only one's own counters are seen.
    public void updateOpacity(bool withFade)
    {
        bool seen = !regionView.isUnderFOW || owner != null && owner == map.watcher;
        if (seen == visible && alpha is 0 or 1) return;
        if (!withFade || stage == null)
        {
            (visible, alpha) = (seen, 1);
            return;
        }
        if (seen && !visible) (visible, alpha) = (true, 0);
        fadeTo(seen ? 1 : 0, SharedData.guiCommonFadeTime).then(() => visible = seen);
    }

    public void setSelected(bool selected)
    {
        chosen = selected;
        order = selected ? 1 : 0;
        if (selected) setFlashing(0);
    }

    public void setAllowedMovingDomain(DomainType domain, QV_NationSide? side)
    {
        bool isTheirs = side != null && owner == side, may = slot.canMoveOn(domain) || units.hasMoveDomain(domain) || units.mainMoveDomain == domain;
        usualSize = !isTheirs || domain is DomainType.None or DomainType.All || may ? 1 : minimizeFactor;
        grow(1);
        bool invites = isTheirs && may && domain is not (DomainType.None or DomainType.All) && !units.allImmobile(true) && (!regionView.region.isInBattle || units.isHidden());
        setFlashing(invites ? 5 : 0);
        update();
    }

    void grow(float by) => scaleTo(usualSize * by, .1f, Ease.Linear);

    /// An outline that comes and goes so many times: this one can be chosen. Negative: until it is told to stop.
    public void setFlashing(int times)
    {
        inviting?.stop();
        inviting = null;
        invitation = 0;
        if (times == 0 || stage == null) return;
        inviting = play(Tween.number(0, 1, invitationSeconds, now => invitation = now, Ease.SineInOut, this).backAndForth(times < 0 ? -1 : 2 * times));
    }

    protected override void paint(IPainter painter)
    {
        if (invitation > .01f) painter.roundOutline(area.grow(5), 8, 3.5f, Palette.signal.faded(invitation));
        base.paint(painter);
    }
}
