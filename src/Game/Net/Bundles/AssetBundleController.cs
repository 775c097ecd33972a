using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Updates the game's content without a new version of the program: loads the list of published asset bundles for this
/// version, downloads missing ones, and then overrides the built-in files with them.
/// </summary>
public sealed class AssetBundleController : PersistentSingleton<AssetBundleController>
{
    private const float RetryDelaySeconds = 10;
    private const float TextTimeoutSeconds = 30;
    private const float BundleTimeoutSeconds = 600;
    private const float ReportIntervalSeconds = 5;
    private const int StatusNotFound = 404;

    private readonly ContentAddresses _addresses = new();
    private readonly List<IDisposable> _requests = [];

    /// <summary>Hashes of bundles that were missing or damaged on the server. For each, the list of published content is reloaded once.</summary>
    private readonly HashSet<string> _rejectedHashes = [];

    private BundleCache _cache = null!;
    private BundleManifest _manifest = new();
    private BundleDownloadQueue _queue = new();
    private Action? _onSizeKnown;
    private bool _isComplete;
    private bool _isDownloading;

    /// <summary>Whether all published content is available, or the rest can't be downloaded.</summary>
    public bool IsReady => _isComplete || _isDownloading && _queue.HasFailed;

    /// <summary>Version of the published content; 0 until it is known.</summary>
    public int ContentVersion => _manifest.Version;

    /// <summary>Whether content is downloaded from the main host, rather than from the mirror.</summary>
    public bool UsesMainHost => _addresses.UsesMainHost;

    /// <summary>
    /// Whether missing content is being downloaded. False after too many failures, although the download continues in
    /// the background.
    /// </summary>
    public bool IsDownloading => _isDownloading && !_queue.HasFailed;

    public ulong TotalBytes => _queue.TotalBytes;

    public ulong DownloadedBytes => _queue.DisplayedBytes;

    /// <summary>Fraction of the download that is complete, from 0 to 1.</summary>
    public float Progress => TotalBytes == 0 ? 1 : DownloadedBytes / (float)TotalBytes;

    /// <summary>Looks for new content. Restarts the search if it is already running.</summary>
    /// <param name="onSizeKnown">Called when the download size is known. <see cref="StartDownload"/> starts the download.</param>
    public void FindNewContent(Action onSizeKnown)
    {
        StopRoutines();
        foreach (var request in _requests) request.Dispose();
        _requests.Clear();
        (_onSizeKnown, _isComplete, _isDownloading) = (onSizeKnown, false, false);
        Download(_addresses.GetVersionListAddress(), OnVersionListReceived, OnVersionListFailed);
    }

    /// <summary>Starts to download missing content in the background.</summary>
    public void StartDownload()
    {
        if (IsReady) return;
        _isDownloading = true;
        AnalyticsEvents.DownloadStart.LogEvent(DownloadHelper.ToMegabytes(TotalBytes));
        Start(ReportProgress());
    }

    protected override void OnCreated()
    {
        _cache = new BundleCache(Path.Combine(World.Device.Folders.Cache, "bundles"));
        World.Assets.TextOverride = _cache.Read;
    }

    protected override void OnEveryFrame()
    {
        if (!_isDownloading) return;
        if (_queue.IsComplete)
        {
            AnalyticsEvents.DownloadEnd.LogEvent(DownloadHelper.ToMegabytes(DownloadedBytes));
            ActivateContent();
        }
        else if (_queue.StartNext() is { } next) Download(next);
    }

    private void Download(AssetBundleInfo info) => _requests.Add(World.Device.Http.Send(
        _addresses.GetBundleAddress(info), response => OnBundleResponse(info, response), timeout: BundleTimeoutSeconds,
        progress: bytes => _queue.ReportProgress(info, (ulong)bytes)));

    private void OnVersionListReceived(string text)
    {
        if (_addresses.SelectVersion(Json.Read<List<ContentLink>>(text) ?? []))
            Download(_addresses.GetManifestAddress(), OnManifestReceived, OnManifestFailed);
        else if (_addresses.UsesMainHost) SessionSignals.ConnectionFailed.Post(new(TextKeys.VERSION_TOO_OLD.Localize()));
        else Retry();
    }

    private void OnVersionListFailed(string error)
    {
        // The host may be overloaded only temporarily.
        Log.Info($"no list of published content yet: {error}");
        Retry();
    }

    /// <summary>Several failures at the same time cause only one retry.</summary>
    private void Retry() => After(Wait.RealSeconds(RetryDelaySeconds), () =>
    {
        _addresses.ChangeHost();
        FindNewContent(_onSizeKnown!);
    });

    private void OnManifestReceived(string text)
    {
        _manifest = Json.Read<BundleManifest>(text) ?? throw new JsonException("the manifest is empty");
        if (_manifest.Bundles.Find(info => !info.HasValidHash) is { } invalid) throw new JsonException($"\"{invalid.Name}\" has no hash");
        _queue = new BundleDownloadQueue();
        foreach (var info in _manifest.Bundles)
            if (!_cache.Has(info))
                _queue.Queue(info);
        if (_queue.IsComplete) ActivateContent();
        _onSizeKnown?.Invoke();
    }

    private static void OnManifestFailed(string error) => SessionSignals.ConnectionFailed.Post(new(error, GameApp.QuitGame));

    private void OnBundleResponse(AssetBundleInfo info, HttpResult response)
    {
        if (response.IsSuccess && _cache.Store(info, response.Body))
        {
            _queue.Complete(info);
            return;
        }
        _queue.RetryLater(info);
        // A newer version may have replaced the bundle. A second reload of the list wouldn't help, but only delay the player.
        if ((response.IsSuccess || response.Status == StatusNotFound) && _rejectedHashes.Add(info.Hash)) Retry();
    }

    private void ActivateContent()
    {
        // Stops a pending retry, which is no longer needed.
        StopRoutines();
        (_isComplete, _isDownloading) = (true, false);
        var changed = _cache.Activate(_manifest);
        if (changed.Count == 0) return;
        foreach (var folder in changed) World.Assets.RemoveFolderFromCache(folder);
        SceneAssetCache.Instance.ClearCache();
        AppSignals.ContentDownloaded.Post();
    }

    /// <summary>Downloads a text. An invalid response is handled like a failed request.</summary>
    private void Download(string address, Action<string> onSuccess, Action<string> onError) =>
        _requests.Add(World.Device.Http.Send(address, response =>
        {
            if (!response.IsSuccess)
            {
                onError(response.Error!);
                return;
            }
            try
            {
                onSuccess(response.Text);
            }
            catch (Exception error) when (error is JsonException or FormatException or ArgumentException)
            {
                onError(error.Message);
            }
        }, timeout: TextTimeoutSeconds));

    private IEnumerator<Wait> ReportProgress()
    {
        for (var seconds = ReportIntervalSeconds; ; seconds += ReportIntervalSeconds)
        {
            yield return Wait.RealSeconds(ReportIntervalSeconds);
            if (!_isDownloading) yield break;
            AnalyticsEvents.Downloading.LogEvent(DownloadHelper.ToMegabytes(DownloadedBytes), seconds, DownloadHelper.ToMegabytes(TotalBytes));
        }
    }
}
