using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Keeps the game's content current without a new program: asks for the published content of this version, fetches
/// what this device lacks, and from then on has it read before the built-in files.
/// </summary>
public sealed class AssetBundleController : SingletonMonoDontDestroy<AssetBundleController>
{
    private const float PauseBetweenChecks = 10;
    private const float SecondsForText = 30;
    private const float SecondsForBundle = 600;
    private const float SecondsBetweenReports = 5;
    private const int Gone = 404;

    private readonly AssetBundleLink _link = new();
    private readonly List<IDisposable> _requests = [];

    /// <summary>The hashes of what didn't lie where it should.</summary>
    private readonly HashSet<string> _doubted = [];

    private BundleCache _cache = null!;
    private AssetBundleConfig _config = new();
    private DownloadAssetBundle _download = new();
    private Action? _known;
    private bool _isComplete;
    private bool _isDownloading;

    /// <summary>All that is published is here, or all that can be had.</summary>
    public bool IsReady => _isComplete || _isDownloading && _download.IsHopeless;

    /// <summary>Of what is published; 0 until that is known.</summary>
    public int ContentVersion => _config.Version;

    /// <summary>Content comes from the second host.</summary>
    public bool IsBackUp => _link.IsBackUp;

    /// <summary>What is missing is on its way. What never arrives is still asked for, but nobody waits for it.</summary>
    public bool IsDownloadingAsset => _isDownloading && !_download.IsHopeless;

    public ulong SizeDownload => _download.SizeMustDownload;

    public ulong SizeDownloaded => _download.SizeDownloaded;

    /// <summary>0 to 1.</summary>
    public float Progress => SizeDownload == 0 ? 1 : SizeDownloaded / (float)SizeDownload;

    /// <summary>Looks for news, from the beginning if it was at it already.</summary>
    /// <param name="known">Called once it is known what there is to fetch; <see cref="DownLoadAsset"/> fetches it.</param>
    public void GetVersionLink(Action known)
    {
        StopRoutines();
        foreach (var request in _requests) request.Dispose();
        _requests.Clear();
        (_known, _isComplete, _isDownloading) = (known, false, false);
        Fetch(_link.GetLinkVersionURI(), OnGetVersionLinkSuccess, OnGetVersionLinkError);
    }

    /// <summary>Begins to fetch what is missing; nothing waits for it.</summary>
    public void DownLoadAsset()
    {
        if (IsReady) return;
        _isDownloading = true;
        AnalyticsEvents.DownloadStart.Note(DownloadHelper.GetMBNormalize(SizeDownload));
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
            AnalyticsEvents.DownloadEnd.Note(DownloadHelper.GetMBNormalize(SizeDownloaded));
            UseAll();
        }
        else if (_download.Next() is { } next) Fetch(next);
    }

    private void Fetch(AssetBundleInfo info) => _requests.Add(World.Device.Http.Send(
        _link.GetAssetBundleURI(info), answer => OnBundle(info, answer), timeout: SecondsForBundle,
        progress: bytes => _download.Arrive(info, (ulong)bytes)));

    private void OnGetVersionLinkSuccess(string text)
    {
        if (_link.Choose(Json.Read<List<LinkVersion>>(text) ?? []))
            Fetch(_link.GetConfigAssetBundleURI(), OnGetManifestSuccess, OnGetManifestError);
        else if (_link.IsBackUp) SessionSignals.Stuck.Post(new(Keys.VERSION_INVALID.Localize()));
        else Retry();
    }

    private void OnGetVersionLinkError(string error)
    {
        // Who is busy answers the next time.
        Log.Info($"no list of published content yet: {error}");
        Retry();
    }

    /// <summary>Once, however much was missing at the same time.</summary>
    private void Retry() => After(Wait.RealSeconds(PauseBetweenChecks), () =>
    {
        _link.ChangeHost();
        GetVersionLink(_known!);
    });

    private void OnGetManifestSuccess(string text)
    {
        _config = Json.Read<AssetBundleConfig>(text) ?? throw new JsonException("the manifest is empty");
        if (_config.Bundles.Find(info => !info.HasValidHash) is { } unsound) throw new JsonException($"\"{unsound.Name}\" has no hash");
        _download = new DownloadAssetBundle();
        foreach (var info in _config.Bundles)
            if (!_cache.Has(info))
                _download.Queue(info);
        if (_download.IsComplete) UseAll();
        _known?.Invoke();
    }

    private static void OnGetManifestError(string error) => SessionSignals.Stuck.Post(new(error, GameApp.QuitGame));

    private void OnBundle(AssetBundleInfo info, HttpResult answer)
    {
        if (answer.IsSuccess && _cache.Keep(info, answer.Body))
        {
            _download.Complete(info);
            return;
        }
        _download.ReDownload(info);
        // Something newer may have taken its place. Where nothing has, a second look would only hold the player up.
        if ((answer.IsSuccess || answer.Status == Gone) && _doubted.Add(info.Hash)) Retry();
    }

    private void UseAll()
    {
        // What was missing has come after all: there is no need to look again.
        StopRoutines();
        (_isComplete, _isDownloading) = (true, false);
        var changed = _cache.Use(_config);
        if (changed.Count == 0) return;
        foreach (var folder in changed) World.Assets.ForgetFolder(folder);
        LoadResourcesController.Instance.Forget();
        AppSignals.DownloadAssetBundleComplete.Post();
    }

    /// <summary>Whatever goes wrong with the answer counts as no answer.</summary>
    private void Fetch(string address, Action<string> onSuccess, Action<string> onError) =>
        _requests.Add(World.Device.Http.Send(address, answer =>
        {
            if (!answer.IsSuccess)
            {
                onError(answer.Error!);
                return;
            }
            try
            {
                onSuccess(answer.Text);
            }
            catch (Exception error) when (error is JsonException or FormatException or ArgumentException)
            {
                onError(error.Message);
            }
        }, timeout: SecondsForText));

    private IEnumerator<Wait> ReportProgress()
    {
        for (var seconds = SecondsBetweenReports; ; seconds += SecondsBetweenReports)
        {
            yield return Wait.RealSeconds(SecondsBetweenReports);
            if (!_isDownloading) yield break;
            AnalyticsEvents.Downloading.Note(DownloadHelper.GetMBNormalize(SizeDownloaded), seconds, DownloadHelper.GetMBNormalize(SizeDownload));
        }
    }
}
