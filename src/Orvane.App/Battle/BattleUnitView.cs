namespace Orvane.App;

/// <summary>A unit on the battlefield, with the die that it has just rolled. It has a bright outline while it fires. The outline pulses
/// while the player can choose the unit.</summary>
sealed class BattleUnitView : Control
{
    public const float wide = 133,
        high = 89,
        tall = 113;
    const float pulse = 1.6f,
        step = .2f,
        keptOut = .2f,
        tucked = 8;

    static readonly Font words = new(15.5f, FontWeight.Bold, FontWidth.Condensed);
    static readonly ISurface rim = new Drawn(paintRim, 6);

    readonly UnitFace face;
    readonly DieFace die = new() { size = new(33, 37) };
    readonly Label result = new() { font = words, anchor = Anchor.center };
    readonly Image sign = new()
    {
        isIcon = true,
        size = new(18),
        anchor = Anchor.center,
        visible = false,
    };
    readonly Node plate,
        card,
        glow;
    readonly Row shot;

    public BattleUnitView(QV_Unit unit, BattleRole role, DomainType domain)
    {
        (this.unit, this.role) = (unit, role);
        name = unit.name;
        size = new(wide, high);
        look = new()
        {
            height = 0,
            padding = 0,
            pressShift = default,
            focus = rim,
        };
        face = new(UnitForm.Battle)
        {
            isOnTheRight = role == BattleRole.Defender,
            role = role,
            domain = domain,
        };
        plate = new()
        {
            height = 22,
            // The plate with the result of the shot continues below the die, so that there is no gap between the plate and the die.
            padding = new(5, 0, 5 + tucked, 0),
            children = { result, sign },
        };
        shot = new()
        {
            gap = -tucked,
            visible = false,
            solid = true,
            anchor = Anchor.topRight,
            pivot = Anchor.topRight,
            children = { plate, die },
        };
        // The die and its result are drawn in front of the bright outline of the unit, so that they remain readable.
        glow = new Node
        {
            size = new(wide, high),
            touchable = false,
            surface = new Drawn(paintGlow, 6),
        };
        card = new() { size = new(wide, high), children = { face, glow, shot } };
        children.Add(card);
        tipDelay = .8f;
        entered = () => lift(true);
        left = () => lift(false);
        keyPressed = showFirst;
        face.show(unit);
        showPresence();
    }

    public QV_Unit unit { get; }
    public BattleRole role { get; }

    /// <summary>Whether the die of this unit is being rolled.</summary>
    public bool isFiring { get; set; }

    /// <summary>Called when the player has chosen this unit to panic or to take a loss. Null while it cannot be chosen.</summary>
    public Action<BattleUnitView>? offered
    {
        get;
        set
        {
            field = value;
            face.isOnOffer = value != null;
        }
    }

    /// <summary>Called when the player clicks this unit while it cannot be chosen.</summary>
    public Action<BattleUnitView>? clickedEarly { get; set; }

    public override bool canFocus => offered != null;

    /// <summary>Handles Return and Space, which also end pauses: the first press only shows which unit has the focus, so that no unit is
    /// chosen by mistake. Arrow keys move the focus to the next unit that can be chosen.</summary>
    bool showFirst(KeyPress press)
    {
        if (offered != null && stage!.keyboard.lead(press, parent!))
            return true;
        if (offered == null || press.key is not (Keys.Enter or Keys.Space) || stage!.keyboard.showsFocus)
            return false;
        stage.keyboard.focusOn(this, show: true);
        return true;
    }

    protected override void onClick()
    {
        if (offered is not { } choose)
        {
            clickedEarly?.Invoke(this);
            return;
        }
        base.onClick();
        choose(this);
    }

    /// <summary>True, because a click on a unit must not reach the battlefield behind it, where it would end the current pause.</summary>
    protected override bool stopsPointer => true;

    /// <summary>Places the die and its result below the unit. If there is no room, they cover the unit's strength, which is not needed
    /// after the shot. If the text of the result would be too small to read, an icon replaces it.</summary>
    public void lieIn(bool hasRoomBelow, bool isTall, bool isSmall)
    {
        bool hasSign = isTall || isSmall && !hasRoomBelow;
        face.isTall = isTall;
        size = card.size = glow.size = face.size;
        (result.visible, sign.visible) = (!hasSign, hasSign);
        plate.minWidth = tucked + (hasSign ? 27 : 56);
        shot.scale = new(
            isTall ? 1.3f
            : hasRoomBelow ? 1
            : hasSign ? .92f
            : .84f
        );
        shot.position = new(2, hasRoomBelow ? high - 8 : 0);
    }

    public void update()
    {
        face.update();
        showPresence();
    }

    /// <summary>Makes the unit almost transparent if a card prevents it from taking part in the battle.</summary>
    void showPresence() => face.alpha = unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle) ? keptOut : 1;

    public void showShot(int value, AttackResultType fell)
    {
        (die.value, shot.visible) = (value, true);
        (string text, string icon, plate.surface, plate.color) = fell switch
        {
            AttackResultType.Hit => ("Battle_Face_Hit", "attack", framed(Palette.paper), Palette.ink),
            AttackResultType.Panic => ("Battle_Face_Panic", "panic", framed(Palette.alarm), Palette.ink),
            _ => ("Battle_Face_Miss", "close", framed(Palette.hex(0x4A5F59)), Palette.paper),
        };
        result.text = L.str(text);
        sign.show(Icons.path(icon));
    }

    public void hideShot() => shot.visible = false;

    /// <summary>Moves the unit towards the enemy while it fires.</summary>
    /// <param name="tells">Whether the shot has an effect. If it has none, the unit only shakes and does not move.</param>
    /// <param name="mistaken">Whether the shot hits the unit's own side. The unit then moves backward.</param>
    public async Task fire(bool tells, bool mistaken)
    {
        float forward = role == BattleRole.Attacker != mistaken ? 1 : -1;
        var home = position;
        if (tells)
            await moveTo(home + new Vector2(26 * forward, 0), step);
        await shake(5, step);
        position = tells ? home + new Vector2(26 * forward, 0) : home;
        if (tells)
            await moveTo(home, step);
    }

    public const float suffersFor = .5f;

    public async Task suffer()
    {
        var home = position;
        await shake(6, suffersFor);
        position = home;
    }

    // A unit that gets the focus by a key grows, as under the pointer, so that its name can be read in a crowd.
    protected override void onFocus() => lift(stage!.keyboard.showsFocus);

    protected override void onFocusLost() => lift(false);

    void lift(bool up)
    {
        order = up ? 100 : rank;
        scaleTo(up ? MathF.Max(1, baseScale) * 1.1f : baseScale, .1f);
    }

    /// <summary>Decides which of two overlapping units is drawn in front: the one with the higher rank.</summary>
    public int rank
    {
        get;
        set => order = field = value;
    }

    /// <summary>The scale of the unit while the pointer is not on it. It is below 1 if there are so many units that they must be
    /// smaller.</summary>
    public float baseScale
    {
        get;
        set
        {
            field = value;
            scale = new(value);
        }
    } = 1;

    protected override float bleed => 20;

    void paintGlow(IPainter painter, Rect area)
    {
        if (isFiring)
            rim.paint(painter, area);
        else if (offered != null)
        {
            float before = painter.alpha;
            painter.alpha = before * (.6f - .4f * MathF.Cos((float)stage!.seconds * MathF.Tau / pulse));
            rim.paint(painter, area);
            painter.alpha = before;
        }
    }

    static Framed framed(Color fill) => new(fill, Palette.ink, 1.5f);

    static void paintRim(IPainter painter, Rect area)
    {
        painter.roundOutline(area.grow(5.5f), 5, 1.5f, Palette.edge);
        painter.roundOutline(area.grow(4), 4, 3.5f, Palette.signal);
    }
}
