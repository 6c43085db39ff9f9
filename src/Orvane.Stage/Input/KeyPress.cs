namespace Orvane.Stage;

public readonly record struct KeyPress(Keys key, bool control = false, bool shift = false, bool alt = false, bool repeated = false)
{
    public bool isPlain => !control && !shift && !alt;
}
