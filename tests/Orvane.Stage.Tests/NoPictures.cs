namespace Orvane.Stage.Tests;

sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
