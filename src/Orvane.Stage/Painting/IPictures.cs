namespace Orvane.Stage;

public interface IPictures
{
    /// <summary>Returns the picture in a file. Null if it is missing or broken, which is logged once.
    /// Reads only the size of the picture, so it works without a window.</summary>
    Picture? get(string path);

    /// <summary>Call this when a new scene replaces the old one completely. Pictures that are no longer used can then be
    /// released.</summary>
    void beginScene() { }
}
