namespace Orvane.App;

/// <summary>The units of one side on the field. The first line is nearest to the enemy; behind it are the second
/// line, support units and aircraft.</summary>
sealed class BattleLines : Node
{
    public const float wide = 429;
    const float high = 414,
        pitch = 148,
        top = 31,
        leastRow = 97,
        usualRow = 118;

    static readonly Font heads = new(15.5f, FontWeight.Bold, FontWidth.Condensed);

    readonly BattleController battle;
    readonly BattleRole role;
    readonly List<BattleUnitView> views = [];
    readonly Node headings = new();
    float row = leastRow;
    bool isSmall,
        isTall;

    public BattleLines(BattleController battle, BattleRole role)
    {
        (this.battle, this.role) = (battle, role);
        size = new(wide, high);
        solid = false;
        children.Add(headings);
        foreach (var unit in battle[role].units)
            if (!unit.isLeader)
                add(unit);
        arrangeLines(0);
    }

    public IReadOnlyList<BattleUnitView> all => views;

    /// <summary>The scale of the lines of units: 1 at full size, less in a narrow window. The room that becomes free below smaller lines is
    /// used for the units of a large army.</summary>
    public float part
    {
        set
        {
            if (scale.X == value)
                return;
            scale = new(value);
            isSmall = value < .95f;
            arrangeLines(0);
        }
    }

    float bottom => isSmall ? high / scale.Y : high;

    /// <summary>Opens information about a unit when the player clicks it with the right mouse button. Returns false when there is
    /// none.</summary>
    public Func<object, bool>? infoWanted { get; init; }

    public BattleUnitView? viewOf(QV_Unit? unit) => views.Find(view => view.unit == unit);

    // Returns the domain (land, sea or air) for which the strength of the unit is shown. It is the domain of the battle, unless the unit
    // can hit enemies only in another one.
    DomainType reachOf(QV_Unit unit)
    {
        var targets = battle.playerCombatUnits(battle.otherSide(role), withPanic: false, withDead: false);
        var domains = battle.unitValidTargetDomains(unit, targets) ?? [];
        return domains.Count == 0 || domains.Contains(battle.domain) ? battle.domain : domains[0];
    }

    BattleUnitView add(QV_Unit unit)
    {
        var view = new BattleUnitView(unit, role, reachOf(unit))
        {
            tipContent = () => battle.shown(() => UnitTips.of(new(unit))),
            rightClicked = () => infoWanted?.Invoke(unit),
        };
        views.Add(view);
        children.Add(view);
        return view;
    }

    /// <summary>Shows a unit on the battlefield again that had fled, because its pursuers have caught up with it. It moves there from the
    /// node `from`.</summary>
    public void bringBack(QV_Unit unit, Node from)
    {
        if (viewOf(unit) != null)
            return;
        var view = add(unit);
        arrangeLines(0);
        view.position += view.wayTo(from);
        arrangeLines(.5f);
    }

    /// <summary>Moves a lost or panicked unit from its line to the panel that counts such units, and removes it from the line.</summary>
    public async Task send(BattleUnitView view, Node to)
    {
        views.Remove(view);
        view.order = 200;
        _ = view.scaleTo(.4f, .5f);
        await view.moveTo(view.position + view.wayTo(to), .5f);
        view.remove();
    }

    /// <summary>Arranges the units in lines of three or four. If they do not fit, places them closer together and makes them
    /// smaller.</summary>
    public void arrangeLines(float seconds)
    {
        List<BattleUnitView> fighters = views.FindAll(view => view.unit is { isCombat: true } unit && !flies(unit)),
            support = views.FindAll(view => !view.unit.isCombat && !flies(view.unit)),
            aircraft = views.FindAll(view => flies(view.unit));
        headings.children.clear();
        int behind = support.Count + aircraft.Count,
            ranks = behind == 0 ? 3 : 2,
            perLine = fighters.Count > 3 * ranks || behind > 3 ? 4 : 3;
        bool isCrowd = fighters.Count > ranks * perLine || behind > (aircraft.Count == 0 || support.Count == 0 ? perLine : perLine - 1);
        isTall = isCrowd && isSmall;
        row =
            isTall ? leastRow + BattleUnitView.tall - BattleUnitView.high
            : isCrowd || perLine == 4 ? leastRow
            : usualRow;
        lendGuns(battle.countsGuns ? battle.numVirtualArtilleryUnits(role) : 0);
        if (isCrowd)
        {
            crowd([.. fighters, .. support, .. aircraft], seconds);
            return;
        }
        for (int rank = 0; rank < ranks; rank++)
            line([.. fighters.Skip(rank * perLine).Take(perLine)], rank, titles[rank], weapon, 0, seconds);
        line(support, 2, "Battle_SupportLine", "support", 0, seconds);
        line(aircraft, 2, "Battle_AirLine", "air", perLine - aircraft.Count, seconds);
    }

    /// <summary>Shows below the lines of units how many guns a card has lent to this side. These guns count when the artillery of both
    /// sides is compared. They do not fire, and no units are shown for them.</summary>
    void lendGuns(int count)
    {
        if (count < 1)
            return;
        var look = SideLooks.of(battle[role].nationSide);
        headings.add(
            new Row
            {
                size = new(BattleUnitView.wide, 34),
                position = new(edgeOf(2 * pitch, BattleUnitView.wide), row == usualRow ? high - 34 : bottom + 20),
                gap = 8,
                pack = .5f,
                surface = new Framed(look.color, Palette.edge, 1.5f, 3),
                color = look.figures,
                tip = L.str("Battle_LentGuns"),
                children =
                {
                    new Image(Icons.figure("artillery")) { isIcon = true, size = new(24) },
                    new Label($"+{count}") { font = Cuts.row },
                },
            }
        );
    }

    static readonly string[] titles = ["Battle_FirstLine", "Battle_SecondLine", "Battle_ThirdLine"];

    string weapon => role == BattleRole.Attacker ? "attack" : "defence";

    static bool flies(QV_Unit unit) => unit.mainMoveDomain == DomainType.Air;

    void line(List<BattleUnitView> units, int column, string title, string icon, int from, float seconds)
    {
        if (units.Count == 0)
            return;
        float x = edgeOf(column * pitch, BattleUnitView.wide),
            y = top + from * row;
        for (int i = 0; i < units.Count; i++)
            stand(units[i], new(x, y + i * row), 1, i, seconds);
        head(title, icon, new(x + BattleUnitView.wide / 2, y - top), pitch);
    }

    void head(string title, string icon, Vector2 middle, float room) =>
        headings.add(
            new Row
            {
                gap = room < pitch ? 4 : 6,
                color = Palette.ink,
                anchor = Anchor.topLeft,
                origin = Anchor.top,
                position = middle,
                children =
                {
                    Icons.image(icon, room < pitch ? 14 : 16),
                    new Label(L.str(title))
                    {
                        font = heads,
                        maxWidth = room - 25,
                        overflow = Overflow.Shrink,
                    },
                },
            }
        );

    /// <summary>Places the units of a large army side by side, as large as the room allows. A unit under the pointer grows to its full
    /// size.</summary>
    void crowd(List<BattleUnitView> units, float seconds)
    {
        float size = 1;
        int columns,
            rows;
        do
        {
            size -= .05f;
            columns = (int)((wide + pitch - BattleUnitView.wide) / (pitch * size));
            rows = (int)((bottom - top + leastRow - BattleUnitView.high) / (row * size));
        } while (columns * rows < units.Count && size > .3f);
        for (int i = 0; i < units.Count; i++)
            stand(
                units[i],
                new(edgeOf(i / rows * pitch * size, BattleUnitView.wide * size), top + i % rows * row * size),
                size,
                i % rows,
                seconds
            );
        // Only the first three columns of units have a title. Units that found no room in these are in the columns behind them.
        for (int line = 0; line < titles.Length && line * rows < units.Count && size > .6f; line++)
            head(
                titles[line],
                weapon,
                new(edgeOf(line * pitch * size, BattleUnitView.wide * size) + BattleUnitView.wide * size / 2, 0),
                pitch * size
            );
    }

    // The attacker is on the left of the battlefield. So his first line, which is closest to the enemy, is the one farthest to the right.
    float edgeOf(float fromEnemy, float width) => role == BattleRole.Attacker ? wide - width - fromEnemy : fromEnemy;

    void stand(BattleUnitView view, Vector2 at, float size, int place, float seconds)
    {
        view.lieIn(hasRoomBelow: row == usualRow, isTall, isSmall);
        view.pivot = Anchor.topLeft;
        view.baseScale = size;
        // The die of a unit extends over the unit below. So units further up are drawn in front of those further down.
        view.rank = 20 - place;
        if (seconds > 0)
            view.moveTo(at, seconds);
        else
            view.position = at;
    }
}
