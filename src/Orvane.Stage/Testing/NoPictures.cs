namespace Orvane.Stage;

/// For a stage without a window: everything but the pixels.
public sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
