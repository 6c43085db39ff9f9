namespace Orvane.Rules;

/// <summary>A saved game is damaged. It was not loaded, and nothing of it was changed.</summary>
public sealed class UnreadableSaveException(string file, string reason, Exception? inner = null) : IOException($"{file}: {reason}", inner)
{
    public string file { get; } = file;
    public string reason { get; } = reason;
}
