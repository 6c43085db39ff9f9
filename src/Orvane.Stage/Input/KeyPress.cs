namespace Orvane.Stage;

public readonly record struct KeyPress(Keys key, bool control = false, bool shift = false, bool alt = false, bool repeated = false)
{
    public bool isPlain => !control && !shift && !alt;

    /// <summary>The direction of the arrow key that was pressed. Zero if it was another key.</summary>
    public Vector2 way =>
        key switch
        {
            Keys.Left => new(-1, 0),
            Keys.Right => new(1, 0),
            Keys.Up => new(0, -1),
            Keys.Down => new(0, 1),
            _ => default,
        };
}
