namespace Orvane.App;

/// <summary>A text that appears beside the pointer. If the pointer stays there for 1.5 seconds, a longer explanation is added.</summary>
sealed class Tooltip : Label
{
    const float advancedShowTimeDelay = 1.5f;

    readonly string brief,
        advancedText;

    Tooltip(string text, string advancedText)
        : base(advancedText == "" ? text : text + "\n...")
    {
        (brief, this.advancedText) = (text, advancedText);
        font = Cuts.note;
        wrap = true;
        maxWidth = 400;
    }

    /// <summary>Returns a function that creates the tooltip of a node, to be set as its `tipContent`. Both texts are requested each time
    /// the tooltip opens, so they are always up to date.</summary>
    public static Func<Node?> of(Func<string> text, Func<string>? advancedText = null) =>
        () => text() is { Length: > 0 } now ? new Tooltip(now, advancedText?.Invoke() ?? "") : null;

    public static Func<Node?> of(string text, string advancedText = "") => of(() => text, () => advancedText);

    protected override void appeared()
    {
        base.appeared();
        if (advancedText != "")
            stage!.clock.after(advancedShowTimeDelay, tellMore, this);
    }

    void tellMore()
    {
        text = $"{brief}\n\n{advancedText}";
        if (parent is not { } window)
            return;
        stage!.layout();
        window.position = Vector2.Max(Vector2.Zero, Vector2.Min(window.position, stage.size - window.size));
    }
}
