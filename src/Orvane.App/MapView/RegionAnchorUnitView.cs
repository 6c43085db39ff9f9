using System.Diagnostics.CodeAnalysis;

namespace Orvane.App;

/// <summary>The counter of the stacks in one slot of a region, or of units that may leave the structure
/// or transporter that they are in.</summary>
sealed class RegionAnchorUnitView : CounterFace
{
    // In a movement phase, the player's counters that cannot move are smaller: still readable, but less prominent.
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

    /// <summary>The region's slot, or the structure or unit that these units are in.</summary>
    public object host { get; }

    float ownSize => host is RegionAnchorUnit ? 1 : guestFactor;

    public float usualSize { get; private set; }

    /// <summary>The units of this counter, as last shown.</summary>
    public QV_UnitStack units { get; private set; } = new();

    public QV_NationSide? owner { get; private set; }

    /// <summary>Whether the counter shows this unit. The model may already have moved it elsewhere.</summary>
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

    /// <summary>Shows or hides the counter: in the fog, players see only their own.</summary>
    public void updateOpacity(bool withFade)
    {
        bool seen = !regionView.isUnderFOW || owner != null && owner == map.watcher;
        // A fade that already leads there is not interrupted.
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

    /// <summary>Shows a steady outline while the counter can be chosen.</summary>
    public void setSelectable(bool selectable) => (isSelectable, highlight) = (selectable, selectable ? Palette.signal : null);

    public bool isSelectable { get; private set; }

    /// <summary>Shows an outline while units that are dropped here would join this stack or go aboard. Null removes it.</summary>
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

    /// <summary>Lets an outline appear and disappear this many times, to show that the counter can be chosen.
    /// Negative: until this is called with 0.</summary>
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
