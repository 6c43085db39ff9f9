namespace Orvane.Rules;

/// <summary>A small file that the program writes again and again, also beside the window,
/// where no frame waits for the disk: an older state never replaces a newer one.</summary>
public sealed class KeptFile
{
    readonly Lock writing = new();
    int prepared,
        written;

    /// <summary>Whoever calls the answer writes it, on any thread. False: it could not be written.</summary>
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
