namespace Orvane.Rules;

/// <summary>Thrown when a saved war is damaged. It was not loaded, and none of its files was changed.</summary>
public sealed class UnreadableSaveException(string file, string reason, Exception? inner = null) : IOException($"{file}: {reason}", inner)
{
    public string file { get; } = file;
    public string reason { get; } = reason;
}
