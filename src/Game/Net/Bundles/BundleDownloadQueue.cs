namespace Eightfold;

/// <summary>Download queue for asset bundles. Failed downloads go to the end of the queue, with an increasing delay.</summary>
public sealed class BundleDownloadQueue
{
    private const int MaxParallelDownloads = 5;
    private const double MinRetryDelaySeconds = 1;
    private const double MaxRetryDelaySeconds = 30;

    /// <summary>
    /// Number of consecutive failures per remaining bundle from which the download is considered failed. This takes at
    /// least 15 seconds.
    /// </summary>
    private const int MaxFailuresPerBundle = 5;

    /// <summary>Maximum displayed fraction while a download is incomplete.</summary>
    private const double MaxIncompleteFraction = 0.99;

    private readonly List<QueuedDownload> _queue = [];
    private readonly Dictionary<string, QueuedDownload> _running = [];
    private readonly Dictionary<string, ulong> _bytesByBundle = [];
    private ulong _completedBytes;
    private ulong _maxDisplayedBytes;
    private int _consecutiveFailures;

    public ulong TotalBytes { get; private set; }

    /// <summary>Number of downloaded bytes to display. Never decreases, and reaches the total only when all downloads are complete.</summary>
    public ulong DisplayedBytes => IsComplete ? TotalBytes : Math.Min(_maxDisplayedBytes, (ulong)(TotalBytes * MaxIncompleteFraction));

    public bool IsComplete => _queue.Count == 0 && _running.Count == 0;

    /// <summary>Whether all remaining downloads have failed repeatedly.</summary>
    public bool HasFailed => !IsComplete && _consecutiveFailures >= MaxFailuresPerBundle * (_queue.Count + _running.Count);

    public void Queue(AssetBundleInfo info)
    {
        _queue.Add(new QueuedDownload(info, 0, 0));
        TotalBytes += info.Size;
    }

    /// <summary>
    /// Returns the next bundle to download; null if the maximum number of downloads is running or all bundles are
    /// waiting for a retry.
    /// </summary>
    public AssetBundleInfo? StartNext()
    {
        if (_running.Count == MaxParallelDownloads) return null;
        var index = _queue.FindIndex(download => download.EarliestStart <= World.Time.UnscaledNow);
        if (index < 0) return null;
        var next = _queue[index];
        _queue.RemoveAt(index);
        _running.Add(next.Info.Name, next);
        return next.Info;
    }

    /// <param name="bytes">Bytes received so far.</param>
    public void ReportProgress(AssetBundleInfo info, ulong bytes)
    {
        _bytesByBundle[info.Name] = Math.Min(bytes, info.Size);
        UpdateDisplayedSize();
    }

    public void Complete(AssetBundleInfo info)
    {
        RemoveRunning(info);
        _consecutiveFailures = 0;
        _completedBytes += info.Size;
        UpdateDisplayedSize();
    }

    public void RetryLater(AssetBundleInfo info)
    {
        var failed = RemoveRunning(info);
        _consecutiveFailures++;
        var delay = Math.Min(MaxRetryDelaySeconds, MinRetryDelaySeconds * Math.Pow(2, failed.Failures));
        _queue.Add(new QueuedDownload(info, World.Time.UnscaledNow + delay, failed.Failures + 1));
    }

    private QueuedDownload RemoveRunning(AssetBundleInfo info)
    {
        _bytesByBundle.Remove(info.Name);
        _running.Remove(info.Name, out var download);
        return download;
    }

    /// <summary>Updates the displayed size. A repeated download increases it only after exceeding the previous maximum.</summary>
    private void UpdateDisplayedSize()
    {
        var total = _completedBytes;
        foreach (var bytes in _bytesByBundle.Values) total += bytes;
        _maxDisplayedBytes = Math.Max(_maxDisplayedBytes, total);
    }

    private readonly record struct QueuedDownload(AssetBundleInfo Info, double EarliestStart, int Failures);
}
