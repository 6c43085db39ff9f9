namespace Orvane.App;

/// <summary>Base class of screens that open over a menu or a war and are only there to be read. Return and Escape close them.</summary>
abstract class ReadingScreen : ModalScreen
{
    /// <summary>Returns the row at the top of the screen: the given texts, and at the right end the button that closes the
    /// screen.</summary>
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
