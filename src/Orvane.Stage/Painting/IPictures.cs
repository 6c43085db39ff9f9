namespace Orvane.Stage;

public interface IPictures
{
    /// <summary>Returns null for a picture that is missing or broken, and logs it once. Reads only the size of the
    /// picture, so it works without a window.</summary>
    Picture? get(string path);

    /// <summary>Call this when a new scene replaces everything that was shown.</summary>
    void beginScene() { }
}
