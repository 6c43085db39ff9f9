namespace Orvane.Stage;

public interface IPictures
{
    /// <summary>Returns the picture in this file. Only its size is read at first, so this also works without a window. Returns null if the
    /// file is missing or damaged, and writes a warning once.</summary>
    Picture? get(string path);

    /// <summary>Call this when a new scene replaces the old one completely. Pictures that are no longer used can then be
    /// released.</summary>
    void beginScene() { }
}
