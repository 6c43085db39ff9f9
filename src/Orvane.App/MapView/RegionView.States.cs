namespace Orvane.App;

// Washes, bands, stripes and fog over the ground. The hues of the states are the game's own; here they are laid on lightly.
partial class RegionView
{
    static readonly Color fogColor = Palette.hex(0xB4C0BD).faded(.66f),
        fogLines = Palette.hex(0x7F918F).faded(.45f);

    // Made when first needed and then kept: cutting an outline into triangles takes its time.
    MapArea? stateArea,
        stripeArea,
        fogArea,
        chosenArea,
        pointedArea;
    Node? stateMark;
    Vector2[]? smoothed;

    // A band that followed every bend of the border would fray in its corners. The long straight edges of the chart
    // come in short pieces, or its corners would be cut off.
    internal Vector2[] smooth => smoothed ??= Outline.thin(Outline.smooth(Outline.roughen(outline, 6, strength: 0), passes: 2), 3.2f);

    public RegionState selectState { get; private set; }

    /// <summary>An army that is lifted marks all regions at once: what that
    /// needs is made before, in frames that have time for it.</summary>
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

    /// <summary>`broken` marks what is only passed on the way. On a march the words beside the pointer tell what the icon would.</summary>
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

    /// <summary>Where a mark lies within the band, the upper places first.</summary>
    List<Vector2> corners => field ??= Outline.strew(plainOutline, 5, 5 + markSize.X / 2, 0);

    /// <summary>Whose names and counters may reach over here.</summary>
    RegionView[] near => field ??= [.. map.views.Where(view => view.bounds.grow(25).meets(bounds))];

    /// <summary>Where a mark hides nothing and nothing hides it: near the upper edge when there is a choice.</summary>
    Vector2 freeCorner() => freeCorner(out _);

    /// <param name="least">How much of it is hidden all the same, in units of the map.</param>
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

    /// <summary>The ground brightens; what is printed on it stays as it is.</summary>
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

    // Whom a port or a beach lets through is told also from afar: fleets are led over half the map.
    readonly List<Node> landings = [];

    /// <summary>The chosen stack stands here: a white band, and on each border what it costs to cross it.</summary>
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
                bool isLanding = connection.hasPort() || connection.naturalType == NaturalType.Beach;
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

    /// <summary>Parallel bands over the region, in degrees from level: missing supply, what a turn has brought.</summary>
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

    // Whose a region is, everybody knows: where the map is to show it, the fog keeps only its lines.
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
