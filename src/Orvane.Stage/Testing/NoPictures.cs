namespace Orvane.Stage;

/// <summary>For tests that need no pictures: every picture is missing.</summary>
public sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
