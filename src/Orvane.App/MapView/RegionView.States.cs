namespace Orvane.App;

// Marks regions with colours, bands and stripes, and covers them with the fog of war.
partial class RegionView
{
    static readonly Color fogColor = Palette.hex(0xB4C0BD).faded(.66f),
        fogLines = Palette.hex(0x7F918F).faded(.45f);

    // Shapes for marks on the region. Each is created when it is needed for the first time, because that is slow, and is kept after that.
    MapArea? stateArea,
        stripeArea,
        fogArea,
        chosenArea,
        pointedArea;
    Node? stateMark;
    Vector2[]? smoothed;

    // The outline of the region without its small bends. Coloured bands follow this outline, because they would look frayed otherwise.
    internal Vector2[] smooth => smoothed ??= Outline.thin(Outline.smooth(Outline.roughen(outline, 6, strength: 0), passes: 2), 3.2f);

    public RegionState selectState { get; private set; }

    /// <summary>Creates the shapes with which the region can be marked. Called in frames that have time left, because all regions are
    /// marked at the same moment when the player picks up an army.</summary>
    internal void foresee()
    {
        stateArea ??= map.overlay.add(
            new MapArea(smooth)
            {
                order = GroundOrder.states,
                touchable = false,
                visible = false,
                wash = washOf(Color.White),
                bands = MapBands.state(Color.White),
            }
        );
        stateArea.prepare();
        foreseeReach();
        _ = corners;
        _ = near;
    }

    static Color washOf(Color hue) => hue.faded(.25f);

    /// <summary>Marks the region with a colour and an icon, for example to show that the selected stack would have to fight there. `broken`
    /// is for regions that a march only crosses. With `onMarch` there is no icon, because the text beside the pointer already explains the
    /// mark.</summary>
    public void setSelectState(RegionState state, bool broken = false, bool onMarch = false)
    {
        if (selectState == state && (state == RegionState.None || broken == isBroken))
            return;
        (selectState, isBroken) = (state, broken);
        stateMark?.remove();
        stateMark = null;
        if (StateLook.colorForState(state) is not { } hue)
        {
            if (stateArea != null)
                stateArea.visible = false;
            return;
        }
        foresee();
        stateArea!.visible = true;
        stateArea.wash =
            broken ? hue.faded(.14f)
            : state == RegionState.Selected ? hue.faded(.08f)
            : washOf(hue);
        stateArea.bands = MapBands.state(hue, broken);
        if (!onMarch && StateIcons.of(state) is { } icon)
            stateMark = map.crossings.add(new IconDisc(icon, hue) { position = freeCorner() });
    }

    static readonly Vector2 markSize = new(30 * Terrain.pixel);

    /// <summary>Possible places for an icon near the border of the region, the upper ones first.</summary>
    List<Vector2> corners => field ??= Outline.strew(plainOutline, 5, 5 + markSize.X / 2, 0);

    /// <summary>All regions that are so close that their names and counters may extend into this one.</summary>
    RegionView[] near => field ??= [.. map.views.Where(view => view.bounds.grow(25).meets(bounds))];

    /// <summary>Returns a place near the border of the region where an icon covers no name or counter, if there is one.</summary>
    Vector2 freeCorner() => freeCorner(out _);

    /// <param name="least">How much of the icon is covered even at the best place, as an area in map units.</param>
    Vector2 freeCorner(out float least)
    {
        (var best, least) = (position, float.MaxValue);
        foreach (var place in corners)
        {
            var room = new Rect(place - markSize / 2, markSize);
            float hidden = 0;
            foreach (var view in near)
                hidden += view.covered(room);
            if (hidden < least)
                (best, least) = (place, hidden);
            if (hidden == 0)
                break;
        }
        return best;
    }

    bool isBroken;

    /// <summary>Makes the region brighter while the pointer is over it.</summary>
    public void setPointedAt(bool state)
    {
        if (state && region.playable)
            pointedArea ??= map.ground.add(
                new MapArea(outline)
                {
                    order = GroundOrder.pointed,
                    touchable = false,
                    wash = Color.White.faded(.22f),
                }
            );
        if (pointedArea != null)
            pointedArea.visible = state;
    }

    readonly List<Node> ways = [];

    // Icons for ports, beaches and straits along the borders of the region. They stay visible when the map is zoomed out, because fleets can
    // cross half the map, and because nothing else shows that an army can cross a strait.
    readonly List<Node> landings = [];

    /// <summary>Marks the region of the selected stack with a white band. Icons on its borders show where there is a road, a river or a
    /// port.</summary>
    public void setChosen(bool state)
    {
        foreach (var way in ways.Concat(landings))
            way.remove();
        ways.Clear();
        landings.Clear();
        if (state)
            chosenArea ??= map.overlay.add(
                new MapArea(smooth)
                {
                    order = GroundOrder.states,
                    touchable = false,
                    bands = MapBands.state(Color.White),
                }
            );
        if (chosenArea != null)
            chosenArea.visible = state;
        if (!state)
            return;
        foreach (var connection in region.connections ?? [])
            if (StateIcons.of(connection) is { } icon && map.regionViewFor(connection.connectedRegion(region)) is { } other)
            {
                bool isLanding = connection.hasPort() || connection.naturalType is NaturalType.Beach or NaturalType.Strait;
                (isLanding ? landings : ways).Add(
                    map.crossings.add(
                        new IconDisc(icon, radius: 15)
                        {
                            position = map.markBetween(this, other),
                            touchable = false,
                            visible = isLanding || !map.isSeenFromAfar,
                        }
                    )
                );
            }
    }

    static readonly Color battleGrey = Palette.hex(0x8A938C).faded(.6f);

    (Color color, float degrees)? ownStripes;

    /// <summary>Draws parallel stripes over the region, for example because it has no supply. They are horizontal at 0 degrees.</summary>
    public void setStripes(Color color, float degrees = 45)
    {
        ownStripes = (color, degrees);
        showStripes();
    }

    public void clearStripes()
    {
        ownStripes = null;
        showStripes();
    }

    void showStripes()
    {
        if ((ownStripes ?? (isInBattle && !isUnderFOW ? (battleGrey, 45) : null)) is not { } shown)
        {
            if (stripeArea != null)
                stripeArea.visible = false;
            return;
        }
        stripeArea ??= map.overlay.add(new MapArea(outline) { order = GroundOrder.stripes, touchable = false });
        stripeArea.visible = true;
        stripeArea.stripes = new(shown.color, 6 * Terrain.pixel, 8 * Terrain.pixel, shown.degrees);
    }

    public bool isUnderFOW { get; private set; }

    // The colour of the fog of war. It is transparent while the map shows who holds each region, because that is no secret.
    Color fogWash => sideColorOn ? default : fogColor;

    public void applyFOW(bool withFade) => setFOW(true, withFade);

    public void removeFOW(bool withFade) => setFOW(false, withFade);

    void setFOW(bool state, bool withFade)
    {
        region.setFOW(state);
        if (isUnderFOW != state)
        {
            isUnderFOW = state;
            if (state)
                fogArea ??= map.overlay.add(
                    new MapArea(outline)
                    {
                        order = GroundOrder.fog,
                        touchable = false,
                        wash = fogWash,
                        stripes = new(fogLines, 1.2f * Terrain.pixel, 10 * Terrain.pixel, -45),
                        alpha = 0,
                    }
                );
            if (fogArea is { } fog)
            {
                if (state)
                    fog.visible = true;
                if (withFade)
                    fog.fadeTo(state ? 1 : 0, GameTheme.guiCommonFadeTime).then(() => fog.visible = isUnderFOW);
                else
                {
                    fog.stopTweens();
                    (fog.alpha, fog.visible) = (state ? 1 : 0, state);
                }
            }
            updateMarks();
            structureView?.update();
        }
        foreach (var counter in stacks)
            counter.updateOpacity(withFade);
    }
}
