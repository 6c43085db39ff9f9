using Amazon.Runtime;
using Amazon.S3;
using Amazon.S3.Model;
using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>Downloads files from the store, one after another. This happens on other threads.</summary>
sealed class S3Manager(FrameLoop loop, StoreSettings settings)
{
    readonly Queue<DownloadQueueEntry> downloadQueue = [];
    DownloadQueueEntry? running;

    // The connection to the server. It is created when it is first needed, on another thread, because that takes some time.
    readonly Lazy<AmazonS3Client> client = new(() =>
        new(
            settings.identityPool == ""
                ? new AnonymousAWSCredentials()
                : new IdentityCredentials(settings.identityAddress, settings.identityPool),
            new AmazonS3Config
            {
                ServiceURL = settings.address,
                AuthenticationRegion = settings.region,
                ForcePathStyle = settings.pathStyle,
                MaxErrorRetry = 1,
                ResponseChecksumValidation = ResponseChecksumValidation.WHEN_REQUIRED,
            }
        )
    );

    /// <summary>Adds a download to the queue. Returns false if the same file is already being downloaded or is in the queue.</summary>
    public bool download(DownloadQueueEntry entry)
    {
        if (entry.fromPath == running?.fromPath || downloadQueue.Any(other => other.fromPath == entry.fromPath))
            return false;
        downloadQueue.Enqueue(entry);
        // The download starts a moment later, so that this method has returned before `started` is called.
        loop.post(nextDownload);
        return true;
    }

    void nextDownload()
    {
        if (running != null || !downloadQueue.TryDequeue(out var next))
            return;
        running = next;
        next.started?.Invoke();
        Task.Run(async () =>
        {
            var result = await fetch(next);
            loop.post(() =>
            {
                running = null;
                nextDownload();
                next.over?.Invoke(result);
            });
        });
    }

    async Task<DownloadResult> fetch(DownloadQueueEntry entry)
    {
        string beside = entry.destPath + ".part";
        using var silence = new CancellationTokenSource(settings.patience);
        try
        {
            using var answer = await client.Value.GetObjectAsync(
                new GetObjectRequest { BucketName = entry.bucket, Key = entry.fromPath },
                silence.Token
            );
            if (answer.ContentLength > entry.mostBytes)
                throw new InvalidDataException($"{answer.ContentLength} bytes are too many.");
            await copy(answer, beside, entry, silence);
            File.Move(beside, entry.destPath, overwrite: true);
            return DownloadResult.Whole;
        }
        catch (NotWrittenException problem)
        {
            return failed(SystemUtil.isDiskFull(problem) ? DownloadResult.NoSpaceLeft : DownloadResult.NotWritten, problem.InnerException!);
        }
        catch (Exception problem) when (silence.IsCancellationRequested)
        {
            return failed(DownloadResult.Silent, problem);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            return failed(DownloadResult.Failed, problem);
        }

        DownloadResult failed(DownloadResult result, Exception problem)
        {
            Debugger.LogWarning($"S3: {entry.fromPath}: {problem.Message}");
            SystemUtil.deleteFile(beside);
            return result;
        }
    }

    async Task copy(GetObjectResponse answer, string path, DownloadQueueEntry entry, CancellationTokenSource silence)
    {
        long whole = answer.ContentLength,
            come = 0;
        int told = -1;
        var part = new byte[128 << 10];
        FileStream file = null!;
        // The file is written without a buffer. If the disk is full, a buffer would fail again when the file is closed, and that second
        // exception would hide the first one.
        write(() => Directory.CreateDirectory(Path.GetDirectoryName(path)!));
        write(() => file = new(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0));
        await using var _ = file;
        while (await answer.ResponseStream.ReadAsync(part, silence.Token) is > 0 and var count)
        {
            silence.CancelAfter(settings.patience);
            write(() => file.Write(part, 0, count));
            come += count;
            if (come > entry.mostBytes)
                throw new InvalidDataException("More comes than was told.");
            // Reports the progress only when it has grown by a whole percent.
            if (whole > 0 && (int)(100 * come / whole) is var percent && percent > told)
            {
                told = percent;
                float progress = Math.Min(1, (float)come / whole);
                loop.post(() => entry.progressed?.Invoke(progress));
            }
        }
        if (come < whole)
            throw new IOException($"Only {come} of {whole} bytes have come.");
        write(() => file.Flush(flushToDisk: true));
    }

    // Writes to the disk, and marks exceptions as errors of the disk. Otherwise they could not be told from errors of the network, which
    // have the same type.
    static void write(Action work)
    {
        try
        {
            work();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            throw new NotWrittenException(problem);
        }
    }

    sealed class NotWrittenException(Exception problem) : Exception(problem.Message, problem);

    /// <summary>Asks the server for the sizes of these files, in bytes. The size is -1 if the server does not return it.</summary>
    public void getDownloadSizes(string bucket, IReadOnlyCollection<string> paths, Action<Dictionary<string, long>> found) =>
        Task.Run(async () =>
        {
            Dictionary<string, long> sizes = [];
            foreach (string path in paths)
                sizes[path] = await sizeOf(bucket, path);
            loop.post(() => found(sizes));
        });

    async Task<long> sizeOf(string bucket, string path)
    {
        using var silence = new CancellationTokenSource(settings.patience);
        try
        {
            return (await client.Value.GetObjectMetadataAsync(bucket, path, silence.Token)).ContentLength;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogWarning($"S3: {path}: {problem.Message}");
            return -1;
        }
    }
}
