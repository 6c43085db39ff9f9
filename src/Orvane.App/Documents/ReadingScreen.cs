namespace Orvane.App;

/// Something to look at, over a menu or a war. Return and Escape close it.
abstract class ReadingScreen : ModalScreen
{
    protected override bool onKey(KeyPress press)
    {
        if (press is not { isPlain: true, repeated: false, key: Keys.Escape or Keys.Enter })
            return base.onKey(press);
        close();
        return true;
    }
}
