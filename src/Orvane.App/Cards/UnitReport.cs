namespace Orvane.App;

/// <summary>Shows which units have been changed by a card, until the player presses the button.</summary>
sealed class UnitReport : Column
{
    readonly TaskCompletionSource over = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public UnitReport(string title, string doneText, IEnumerable<QV_Unit> units)
    {
        anchor = Anchor.topRight;
        margin = new(0, 76, 16, 0);
        width = 346;
        padding = new(20, 16, 20, 20);
        gap = 12;
        surface = GameTheme.panel;
        var list = new UnitList(UnitForm.Line, columns: 1, gap: 6) { choice = UnitChoice.None, stretch = Stretch.Width };
        List<QV_Unit> all = [.. units];
        list.height = Math.Min(7, all.Count) * 56 - 6;
        list.show(all);
        children.Add([
            new Label(title) { font = Cuts.heading },
            list,
            new NextPhaseButton(doneText, () => over.TrySetResult())
            {
                allowAIAutoPass = true,
                activateOnReturnKey = true,
                icon = "",
                stretch = Stretch.Width,
            },
        ]);
    }

    public Task answer => over.Task;

    protected override void vanished(StageRoot stage) => over.TrySetResult();
}
