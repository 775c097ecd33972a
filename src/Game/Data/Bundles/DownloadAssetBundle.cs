namespace Eightfold;

/// <summary>The order in which bundles are fetched. One that fails goes to the end and waits longer each time.</summary>
public sealed class DownloadAssetBundle
{
    private const int MostAtOnce = 5;
    private const double FirstPause = 1;
    private const double LongestPause = 30;

    /// <summary>What the player sees until the very last bundle is in.</summary>
    private const double NearlyAll = 0.99;

    private readonly List<Waiting> _queue = [];
    private readonly Dictionary<string, Waiting> _current = [];
    private ulong _received;

    public ulong SizeMustDownload { get; private set; }

    /// <summary>Never shrinks, and is the whole only at the end.</summary>
    public ulong SizeDownloaded => IsComplete ? SizeMustDownload : Math.Min(_received, (ulong)(SizeMustDownload * NearlyAll));

    public bool IsComplete => _queue.Count == 0 && _current.Count == 0;

    public void Queue(AssetBundleInfo info)
    {
        _queue.Add(new Waiting(info, 0, 0));
        SizeMustDownload += info.Size;
    }

    /// <summary>The next one to begin with, or null while enough are under way or all have to wait.</summary>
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

    public void Complete(AssetBundleInfo info)
    {
        _current.Remove(info.Name);
        _received += info.Size;
    }

    public void ReDownload(AssetBundleInfo info)
    {
        _current.Remove(info.Name, out var failed);
        var pause = Math.Min(LongestPause, FirstPause * Math.Pow(2, failed.Failures));
        _queue.Add(new Waiting(info, World.Time.RealNow + pause, failed.Failures + 1));
    }

    private readonly record struct Waiting(AssetBundleInfo Info, double NotBefore, int Failures);
}
