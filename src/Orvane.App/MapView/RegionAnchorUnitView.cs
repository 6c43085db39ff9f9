using System.Diagnostics.CodeAnalysis;

namespace Orvane.App;

/// <summary>A counter on the map. It shows the stack at one of the places for stacks in a region, or units that can leave their town or
/// ship.</summary>
sealed class RegionAnchorUnitView : CounterFace
{
    // The sizes of counters. In a phase in which units move, stacks of the player that cannot move are shown smaller.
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

    /// <summary>What the units of this counter are in: a place for stacks in the region, a town or a ship.</summary>
    public object host { get; }

    float ownSize => host is RegionAnchorUnit ? 1 : guestFactor;

    public float usualSize { get; private set; }

    /// <summary>The units that the counter showed at its last update.</summary>
    public QV_UnitStack units { get; private set; } = new();

    public QV_NationSide? owner { get; private set; }

    /// <summary>Whether the counter showed this unit at its last update. The unit may have moved away since.</summary>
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

    /// <summary>Shows or hides the counter. In the fog of war, players see only their own counters.</summary>
    public void updateOpacity(bool withFade)
    {
        bool seen = !regionView.isUnderFOW || owner != null && owner == map.watcher;
        // Does nothing if the counter is already shown or hidden, or is just fading in or out.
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

    /// <summary>Draws an outline around the counter while the player can choose it, for example as the target of a card.</summary>
    public void setSelectable(bool selectable) => (isSelectable, highlight) = (selectable, selectable ? Palette.signal : null);

    public bool isSelectable { get; private set; }

    /// <summary>Draws an outline in this colour around the counter, to show that the dragged units can be dropped onto it: they would join
    /// the stack or board the ship. Null removes the outline.</summary>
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

    /// <summary>Makes an outline around the counter flash this many times, to draw the player's attention to it. With a negative number, it
    /// flashes until this is called with 0.</summary>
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
