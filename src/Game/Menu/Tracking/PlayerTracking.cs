/*
 * Keeps the player's lifetime statistics and mirrors them to analytics as user properties and
 * events. OnCreated counts the session, subscribes to the account, shop, menu and battle signals
 * and starts the playing time report. The handlers for money, ads and purchases update the shared
 * PlayerStatistics first and then send the new total, so the order of these two steps matters.
 * ReportAll sends the stored values without changing them.
 */
namespace Eightfold;

/// <summary>Sends analytics about what the player earns, spends, buys and finds. It listens to signals, so that no feature depends on it.</summary>
public sealed class PlayerTracking : PersistentSingleton<PlayerTracking>
{
    private const string SessionCountKey = "af_session";

    /// <summary>Number of watched ads up to which each one gets an analytics event of its own.</summary>
    private const int MaxSeparateAdEvents = 5;

    /// <summary>Currencies whose total income and spending are reported.</summary>
    private static readonly MoneyType[] ReportedCurrencies = [MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina];

    /// <summary>Interval at which the total playing time is reported.</summary>
    public float ReportIntervalSeconds { get; set; }

    /// <summary>
    /// Looked up on each use rather than cached, so handlers work on the account data that is
    /// loaded at that time. Null makes them skip the signal.
    /// </summary>
    private static PlayerStatistics? Statistics => DataAccountPlayer.PlayerStatistics;

    /// <summary>Reports all user properties. Called after the account was loaded.</summary>
    public void ReportAll()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        UserProperty.Level.Set(account.Level);
        UserProperty.CreatedTimestamp.Set(account.CreatedTime);
        UserProperty.InstallId.Set(GameApp.GetInstallId());
        // Session, campaign and statistics are checked separately, so a missing session or
        // campaign leaves out only its own properties.
        if (NetworkController.ConnectionHandler is { } session)
        {
            UserProperty.PlayerId.Set(session.PlayerId);
            UserProperty.Server.Set(session.ServerId);
        }
        if (DataAccountPlayer.PlayerCampaign is { } campaign)
        {
            UserProperty.MaxStage.Set(campaign.NewestClearedStage);
            UserProperty.LastStage.Set(campaign.LastPlayedStageId);
        }
        if (Statistics is not { } statistics) return;
        foreach (var currency in ReportedCurrencies)
        {
            ReportMoney("achieve", currency, statistics.MoneyEarned);
            ReportMoney("spend", currency, statistics.MoneySpent);
        }
        UserProperty.LoginCount.Set(statistics.LoginCount);
        UserProperty.IapCount.Set(statistics.PurchaseCount);
        UserProperty.WatchedAdCount.Set(statistics.RewardAdsWatched);
        UserProperty.Revenue.Set(statistics.Revenue);
    }

    protected override void OnCreated()
    {
        // The raised count is stored before it is logged, so a stored 4 becomes 5 and is sent as
        // 5.
        var sessionCount = World.Device.Settings.GetInt(SessionCountKey) + 1;
        World.Device.Settings.Set(SessionCountKey, sessionCount);
        AnalyticsEvents.Session.LogEvent(sessionCount);

        AccountSignals.CurrencyEarned.Listen(this, OnEarned);
        // Prices paid and currency removed arrive as different signals but end in the same
        // spending total.
        AccountSignals.PricePaid.Listen(this, cost => OnSpent(cost.MoneyType, cost.Value));
        AccountSignals.CurrencyRemoved.Listen(this, spent => OnSpent((MoneyType)spent.Id, spent.Value));
        ShopSignals.StorePurchaseCompleted.Listen(this, OnPurchased);
        MenuSignals.DailyRewardClaimed.Listen(this, () => AnalyticsEvents.DailyReward.LogEvent());
        BattleSignals.HiddenBoxDestroyed.Listen(this, () =>
        {
            AnalyticsEvents.ArtifactFound.LogEvent();
            AnalyticsEvents.ArtifactFoundInStage.LogEvent(StageBattle.FullStageId);
        });
        // The interval is passed by value here, so ReportIntervalSeconds has to be set before
        // OnCreated runs; later changes don't reach this timer.
        Every(ReportIntervalSeconds, () =>
        {
            if (Statistics is { } statistics) UserProperty.OnlineTime.Set(statistics.GetTotalOnlineTime());
        });
    }

    private static void OnEarned(Resource earned)
    {
        if (Statistics is not { } statistics) return;
        var currency = (MoneyType)earned.Id;
        statistics.AddMoneyEarned(currency, earned.Value);
        ReportMoney("achieve", currency, statistics.MoneyEarned);
        // Watched ads are recognised by the currency they pay out, so any income in that currency
        // counts as one ad, whatever its amount.
        if (currency == Wallet.AdVipPointPerAd.MoneyType) OnAdWatched(statistics);
    }

    private static void OnSpent(MoneyType currency, long amount)
    {
        if (Statistics is not { } statistics) return;
        statistics.AddMoneySpent(currency, amount);
        ReportMoney("spend", currency, statistics.MoneySpent);
    }

    /// <summary>
    /// Skips currencies outside ReportedCurrencies, though their totals are still kept. For "spend"
    /// and Gold the property is money_spend_gold; a currency without a total yet is sent as 0.
    /// </summary>
    private static void ReportMoney(string action, MoneyType currency, Dictionary<MoneyType, long> totals)
    {
        if (ReportedCurrencies.Contains(currency))
            new UserProperty($"money_{action}_{currency.ToString().ToLowerInvariant()}").Set(totals.GetValueOrDefault(currency));
    }

    /// <summary>
    /// The fifth ad sends both its numbered event and the general one; from the sixth on, only the
    /// general one is sent. Without campaign data the stage is sent as 0.
    /// </summary>
    private static void OnAdWatched(PlayerStatistics statistics)
    {
        var count = ++statistics.RewardAdsWatched;
        UserProperty.WatchedAdCount.Set(count);
        if (count <= MaxSeparateAdEvents) AnalyticsEvents.NthAdWatched.LogNumberedEvent(count);
        AnalyticsEvents.AdWatched.LogEvent(count, DataAccountPlayer.PlayerCampaign?.LastPlayedStageId ?? 0);
    }

    /// <summary>
    /// A product id that matches no pack changes and reports nothing. Revenue is added up from the
    /// pack's dollar price.
    /// </summary>
    private static void OnPurchased(string productId)
    {
        if (Statistics is not { } statistics || IAPManager.Instance.FindPack(productId) is not { } pack) return;
        statistics.AddRevenue(pack.DollarPrice);
        UserProperty.IapCount.Set(statistics.PurchaseCount);
        UserProperty.Revenue.Set(statistics.Revenue);
    }
}
