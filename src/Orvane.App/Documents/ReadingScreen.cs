namespace Orvane.App;

/// <summary>Something to look at, over a menu or a war. Return and Escape close it.</summary>
abstract class ReadingScreen : ModalScreen
{
    /// <summary>What is read here, and at the right end the button that closes it.</summary>
    protected Row head(params ReadOnlySpan<Node> words) =>
        new()
        {
            stretch = Stretch.Width,
            gap = 16,
            children =
            {
                words.ToArray(),
                new Space(),
                new Button(L.str("Menu_Close"), close) { isMain = true, width = 146 },
            },
        };

    protected override bool onKey(KeyPress press)
    {
        if (press is not { isPlain: true, repeated: false, key: Keys.Escape or Keys.Enter })
            return base.onKey(press);
        close();
        return true;
    }
}
