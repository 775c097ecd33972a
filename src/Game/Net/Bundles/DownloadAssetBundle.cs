namespace Eightfold;

/// <summary>Download queue for asset bundles. Failed downloads go to the end of the queue, with an increasing delay.</summary>
public sealed class DownloadAssetBundle
{
    private const int MostAtOnce = 5;
    private const double FirstPause = 1;
    private const double LongestPause = 30;

    /// <summary>Consecutive failures per remaining bundle, about half a minute of them, after which the download is considered hopeless.</summary>
    private const int FailuresToDoubt = 5;

    /// <summary>Maximum displayed progress while a download is incomplete.</summary>
    private const double NearlyAll = 0.99;

    private readonly List<Waiting> _queue = [];
    private readonly Dictionary<string, Waiting> _current = [];
    private readonly Dictionary<string, ulong> _arriving = [];
    private ulong _received;
    private ulong _shown;
    private int _failuresInARow;

    public ulong SizeMustDownload { get; private set; }

    /// <summary>Displayed size. It never decreases, and reaches the total only when all downloads are complete.</summary>
    public ulong SizeDownloaded => IsComplete ? SizeMustDownload : Math.Min(_shown, (ulong)(SizeMustDownload * NearlyAll));

    public bool IsComplete => _queue.Count == 0 && _current.Count == 0;

    /// <summary>Whether all remaining downloads have failed repeatedly.</summary>
    public bool IsHopeless => !IsComplete && _failuresInARow >= FailuresToDoubt * (_queue.Count + _current.Count);

    public void Queue(AssetBundleInfo info)
    {
        _queue.Add(new Waiting(info, 0, 0));
        SizeMustDownload += info.Size;
    }

    /// <summary>
    /// Returns the next bundle to download; null if the maximum number of downloads is running or all bundles are
    /// waiting for a retry.
    /// </summary>
    public AssetBundleInfo? Next()
    {
        if (_current.Count == MostAtOnce) return null;
        var place = _queue.FindIndex(waiting => waiting.NotBefore <= World.Time.RealNow);
        if (place < 0) return null;
        var next = _queue[place];
        _queue.RemoveAt(place);
        _current.Add(next.Info.Name, next);
        return next.Info;
    }

    /// <param name="bytes">Bytes received so far.</param>
    public void Arrive(AssetBundleInfo info, ulong bytes)
    {
        _arriving[info.Name] = Math.Min(bytes, info.Size);
        ShowMore();
    }

    public void Complete(AssetBundleInfo info)
    {
        Leave(info);
        _failuresInARow = 0;
        _received += info.Size;
        ShowMore();
    }

    public void ReDownload(AssetBundleInfo info)
    {
        var failed = Leave(info);
        _failuresInARow++;
        var pause = Math.Min(LongestPause, FirstPause * Math.Pow(2, failed.Failures));
        _queue.Add(new Waiting(info, World.Time.RealNow + pause, failed.Failures + 1));
    }

    private Waiting Leave(AssetBundleInfo info)
    {
        _arriving.Remove(info.Name);
        _current.Remove(info.Name, out var waiting);
        return waiting;
    }

    /// <summary>Repeated downloads don't increase the displayed size until they exceed its previous maximum.</summary>
    private void ShowMore()
    {
        var here = _received;
        foreach (var bytes in _arriving.Values) here += bytes;
        _shown = Math.Max(_shown, here);
    }

    private readonly record struct Waiting(AssetBundleInfo Info, double NotBefore, int Failures);
}
