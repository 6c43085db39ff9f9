namespace Orvane.Stage;

// How the random test player uses the keyboard. It presses keys and types texts without any plan.
partial class BlindHand
{
    static readonly Keys[] usual =
    [
        Keys.Enter,
        Keys.Enter,
        Keys.Enter,
        Keys.Space,
        Keys.Tab,
        Keys.Tab,
        Keys.Tab,
        Keys.Left,
        Keys.Right,
        Keys.Up,
        Keys.Down,
        Keys.Escape,
        Keys.PageUp,
        Keys.PageDown,
        Keys.Home,
        Keys.End,
        Keys.Delete,
        Keys.Back,
        Keys.OemPlus,
        Keys.OemMinus,
        // Keys for which the tooltips of the game name a function.
        Keys.N,
        Keys.I,
    ];

    static readonly Keys[] all = Enum.GetValues<Keys>();
    static readonly string[] writings =
    [
        "",
        "a",
        "Winter push",
        "Été à Ørvane",
        "../..",
        "a/b:c*?\"<>|",
        "{0} <b>",
        "-1",
        "12",
        "99999999999",
        "x@y.org",
    ];

    void tapKey()
    {
        var key = chance.Next(4) == 0 ? any(all) : any(usual);
        bool held = chance.Next(6) == 0;
        var with = chance.Next(12) switch
        {
            0 => Keys.LeftControl,
            1 or 2 => Keys.LeftShift,
            3 => Keys.LeftAlt,
            _ => Keys.None,
        };
        if (with != Keys.None)
            stage.keyboard.press(with);
        press(key, held);
        if (with != Keys.None)
            stage.keyboard.release(with);
    }

    void press(Keys key, bool held = false)
    {
        note($"key {key}{(stage.keyboard.focus is { } focus ? $" on {wordsOf(focus)}" : "")}");
        stage.keyboard.press(key);
        if (held)
        {
            hand.run(.3f);
            stage.keyboard.press(key);
        }
        stage.keyboard.release(key);
    }

    void write()
    {
        string text = any(writings);
        note($"write \"{text}\"");
        hand.type(text);
        if (chance.Next(2) == 0)
            press(Keys.Enter);
    }
}
