namespace Orvane.Stage;

/// <summary>A list that can be scrolled, with a row for each item. The user can choose one of them. If the list is sorted or filled again,
/// the same item stays chosen and visible, and keeps the focus.</summary>
public class ChoiceList<T> : ScrollView
    where T : notnull
{
    readonly Column rows = new() { stretch = Stretch.Width };
    readonly ChoiceGroup group = new();
    readonly Func<T, Choice> row;
    readonly Func<T, object> key;
    List<T> shown = [];

    /// <param name="row">Creates the row for an item.</param>
    /// <param name="key">Returns a value by which an item can be recognised, for example its id. It is needed if the list is later filled
    /// with new objects for the same items. Without it, items are compared directly.</param>
    public ChoiceList(Func<T, Choice> row, Func<T, object>? key = null)
    {
        (this.row, this.key) = (row, key ?? (thing => thing));
        stretch = Stretch.Both;
        content = rows;
        group.changed = control => changed?.Invoke(shown[rows.children.IndexOf(control!)]);
    }

    public IReadOnlyList<T> items => shown;

    /// <summary>The room between two rows, in stage units.</summary>
    public float gap
    {
        get => rows.gap;
        init => rows.gap = value;
    }

    /// <summary>Whether a click on a row chooses it. If false, only the row itself reacts to the click.</summary>
    public bool marksChoice { get; set; } = true;

    /// <summary>Called when the user has chosen another item.</summary>
    public Action<T>? changed { get; set; }

    public bool hasChoice => group.chosen != null;

    /// <summary>The chosen item. If there is none, this is null, or the default value for simple types, such as 0 for numbers. Setting it
    /// does not call `changed`.</summary>
    public T? chosen
    {
        get => group.chosen is { } control ? shown[rows.children.IndexOf(control)] : default;
        set
        {
            object? wanted = value == null ? null : key(value);
            for (int i = 0; i < shown.Count; i++)
                ((Choice)rows.children[i]).chosen = wanted != null && key(shown[i]).Equals(wanted);
        }
    }

    public Choice? rowOf(T thing) =>
        shown.FindIndex(one => key(one).Equals(key(thing))) is >= 0 and var at ? (Choice)rows.children[at] : null;

    public void reveal(T thing)
    {
        if (rowOf(thing) is { } found)
            reveal(found);
    }

    public void show(IEnumerable<T> things)
    {
        object? kept = hasChoice ? key(chosen!) : null;
        float? height = group.chosen is { } last && heightOf(last) is var at && at > -last.size.Y && at < size.Y ? at : null;
        bool hasKeys = stage?.keyboard is { showsFocus: true, focus: { } focus } && focus.isInside(rows);
        // If another screen is open in front of this one, this screen has no focus now, but remembers a control that will get the focus
        // back later. After the rows have been replaced, that control must be found again.
        var (focused, part) = partOf(hasKeys ? stage!.keyboard.focus : screen?.lastFocus);

        rows.children.clear();
        shown = [.. things];
        foreach (var thing in shown)
        {
            var next = row(thing);
            if (marksChoice)
            {
                next.group = group;
                next.chosen = kept != null && key(thing).Equals(kept);
            }
            rows.add(next);
        }

        if (stage == null)
            return;
        if (height is { } before && group.chosen is { } now)
        {
            stage.layout();
            offset += new Vector2(0, heightOf(now) - before);
        }
        // Gives the focus to the same row as before, which may now be at another place in the list.
        if (focused == null || shown.FindIndex(thing => key(thing).Equals(focused)) is not (>= 0 and var place))
            return;
        var again = Keyboard.controlsOn(rows.children[place]).ElementAtOrDefault(part) ?? rows.children[place];
        if (hasKeys)
            stage.keyboard.focusOn(again, true);
        else
            screen!.lastFocus = again;
    }

    /// <summary>Returns how far a row is below the upper edge of the visible part. Negative if it is above that edge.</summary>
    float heightOf(Node one) => Vector2.Transform(Vector2.Zero, one.toParent).Y - offset.Y;

    /// <summary>Returns which row contains the node with the focus, as its key, and the number of that node among the controls of the
    /// row.</summary>
    (object? key, int part) partOf(Node? focus)
    {
        if (focus?.isInside(rows) != true)
            return default;
        for (int i = 0; i < shown.Count; i++)
            if (focus.isInside(rows.children[i]))
                return (key(shown[i]), Keyboard.controlsOn(rows.children[i]).IndexOf(focus));
        return default;
    }
}
