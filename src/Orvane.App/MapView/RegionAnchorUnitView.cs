using System.Diagnostics.CodeAnalysis;

namespace Orvane.App;

/// <summary>The counter of the stacks in one slot of a region, or of guests who may leave their host.</summary>
sealed class RegionAnchorUnitView : CounterFace
{
    // While others move, a counter steps back: still readable, but no longer inviting.
    const float minimizeFactor = .87f,
        guestFactor = .72f,
        hovered = 1.075f,
        invitationSeconds = .8f;

    readonly Map map;
    float invitation;
    Tween? inviting;
    HashSet<Guid> shown = [];

    [SetsRequiredMembers]
    public RegionAnchorUnitView(Map map, RegionView regionView, object host)
    {
        this.map = map;
        this.regionView = regionView;
        this.host = host;
        scale = new(usualSize = ownSize);
        side = SideLook.neutral;
        name = "stack";
        entered = () => grow(owner == map.watcher || isSelectable ? hovered : 1);
        left = () => grow(1);
        tipContent = () => map.mayRead ? MapTips.of(this, map) : null;
    }

    public RegionView regionView { get; }

    /// <summary>Its slot; or the structure or the unit that its units are in.</summary>
    public object host { get; }

    float ownSize => host is RegionAnchorUnit ? 1 : guestFactor;

    public float usualSize { get; private set; }

    /// <summary>Who stands here, as last shown.</summary>
    public QV_UnitStack units { get; private set; } = new();

    public QV_NationSide? owner { get; private set; }

    /// <summary>Whether the picture has this unit here; the model may have moved it on.</summary>
    public bool shows(QV_Unit? unit) => unit != null && shown.Contains(unit.id);

    public void update(QV_UnitStack units)
    {
        this.units = units;
        owner = map.sc.nationSides.sideFor(units.nation);
        shown = [.. units.toUnit().Select(unit => unit.id)];
        StackFace.dress(this, units, map);
        updateOpacity(false);
    }

    public void standAt(Vector2 place)
    {
        if (Vector2.DistanceSquared(position, place) < .01f)
            return;
        if (stage == null || !visible)
            position = place;
        else
            moveTo(place, .2f);
    }

    /// <summary>In the fog only one's own counters are seen.</summary>
    public void updateOpacity(bool withFade)
    {
        bool seen = !regionView.isUnderFOW || owner != null && owner == map.watcher;
        // A fade that is on its way there comes to its end.
        if (seen == isRevealed)
            return;
        isRevealed = seen;
        fading?.stop();
        if (!withFade || stage == null)
        {
            (visible, alpha) = (seen, 1);
            return;
        }
        if (seen && !visible)
            (visible, alpha) = (true, 0);
        fading = fadeTo(seen ? 1 : 0, GameTheme.guiCommonFadeTime).then(() => visible = seen);
    }

    bool isRevealed = true;
    Tween? fading;

    /// <summary>Offered for a choice: a steady outline, until it is chosen or withdrawn.</summary>
    public void setSelectable(bool selectable) => (isSelectable, highlight) = (selectable, selectable ? Palette.signal : null);

    public bool isSelectable { get; private set; }

    /// <summary>An outline that tells what letting go here would do.</summary>
    public void setHighlighted(Color? color) => highlight = color ?? (isSelectable ? Palette.signal : null);

    Color? highlight;

    public void setSelected(bool selected)
    {
        chosen = selected;
        order = selected ? 1 : 0;
        if (selected)
            setFlashing(0);
    }

    public void setAllowedMovingDomain(DomainType domain, QV_NationSide? side)
    {
        bool isTheirs = side != null && owner == side,
            may = units.hasMoveDomain(domain);
        usualSize = ownSize * (!isTheirs || domain is DomainType.None or DomainType.All || may ? 1 : minimizeFactor);
        grow(1);
        bool invites =
            isTheirs
            && may
            && domain is not (DomainType.None or DomainType.All)
            && !units.allImmobile(true)
            && (!regionView.region.isInBattle || units.isHidden());
        setFlashing(invites ? 5 : 0);
    }

    void grow(float by) => scaleTo(usualSize * by, .1f, Ease.Linear);

    /// <summary>An outline that comes and goes so many times: this one can be chosen. Negative: until it is told to stop.</summary>
    public void setFlashing(int times)
    {
        inviting?.stop();
        inviting = null;
        invitation = 0;
        if (times == 0 || stage == null)
            return;
        inviting = play(
            Tween.number(0, 1, invitationSeconds, now => invitation = now, Ease.SineInOut, this).backAndForth(times < 0 ? -1 : 2 * times)
        );
    }

    protected override void paint(IPainter painter)
    {
        if (highlight is { } ring)
            painter.roundOutline(area.grow(5), 8, 3.5f, ring);
        if (invitation > .01f)
            painter.roundOutline(area.grow(5), 8, 3.5f, Palette.signal.faded(invitation));
        base.paint(painter);
    }
}
