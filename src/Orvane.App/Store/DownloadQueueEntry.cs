namespace Orvane.App;

enum DownloadResult
{
    Whole,

    /// <summary>The store gave no object, or not all of it.</summary>
    Failed,

    /// <summary>The connection stands, but nothing comes any more.</summary>
    Silent,

    NoSpaceLeft,

    /// <summary>The disk has room, but does not take the object.</summary>
    NotWritten,
}

/// <summary>One request for an object of the store. Its calls come on the frame loop.</summary>
sealed class DownloadQueueEntry
{
    public required string bucket { get; init; }
    public required string fromPath { get; init; }

    /// <summary>What stood there before stays until the new file is whole.</summary>
    public required string destPath { get; init; }

    /// <summary>Whoever sends more is not listened to.</summary>
    public long mostBytes { get; init; } = 32 << 20;

    public Action? started { get; init; }

    /// <summary>From 0 to 1.</summary>
    public Action<float>? progressed { get; init; }
    public Action<DownloadResult>? over { get; init; }

    public override string ToString() => $"from={fromPath} dest={destPath} bucket={bucket}";
}
