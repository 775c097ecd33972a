using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Updates the game's content without a new version of the program: loads the list of published asset bundles for this
/// version, downloads missing ones, and then overrides the built-in files with them.
/// </summary>
public sealed class AssetBundleController : SingletonMonoDontDestroy<AssetBundleController>
{
    private const float RetryDelaySeconds = 10;
    private const float TextTimeoutSeconds = 30;
    private const float BundleTimeoutSeconds = 600;
    private const float ReportIntervalSeconds = 5;
    private const int StatusNotFound = 404;

    private readonly AssetBundleLink _link = new();
    private readonly List<IDisposable> _requests = [];

    /// <summary>Hashes of bundles that were missing or damaged on the server. For each, the list of published content is reloaded once.</summary>
    private readonly HashSet<string> _rejectedHashes = [];

    private BundleCache _cache = null!;
    private AssetBundleConfig _config = new();
    private DownloadAssetBundle _download = new();
    private Action? _onSizeKnown;
    private bool _isComplete;
    private bool _isDownloading;

    /// <summary>Whether all published content is available, or the rest can't be downloaded.</summary>
    public bool IsReady => _isComplete || _isDownloading && _download.IsHopeless;

    /// <summary>Version of the published content; 0 until it is known.</summary>
    public int ContentVersion => _config.Version;

    /// <summary>Whether the backup host is in use.</summary>
    public bool IsBackUp => _link.IsBackUp;

    /// <summary>
    /// Whether missing content is being downloaded. False after too many failures, although the download continues in
    /// the background.
    /// </summary>
    public bool IsDownloadingAsset => _isDownloading && !_download.IsHopeless;

    public ulong SizeDownload => _download.SizeMustDownload;

    public ulong SizeDownloaded => _download.SizeDownloaded;

    /// <summary>From 0 to 1.</summary>
    public float Progress => SizeDownload == 0 ? 1 : SizeDownloaded / (float)SizeDownload;

    /// <summary>Looks for new content. Restarts the search if it is already running.</summary>
    /// <param name="onSizeKnown">Called when the download size is known. <see cref="DownLoadAsset"/> starts the download.</param>
    public void GetVersionLink(Action onSizeKnown)
    {
        StopRoutines();
        foreach (var request in _requests) request.Dispose();
        _requests.Clear();
        (_onSizeKnown, _isComplete, _isDownloading) = (onSizeKnown, false, false);
        Download(_link.GetLinkVersionURI(), OnGetVersionLinkSuccess, OnGetVersionLinkError);
    }

    /// <summary>Starts to download missing content in the background.</summary>
    public void DownLoadAsset()
    {
        if (IsReady) return;
        _isDownloading = true;
        AnalyticsEvents.DownloadStart.LogEvent(DownloadHelper.GetMBNormalize(SizeDownload));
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
        if (_download.IsComplete)
        {
            AnalyticsEvents.DownloadEnd.LogEvent(DownloadHelper.GetMBNormalize(SizeDownloaded));
            ActivateContent();
        }
        else if (_download.StartNext() is { } next) Download(next);
    }

    private void Download(AssetBundleInfo info) => _requests.Add(World.Device.Http.Send(
        _link.GetAssetBundleURI(info), response => OnBundle(info, response), timeout: BundleTimeoutSeconds,
        progress: bytes => _download.ReportProgress(info, (ulong)bytes)));

    private void OnGetVersionLinkSuccess(string text)
    {
        if (_link.SelectVersion(Json.Read<List<LinkVersion>>(text) ?? []))
            Download(_link.GetConfigAssetBundleURI(), OnGetManifestSuccess, OnGetManifestError);
        else if (_link.IsBackUp) SessionSignals.ConnectionFailed.Post(new(Keys.VERSION_INVALID.Localize()));
        else Retry();
    }

    private void OnGetVersionLinkError(string error)
    {
        // The host may be overloaded only temporarily.
        Log.Info($"no list of published content yet: {error}");
        Retry();
    }

    /// <summary>Several failures at the same time cause only one retry.</summary>
    private void Retry() => After(Wait.RealSeconds(RetryDelaySeconds), () =>
    {
        _link.ChangeHost();
        GetVersionLink(_onSizeKnown!);
    });

    private void OnGetManifestSuccess(string text)
    {
        _config = Json.Read<AssetBundleConfig>(text) ?? throw new JsonException("the manifest is empty");
        if (_config.Bundles.Find(info => !info.HasValidHash) is { } invalid) throw new JsonException($"\"{invalid.Name}\" has no hash");
        _download = new DownloadAssetBundle();
        foreach (var info in _config.Bundles)
            if (!_cache.Has(info))
                _download.Queue(info);
        if (_download.IsComplete) ActivateContent();
        _onSizeKnown?.Invoke();
    }

    private static void OnGetManifestError(string error) => SessionSignals.ConnectionFailed.Post(new(error, GameApp.QuitGame));

    private void OnBundle(AssetBundleInfo info, HttpResult response)
    {
        if (response.IsSuccess && _cache.Store(info, response.Body))
        {
            _download.Complete(info);
            return;
        }
        _download.ReDownload(info);
        // A newer version may have replaced the bundle. A second reload of the list wouldn't help, but only delay the player.
        if ((response.IsSuccess || response.Status == StatusNotFound) && _rejectedHashes.Add(info.Hash)) Retry();
    }

    private void ActivateContent()
    {
        // Stops a pending retry, which is no longer needed.
        StopRoutines();
        (_isComplete, _isDownloading) = (true, false);
        var changed = _cache.Activate(_config);
        if (changed.Count == 0) return;
        foreach (var folder in changed) World.Assets.ForgetFolder(folder);
        LoadResourcesController.Instance.ClearCache();
        AppSignals.DownloadAssetBundleComplete.Post();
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
            AnalyticsEvents.Downloading.LogEvent(DownloadHelper.GetMBNormalize(SizeDownloaded), seconds, DownloadHelper.GetMBNormalize(SizeDownload));
        }
    }
}
