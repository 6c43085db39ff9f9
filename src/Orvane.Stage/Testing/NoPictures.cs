namespace Orvane.Stage;

/// <summary>Replaces the pictures in tests that do not need any. Every picture is reported as missing.</summary>
public sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
