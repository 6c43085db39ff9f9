namespace Orvane.Stage;

/// <summary>Controls of which one is chosen at a time, or as many as `least` and `most` say.</summary>
public sealed class ChoiceGroup
{
    readonly List<Control> members = [];
    readonly List<Control> clicked = [];

    public int least { get; set; } = 1;

    /// <summary>One too many lets go of the first.</summary>
    public int most { get; set; } = 1;

    /// <summary>A click on the chosen one lets go of it.</summary>
    public bool mayBeEmpty
    {
        get => least == 0;
        init => least = value ? 0 : 1;
    }

    /// <summary>Called when the user has changed the choice, with the control that was clicked or null when it was let go.</summary>
    public Action<Control?>? changed { get; set; }

    /// <summary>Still known after the screen has closed; a row taken out of its list does not count any more.</summary>
    public Control? chosen => members.Find(one => one.chosen && !isGone(one));

    /// <summary>In the order in which they were clicked.</summary>
    public IReadOnlyList<Control> allChosen =>
        [.. members.Where(one => one.chosen && !isGone(one)).OrderBy(one => clicked.LastIndexOf(one))];

    public int missing => Math.Max(0, least - allChosen.Count);
    public bool isComplete => allChosen.Count >= least && allChosen.Count <= most;

    /// <summary>As if clicked. Without the notice: set `chosen` of the members.</summary>
    public void choose(Control? control)
    {
        if (control is { chosen: true })
        {
            // Of several a choice can always be taken back: the last word is that of the button which confirms them.
            if (most == 1 && least == 1)
                return;
            (control.chosen, control) = (false, null);
        }
        else if (control != null)
        {
            if (most < 1)
                return;
            foreach (var surplus in allChosen.Take(allChosen.Count + 1 - most))
                surplus.chosen = false;
            clicked.RemoveAll(one => one == control || !one.chosen);
            clicked.Add(control);
            control.chosen = true;
        }
        else
            foreach (var one in members)
                one.chosen = false;
        changed?.Invoke(control);
    }

    internal void join(Control control)
    {
        members.RemoveAll(isGone);
        members.Add(control);
    }

    static bool isGone(Control control) => control is { life: > 0, stage: null, screen: null };

    internal void leave(Control control) => members.Remove(control);
}
