namespace Eightfold;

/// <summary>Download queue for asset bundles. Failed downloads go to the end of the queue, with an increasing delay.</summary>
public sealed class DownloadAssetBundle
{
    private const int MaxParallelDownloads = 5;
    private const double MinRetryDelaySeconds = 1;
    private const double MaxRetryDelaySeconds = 30;

    /// <summary>
    /// Number of consecutive failures per remaining bundle from which the download is considered failed. This takes
    /// about half a minute.
    /// </summary>
    private const int MaxFailuresPerBundle = 5;

    /// <summary>Maximum displayed fraction while a download is incomplete.</summary>
    private const double MaxIncompleteProgress = 0.99;

    private readonly List<QueuedDownload> _queue = [];
    private readonly Dictionary<string, QueuedDownload> _running = [];
    private readonly Dictionary<string, ulong> _bytesByBundle = [];
    private ulong _received;
    private ulong _displayedSize;
    private int _failuresInARow;

    public ulong SizeMustDownload { get; private set; }

    /// <summary>Number of downloaded bytes to display. Never decreases, and reaches the total only when all downloads are complete.</summary>
    public ulong SizeDownloaded => IsComplete ? SizeMustDownload : Math.Min(_displayedSize, (ulong)(SizeMustDownload * MaxIncompleteProgress));

    public bool IsComplete => _queue.Count == 0 && _running.Count == 0;

    /// <summary>Whether all remaining downloads have failed repeatedly.</summary>
    public bool IsHopeless => !IsComplete && _failuresInARow >= MaxFailuresPerBundle * (_queue.Count + _running.Count);

    public void Queue(AssetBundleInfo info)
    {
        _queue.Add(new QueuedDownload(info, 0, 0));
        SizeMustDownload += info.Size;
    }

    /// <summary>
    /// Returns the next bundle to download; null if the maximum number of downloads is running or all bundles are
    /// waiting for a retry.
    /// </summary>
    public AssetBundleInfo? StartNext()
    {
        if (_running.Count == MaxParallelDownloads) return null;
        var index = _queue.FindIndex(download => download.EarliestStart <= World.Time.RealNow);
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
        _failuresInARow = 0;
        _received += info.Size;
        UpdateDisplayedSize();
    }

    public void ReDownload(AssetBundleInfo info)
    {
        var failed = RemoveRunning(info);
        _failuresInARow++;
        var delay = Math.Min(MaxRetryDelaySeconds, MinRetryDelaySeconds * Math.Pow(2, failed.Failures));
        _queue.Add(new QueuedDownload(info, World.Time.RealNow + delay, failed.Failures + 1));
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
        var total = _received;
        foreach (var bytes in _bytesByBundle.Values) total += bytes;
        _displayedSize = Math.Max(_displayedSize, total);
    }

    private readonly record struct QueuedDownload(AssetBundleInfo Info, double EarliestStart, int Failures);
}
