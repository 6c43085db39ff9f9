namespace Orvane.Stage;

/// <summary>For a stage without a window: everything but the pixels.</summary>
public sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
