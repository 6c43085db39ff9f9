namespace Orvane.Stage;

/// Controls of which one is chosen at a time.
public sealed class ChoiceGroup
{
    readonly List<Control> members = [];

    /// A click on the chosen one lets go of it.
    public bool mayBeEmpty { get; init; }

    /// Called when the user has changed the choice; null when none is left.
    public Action<Control?>? changed { get; set; }

    public IReadOnlyList<Control> all => members;

    /// Still known after the screen has closed; a row taken out of its list does not count any more.
    public Control? chosen => members.Find(one => one.chosen && !isGone(one));

    /// As if clicked. Without the notice: set `chosen` of the members.
    public void choose(Control? control)
    {
        var last = chosen;
        if (control == last)
        {
            if (!mayBeEmpty || control == null)
                return;
            control = null;
        }
        foreach (var one in members)
            one.chosen = one == control;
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
