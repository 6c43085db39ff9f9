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
    public Control? chosen => members.Find(one => one.chosen);

    /// As if clicked. Without the notice: set `chosen` of the members.
    public void choose(Control? control)
    {
        var last = chosen;
        if (control == last)
        {
            if (!mayBeEmpty || control == null) return;
            control = null;
        }
        foreach (var one in members) one.chosen = one == control;
        changed?.Invoke(control);
    }

    internal void join(Control control) => members.Add(control);
    internal void leave(Control control) => members.Remove(control);
}
