namespace Orvane.App;

enum DownloadResult
{
    Whole,

    /// <summary>The store did not send the object, or only a part of it.</summary>
    Failed,

    /// <summary>No data arrived within the time limit, `StoreSettings.patience`.</summary>
    Silent,

    NoSpaceLeft,

    /// <summary>The disk has room, but the file could not be written.</summary>
    NotWritten,
}

/// <summary>A request to download one object of the store. The callbacks run on the main thread.</summary>
sealed class DownloadQueueEntry
{
    public required string bucket { get; init; }
    public required string fromPath { get; init; }

    /// <summary>An existing file stays until the new one is complete.</summary>
    public required string destPath { get; init; }

    /// <summary>The most bytes that are accepted. A larger object counts as failed.</summary>
    public long mostBytes { get; init; } = 32 << 20;

    public Action? started { get; init; }

    /// <summary>Gets the progress, from 0 to 1.</summary>
    public Action<float>? progressed { get; init; }
    public Action<DownloadResult>? over { get; init; }

    public override string ToString() => $"from={fromPath} dest={destPath} bucket={bucket}";
}
