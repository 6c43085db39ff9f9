namespace Orvane.Stage;

/// Controls of which one is chosen at a time, or as many as `least` and `most` say.
public sealed class ChoiceGroup
{
    readonly List<Control> members = [];
    readonly List<Control> clicked = [];

    public int least { get; set; } = 1;

    /// One too many lets go of the first.
    public int most { get; set; } = 1;

    /// A click on the chosen one lets go of it.
    public bool mayBeEmpty
    {
        get => least == 0;
        init => least = value ? 0 : 1;
    }

    /// Called when the user has changed the choice, with the control that was clicked or null when it was let go.
    public Action<Control?>? changed { get; set; }

    /// Still known after the screen has closed; a row taken out of its list does not count any more.
    public Control? chosen => members.Find(one => one.chosen && !isGone(one));

    /// In the order in which they were clicked.
    public IReadOnlyList<Control> allChosen =>
        [.. members.Where(one => one.chosen && !isGone(one)).OrderBy(one => clicked.LastIndexOf(one))];

    public int missing => Math.Max(0, least - allChosen.Count);
    public bool isComplete => allChosen.Count >= least && allChosen.Count <= most;

    /// As if clicked. Without the notice: set `chosen` of the members.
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
