namespace Eightfold;

/// <summary>Rewarded ads: preloads the next one, and reports how each ended.</summary>
public sealed class AdsManager : PersistentSingleton<AdsManager>
{
    /// <summary>Exponent of the maximum delay between two attempts: 2^6 seconds.</summary>
    private const int MaxDelayExponent = 6;
    private int _failureCount;
    private bool _isLoading;

    /// <summary>Whether an ad is being shown.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>Whether the player has paid to get ad rewards without watching.</summary>
    public static bool CanSkipAds => DataAccountPlayer.Account.Info.CanSkipAds || DataAccountPlayer.PlayerShop?.SkipsAds == true
        || DataAccountPlayer.PlayerSkipAdOffer?.SkipsAdsToday == true;

    /// <summary>Whether the player can get an ad reward now.</summary>
    public bool IsAdRewardAvailable => CanSkipAds || Service.IsReady;

    private static IAds Service => World.Device.Services.Ads;

    /// <summary>Starts to load an ad, unless one is being loaded already.</summary>
    public void StartLoading()
    {
        if (!_isLoading) StartPersistent(LoadWithRetries());
    }

    /// <summary>Shows an ad, unless the player has paid to skip ads, then requests the reward. All ad rewards use this method.</summary>
    /// <param name="placement">Ad placement name for analytics.</param>
    /// <param name="requestReward">
    /// Requests the reward from the server. The argument tells whether the ad was skipped, because the player has paid
    /// for that.
    /// </param>
    public void WatchForReward(string placement, Action<bool> requestReward)
    {
        if (!IsAdRewardAvailable)
        {
            Toasts.Show("not_have_ads_more".Localize());
            return;
        }
        AnalyticsEvents.AdsRequest.LogEvent();
        if (CanSkipAds)
        {
            requestReward(true);
            return;
        }
        ShowAd(placement, () =>
        {
            requestReward(false);
            AnalyticsEvents.AdsReward.LogEvent(placement);
        });
    }

    /// <summary>Shows an ad. One of the three callbacks is called when it is over.</summary>
    public void ShowAd(string placement, Action? onSuccess, Action? onFailed = null, Action? onSkip = null)
    {
        if (IsShowing) return;
        IsShowing = true;
        Service.ShowAd(placement, result =>
        {
            IsShowing = false;
            StartLoading();
            Log.Guard(() => (result switch { AdResult.Watched => onSuccess, AdResult.Skipped => onSkip, _ => onFailed })?.Invoke(),
                $"after the video of {placement}");
        }, onRevenue: dollars => AnalyticsEvents.AdImpression.LogEvent(dollars, dollars, "USD", placement));
    }

    private IEnumerator<Wait> LoadWithRetries()
    {
        _isLoading = true;
        for (var attempt = 0; !Service.IsReady; attempt++)
        {
            var isAnswered = false;
            Service.LoadAd(isLoaded =>
            {
                isAnswered = true;
                _failureCount = isLoaded ? 0 : _failureCount + 1;
            });
            yield return Wait.For(() => isAnswered);
            // A retry often succeeds at once, so only two of three retries are delayed.
            if (!Service.IsReady && attempt % 3 > 0) yield return Wait.RealSeconds(1 << Math.Min(MaxDelayExponent, _failureCount));
        }
        _isLoading = false;
    }
}
