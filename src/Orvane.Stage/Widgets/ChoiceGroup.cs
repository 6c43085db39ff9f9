namespace Orvane.Stage;

/// <summary>A group of controls from which the user chooses. Usually one of them is chosen. `least` and `most` allow other
/// numbers.</summary>
public sealed class ChoiceGroup
{
    readonly List<Control> members = [];
    readonly List<Control> clicked = [];

    public int least { get; set; } = 1;

    /// <summary>The largest number of controls that can be chosen. If the user chooses another one, the control that was chosen first is no
    /// longer chosen.</summary>
    public int most { get; set; } = 1;

    /// <summary>Whether it is possible that nothing is chosen. A click on the chosen control then cancels the choice.</summary>
    public bool mayBeEmpty
    {
        get => least == 0;
        init => least = value ? 0 : 1;
    }

    /// <summary>Called when the user has chosen a control. The argument is null if the user has cancelled a choice instead.</summary>
    public Action<Control?>? changed { get; set; }

    /// <summary>The chosen control, or null if there is none. It can still be read after the screen has been closed. A row that was removed
    /// from its list does not count.</summary>
    public Control? chosen => members.Find(one => one.chosen && !isGone(one));

    /// <summary>The chosen controls, in the order in which they were clicked.</summary>
    public IReadOnlyList<Control> allChosen =>
        [.. members.Where(one => one.chosen && !isGone(one)).OrderBy(one => clicked.LastIndexOf(one))];

    public int missing => Math.Max(0, least - allChosen.Count);
    public bool isComplete => allChosen.Count >= least && allChosen.Count <= most;

    /// <summary>Chooses a control as if the user had clicked it, and calls `changed`. With null, nothing is chosen any more. To choose
    /// something without calling `changed`, set `chosen` of the controls instead.</summary>
    public void choose(Control? control)
    {
        if (control is { chosen: true })
        {
            // If exactly one control must be chosen, a second click on it changes nothing. In all other cases it cancels the choice, unless
            // it belongs to a double click.
            if (most == 1 && least == 1 || control.stage?.pointer.isDoubleClick == true)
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
