namespace Orvane.Stage;

public interface IPictures
{
    /// Null for a picture that is missing or broken; the log names it once. Works without a window: only the size is read then.
    Picture? get(string path);

    /// Another scene has taken the place of all that was shown.
    void beginScene() { }
}
