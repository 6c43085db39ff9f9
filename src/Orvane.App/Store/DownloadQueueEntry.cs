namespace Orvane.App;

enum DownloadResult
{
    Whole,

    /// <summary>The server did not send the file, or sent only a part of it.</summary>
    Failed,

    /// <summary>The download was given up, because no data had arrived for the time in `StoreSettings.patience`.</summary>
    Silent,

    NoSpaceLeft,

    /// <summary>The file could not be written, although there is enough room on the disk.</summary>
    NotWritten,
}

/// <summary>A request to download one file from the store. Its callbacks are called on the main thread.</summary>
sealed class DownloadQueueEntry
{
    public required string bucket { get; init; }
    public required string fromPath { get; init; }

    /// <summary>The path of the downloaded file. If such a file already exists, it is replaced only when the download is
    /// complete.</summary>
    public required string destPath { get; init; }

    /// <summary>The largest size that the file may have, in bytes. If it is larger, the download fails.</summary>
    public long mostBytes { get; init; } = 32 << 20;

    public Action? started { get; init; }

    /// <summary>Called with the progress of the download, from 0 to 1.</summary>
    public Action<float>? progressed { get; init; }
    public Action<DownloadResult>? over { get; init; }

    public override string ToString() => $"from={fromPath} dest={destPath} bucket={bucket}";
}
