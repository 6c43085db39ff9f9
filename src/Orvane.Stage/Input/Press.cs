namespace Orvane.Stage;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>A press of a mouse button. `at` is its place in the coordinates of the node that receives the press.</summary>
public readonly record struct Press(Vector2 at, PointerButton button = PointerButton.Left);
