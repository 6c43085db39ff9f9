namespace Orvane.Stage;

/// The window, or a test, tells which keys go down and up, and which letters were typed.
public sealed partial class Keyboard
{
    readonly StageRoot stage;

    internal Keyboard(StageRoot stage) => this.stage = stage;

    /// Held keys repeat: call it again for each repetition.
    public void press(Keys key) { }
    public void release(Keys key) { }
    public void type(string letters) { }
}
