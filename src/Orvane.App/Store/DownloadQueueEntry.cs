namespace Orvane.App;

enum DownloadResult
{
    Whole,

    /// The store gave no object, or not all of it.
    Failed,

    /// The connection stands, but nothing comes any more.
    Silent,

    /// The object could not be written.
    NoSpaceLeft,
}

/// One request for an object of the store. Its calls come on the frame loop.
sealed class DownloadQueueEntry
{
    public required string bucket { get; init; }
    public required string fromPath { get; init; }

    /// What stood there before stays until the new file is whole.
    public required string destPath { get; init; }

    /// Whoever sends more is not listened to.
    public long mostBytes { get; init; } = 32 << 20;

    public Action? started { get; init; }

    /// From 0 to 1.
    public Action<float>? progressed { get; init; }
    public Action<DownloadResult>? over { get; init; }

    public override string ToString() => $"from={fromPath} dest={destPath} bucket={bucket}";
}
