namespace Orvane.Stage;

public enum PointerButton { Left, Right, Middle }

/// The mouse or the finger. The window, or a test, tells what it does; places are pixels of the window.
public sealed partial class Pointer
{
    readonly StageRoot stage;

    internal Pointer(StageRoot stage) => this.stage = stage;

    public Vector2 at { get; private set; } = new(-1);

    public void moveTo(Vector2 pixel) => at = pixel;
    public void press(PointerButton button = PointerButton.Left) { }
    public void release(PointerButton button = PointerButton.Left) { }

    /// Steps of the wheel, positive away from the user.
    public void wheel(float steps) { }
}
