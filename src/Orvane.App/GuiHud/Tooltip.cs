namespace Orvane.App;

/// <summary>The text beside the pointer. The longer part of it follows when the pointer has stayed for 1.5 seconds.</summary>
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

    /// <summary>Returns a function for a node's `tipContent`. The texts are requested each time the tooltip opens.</summary>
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
