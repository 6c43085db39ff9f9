namespace Orvane.Stage;

/// <summary>Controls of which the user chooses one, or as many as `least` and `most` say.</summary>
public sealed class ChoiceGroup
{
    readonly List<Control> members = [];
    readonly List<Control> clicked = [];

    public int least { get; set; } = 1;

    /// <summary>If the user chooses one too many, the first one is no longer chosen.</summary>
    public int most { get; set; } = 1;

    /// <summary>Whether a click on the chosen control takes the choice back.</summary>
    public bool mayBeEmpty
    {
        get => least == 0;
        init => least = value ? 0 : 1;
    }

    /// <summary>Called when the user has changed the choice, with the control that was chosen, or null if one was taken back.</summary>
    public Action<Control?>? changed { get; set; }

    /// <summary>The chosen control, or null. It is still known after the screen has closed, but a row that was removed from
    /// its list does not count any more.</summary>
    public Control? chosen => members.Find(one => one.chosen && !isGone(one));

    /// <summary>The chosen controls, in the order in which they were clicked.</summary>
    public IReadOnlyList<Control> allChosen =>
        [.. members.Where(one => one.chosen && !isGone(one)).OrderBy(one => clicked.LastIndexOf(one))];

    public int missing => Math.Max(0, least - allChosen.Count);
    public bool isComplete => allChosen.Count >= least && allChosen.Count <= most;

    /// <summary>Acts like a click on the control. Null takes every choice back. To avoid the call of `changed`, set
    /// `chosen` of the members instead.</summary>
    public void choose(Control? control)
    {
        if (control is { chosen: true })
        {
            // A single choice that is required cannot be taken back, only replaced. Several can, because a button confirms them later.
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
