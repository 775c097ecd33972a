namespace Eightfold;

/// <summary>Videos that are watched for a reward: keeps one ready, and tells how each ended.</summary>
public sealed class AdsManager : SingletonMonoDontDestroy<AdsManager>
{
    /// <summary>2 to this power are the seconds of the longest pause between two tries.</summary>
    private const int LongestPause = 6;
    private int _failures;
    private bool _isLoading;

    /// <summary>A video is on the screen.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>The player has paid for rewards without videos.</summary>
    public static bool IsSkipAds => DataAccountPlayer.Own.Info.IsSkipAdsIAP || DataAccountPlayer.PlayerShop?.IsSkipAds == true
        || DataAccountPlayer.PlayerSkipAdOffer?.IsSkipAds == true;

    /// <summary>A reward can be had now.</summary>
    public bool IsReadyVideo => IsSkipAds || Service.IsReady;

    private static IAds Service => World.Device.Services.Ads;

    /// <summary>Begins to fetch videos; again is harmless.</summary>
    public void InitAsync()
    {
        if (!_isLoading) StartForLife(KeepLoaded());
    }

    /// <summary>The road to every reward that a video pays.</summary>
    /// <param name="placement">Where in the game, for those who count it.</param>
    /// <param name="earned">Asks for the reward; learns whether the player got it without a video.</param>
    public void Earn(string placement, Action<bool> earned)
    {
        if (!IsReadyVideo)
        {
            AndroidUtils.ShowToast("not_have_ads_more".Localize());
            return;
        }
        AnalyticsEvents.AdsRequest.Note();
        if (IsSkipAds)
        {
            earned(true);
            return;
        }
        ShowVideo(placement, () =>
        {
            earned(false);
            AnalyticsEvents.AdsReward.Note(placement);
        });
    }

    /// <summary>Shows a video; one of the three is called when it is over.</summary>
    public void ShowVideo(string placement, Action? onSuccess, Action? onFailed = null, Action? onSkip = null)
    {
        if (IsShowing) return;
        IsShowing = true;
        Service.Show(placement, result =>
        {
            IsShowing = false;
            InitAsync();
            Log.Guard(() => (result switch { AdResult.Watched => onSuccess, AdResult.Skipped => onSkip, _ => onFailed })?.Invoke(),
                $"after the video of {placement}");
        }, onRevenue: dollars => AnalyticsEvents.AdImpression.Note(dollars, dollars, "USD", placement));
    }

    private IEnumerator<Wait> KeepLoaded()
    {
        _isLoading = true;
        for (var attempt = 0; !Service.IsReady; attempt++)
        {
            var isAnswered = false;
            Service.Load(isGood =>
            {
                isAnswered = true;
                _failures = isGood ? 0 : _failures + 1;
            });
            yield return Wait.For(() => isAnswered);
            // Often the second try helps: only then does it pay to wait.
            if (!Service.IsReady && attempt % 3 > 0) yield return Wait.RealSeconds(1 << Math.Min(LongestPause, _failures));
        }
        _isLoading = false;
    }
}
