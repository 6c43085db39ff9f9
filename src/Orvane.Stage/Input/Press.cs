namespace Orvane.Stage;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>A press of a button of the mouse. `at` is in the coordinates of the node that gets the press.</summary>
public readonly record struct Press(Vector2 at, PointerButton button = PointerButton.Left);
