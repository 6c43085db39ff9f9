namespace Orvane.Stage;

public interface IPictures
{
    /// <summary>Null for a picture that is missing or broken; the log names
    /// it once. Works without a window: only the size is read then.</summary>
    Picture? get(string path);

    /// <summary>Another scene has taken the place of all that was shown.</summary>
    void beginScene() { }
}
