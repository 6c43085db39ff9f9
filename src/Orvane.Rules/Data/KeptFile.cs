namespace Orvane.Rules;

/// <summary>A small file that the program writes often. It can be written on another thread, so that the screen does not wait for the disk.
/// An older state never replaces a newer one.</summary>
public sealed class KeptFile
{
    readonly Lock writing = new();
    int prepared,
        written;

    /// <summary>Prepares the next state of the file. The returned function creates the content and writes it, on any thread. It
    /// returns false when that failed.</summary>
    public Func<bool> prepare(string path, Func<Dictionary<string, object?>> content)
    {
        int number = Interlocked.Increment(ref prepared);
        return () =>
        {
            using var _ = writing.EnterScope();
            if (number < written)
                return true;
            written = number;
            return ParserUtil.save(content(), path, force: true);
        };
    }
}
