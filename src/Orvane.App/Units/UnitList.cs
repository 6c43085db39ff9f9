namespace Orvane.App;

enum UnitChoice
{
    None,
    One,
    Several,
}

/// <summary>A list of units, as it is used on all screens. It never changes the war itself. When the player clicks or drops units, the
/// screen must give the orders.</summary>
sealed partial class UnitList : Node
{
    const float rim = 7;
    readonly Node entries;
    readonly ScrollView view;
    readonly Label nobody = new()
    {
        color = Palette.secondary,
        anchor = Anchor.left,
        margin = (14, 0),
        touchable = false,
    };
    readonly UnitForm form;

    /// <summary>Creates a list with this number of columns. If it is 0, all entries are in a single row, which scrolls sideways.</summary>
    public UnitList(UnitForm form = UnitForm.Tile, int columns = 0, float gap = 8)
    {
        this.form = form;
        entries = columns switch
        {
            0 => new Row { gap = gap },
            1 => new Column { gap = gap, stretch = Stretch.Width },
            _ => new Grid { columns = columns, gap = new(gap, gap) },
        };
        // Leaves some room around the entries, because outlines and small icons extend beyond them and would otherwise be cut off.
        entries.padding = rim;
        view = new(entries)
        {
            stretch = Stretch.Both,
            margin = -rim,
            barInset = columns == 0 ? rim : 0,
            scrolls = columns == 0 ? Stretch.Width : Stretch.Height,
        };
        children.Add([view, nobody]);
        accepts = drag => mayTake(drag, null);
        dropped = drag => take(drag, null);
    }

    public UnitChoice choice { get; set; } = UnitChoice.One;

    /// <summary>Called for each entry when it is created and after every change. The screen can set its price and its text here, and
    /// disable it.</summary>
    public Action<StackCounters>? dress { get; init; }

    /// <summary>Called when the player has changed the choice.</summary>
    public Action? chosenChanged { get; set; }

    public Action<StackCounters>? entryClicked { get; set; }

    /// <summary>Called instead of `entryClicked` when the player clicks an entry with Shift. The argument contains all entries from the one
    /// that was clicked last to this one. Used by screens that decide themselves which entries are chosen.</summary>
    public Action<IReadOnlyList<StackCounters>>? stretchClicked { get; set; }

    /// <summary>Whether the entries show the strength of the units on land, at sea or in the air.</summary>
    public DomainType domain
    {
        get;
        set
        {
            field = value;
            update();
        }
    }

    public string emptyText
    {
        get;
        set
        {
            field = value;
            writeEmpty();
        }
    } = "";

    // All entries of the list, including the empty places of units that have been removed from it.
    IEnumerable<StackCounters> places => entries.children.OfType<StackCounters>();

    public IEnumerable<StackCounters> all => places.Where(entry => !entry.isGone);
    public int count => all.Count();
    public StackCounters this[int index] => all.ElementAt(index);

    /// <summary>Whether the list has a place for this unit. That place may be empty, because the unit has been removed.</summary>
    public bool hasPlaceOf(QV_Unit unit) => places.Any(entry => entry.units.contains(unit));

    /// <summary>The units of all entries.</summary>
    public QV_UnitStack units => joined(all);

    /// <summary>The units of the chosen entries.</summary>
    public QV_UnitStack chosen => joined(all.Where(entry => entry.chosen));

    /// <summary>Returns the entry that shows the unit. For a unit on board, this is the entry of its ship.</summary>
    public StackCounters? entryOf(QV_Unit? unit) => all.FirstOrDefault(entry => entry.units.contains(unit, inLoadedToo: true));

    /// <summary>Fills the list with one entry for each unit. If a unit was already in the list, it is still chosen and keeps the
    /// focus.</summary>
    public void show(IEnumerable<QV_Unit> units) => showStacks(units.Select(unit => new QV_UnitStack(unit)));

    public void show(QV_UnitStack units) => show(units.toUnit());

    /// <summary>Shows one entry for each stack.</summary>
    public void showStacks(IEnumerable<QV_UnitStack> stacks)
    {
        var before = places.ToList();
        int place = 0;
        foreach (var stack in stacks.ToArray())
        {
            var entry = before.Find(known => known.units == stack);
            if (entry == null)
                entry = build(stack);
            else
                before.Remove(entry);
            if (place >= entries.children.Count || entries.children[place] != entry)
                entries.children.Insert(place, entry);
            place++;
            redraw(entry);
        }
        foreach (var gone in before)
            gone.remove();
        writeEmpty();
    }

    /// <summary>Updates all entries. Call this after something has changed in the war.</summary>
    public void update()
    {
        foreach (var entry in places)
            redraw(entry);
    }

    public void choose(QV_Unit unit, bool state = true)
    {
        if (entryOf(unit) is { } entry)
            setChosen(entry, state);
    }

    public void chooseNone()
    {
        foreach (var entry in all)
            entry.chosen = false;
    }

    /// <summary>Scrolls the list until the entry with this unit is visible.</summary>
    public void reveal(QV_Unit unit)
    {
        if (entryOf(unit) is { } entry)
            view.reveal(entry, .2f);
    }

    public void showStart() => view.scrollTo(Vector2.Zero);

    protected override void appeared() => writeEmpty();

    static QV_UnitStack joined(IEnumerable<StackCounters> entries) => new(entries.SelectMany(entry => entry.units.toUnit()));

    StackCounters build(QV_UnitStack stack)
    {
        StackCounters? entry = null;
        entry = new(stack, form)
        {
            loadShown = load =>
            {
                load.pressed = holdOn;
                load.dragged = () => lift(load.units);
                load.pointerMoved = _ => scrollAlong();
                load.clicked = () => entry!.click();
                load.rightClicked = () => askAbout(load.units);
            },
            clicked = () => click(entry!),
            pressed = holdOn,
            pointerMoved = _ => scrollAlong(),
            dragged = () => lift(entry!.units),
            accepts = drag => mayTake(drag, entry),
            dropped = drag => take(drag, entry),
            dragEntered = _ => entry!.isOffered = true,
            dragLeft = _ => entry!.isOffered = false,
            rightClicked = () => askAbout(entry!.units),
            keyPressed = press => press is { key: InputManager.askAbout, isPlain: true } && askAbout(entry!.units),
        };
        // In a single column, all entries are as wide as the list.
        if (entries is Column)
            entry.stretch = Stretch.Width;
        return entry;
    }

    /// <summary>Called when the player clicks units with the right mouse button, to get information about them. If this is null, the info
    /// window opens.</summary>
    public Func<QV_UnitStack, bool>? infoWanted { get; set; }

    bool askAbout(QV_UnitStack units) =>
        infoWanted?.Invoke(units)
        ?? screen switch
        {
            GameScene game => game.showInfo(units[0]),
            GUIScene above => above.showInfo(units[0]),
            _ => false,
        };

    void redraw(StackCounters entry)
    {
        entry.face.domain = domain;
        entry.update();
        dress?.Invoke(entry);
    }

    void writeEmpty()
    {
        nobody.text = emptyText == "" ? L.str("General_NoUnitWarning") : emptyText;
        nobody.visible = count == 0;
        // If only empty places are left, their frames would show behind the text.
        entries.visible = !nobody.visible;
    }

    void click(StackCounters entry)
    {
        // The second click of a double click would undo the first one.
        bool isMeant = !(hasScrolled && !stage!.pointer.isClicking) && !(stage!.pointer.isDoubleClick && entry == last);
        hasScrolled = false;
        if (!isMeant)
            return;
        // A click with Shift chooses all entries from the last clicked one to this one, so that large stacks are quickly divided.
        StackCounters[]? stretch = stage!.keyboard.shift && last?.parent == entries ? [.. range(last, entry)] : null;
        last = entry;
        if (choice != UnitChoice.None)
        {
            if (choice == UnitChoice.Several && stretch != null)
                foreach (var between in stretch)
                    between.chosen = true;
            else
                setChosen(entry, !entry.chosen);
            chosenChanged?.Invoke();
        }
        if (stretch != null && stretchClicked != null)
            stretchClicked(stretch);
        else
            entryClicked?.Invoke(entry);
    }

    StackCounters? last;

    IEnumerable<StackCounters> range(StackCounters one, StackCounters other)
    {
        int from = entries.children.IndexOf(one),
            to = entries.children.IndexOf(other);
        var between = places.Skip(Math.Min(from, to)).Take(Math.Abs(to - from) + 1);
        return from <= to ? between : between.Reverse();
    }

    void setChosen(StackCounters entry, bool state)
    {
        if (choice == UnitChoice.One && state)
            chooseNone();
        entry.chosen = state;
    }
}
