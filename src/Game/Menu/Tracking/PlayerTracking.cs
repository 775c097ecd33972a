namespace Eightfold;

/// <summary>Sends analytics about what the player earns, spends, buys and finds. It listens to signals, so that no feature depends on it.</summary>
public sealed class PlayerTracking : SingletonMonoDontDestroy<PlayerTracking>
{
    private const string SessionsKey = "af_session";

    /// <summary>Number of watched ads up to which each one gets an analytics event of its own.</summary>
    private const int VideosNoted = 5;

    /// <summary>Currencies whose total income and spending are reported.</summary>
    private static readonly MoneyType[] Counted = [MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina];

    /// <summary>Interval at which the total playing time is reported.</summary>
    public float OnlineSeconds { get; set; }

    private static PlayerStatistics? Statistics => DataAccountPlayer.PlayerStatistics;

    /// <summary>Reports all user properties. Called after the account was loaded.</summary>
    public void Introduce()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        Trait.Level.Tell(account.Level);
        Trait.CreatedTimestamp.Tell(account.CreatedTime);
        Trait.InstallId.Tell(GameApp.GetAppsflyerId());
        if (NetworkController.ConnectionHandler is { } session)
        {
            Trait.PlayerId.Tell(session.PlayerId);
            Trait.Server.Tell(session.ServerId);
        }
        if (DataAccountPlayer.PlayerCampaign is { } campaign)
        {
            Trait.StageMax.Tell(campaign.Stage);
            Trait.StageLast.Tell(campaign.LastPlayedStage);
        }
        if (Statistics is not { } statistics) return;
        foreach (var money in Counted)
        {
            TellMoney("achieve", money, statistics.MoneyEarned);
            TellMoney("spend", money, statistics.MoneySpent);
        }
        Trait.SessionPlay.Tell(statistics.LoginCount);
        Trait.IapCount.Tell(statistics.PurchaseCount);
        Trait.NumberAds.Tell(statistics.RewardAdsWatched);
        Trait.Revenue.Tell(statistics.Revenue);
    }

    protected override void OnCreated()
    {
        var sessions = World.Device.Settings.Int(SessionsKey) + 1;
        World.Device.Settings.Set(SessionsKey, sessions);
        AnalyticsEvents.Session.Note(sessions);

        AccountSignals.EarnMoney.Listen(this, NoteEarned);
        AccountSignals.SpendMoneyCost.Listen(this, cost => NoteSpent(cost.MoneyType, cost.Value));
        AccountSignals.SpendMoneyResource.Listen(this, spent => NoteSpent((MoneyType)spent.Id, spent.Value));
        ShopSignals.PurchaseSuccess.Listen(this, NotePaid);
        MenuSignals.ClaimDailyReward.Listen(this, () => AnalyticsEvents.DailyReward.Note());
        BattleSignals.DestroyHiddenBox.Listen(this, () =>
        {
            AnalyticsEvents.HiddenAchieve.Note();
            AnalyticsEvents.HiddenAchieveAt.Note(ManagerStageMode.FullStageId);
        });
        Every(OnlineSeconds, () =>
        {
            if (Statistics is { } statistics) Trait.OnlineTime.Tell(statistics.GetTotalOnlineTime());
        });
    }

    private static void NoteEarned(Resource earned)
    {
        if (Statistics is not { } statistics) return;
        var money = (MoneyType)earned.Id;
        statistics.AddMoneyEarn(money, earned.Value);
        TellMoney("achieve", money, statistics.MoneyEarned);
        if (money == Wallet.AdViewPoint.MoneyType) NoteVideo(statistics);
    }

    private static void NoteSpent(MoneyType money, long value)
    {
        if (Statistics is not { } statistics) return;
        statistics.AddMoneySpend(money, value);
        TellMoney("spend", money, statistics.MoneySpent);
    }

    private static void TellMoney(string way, MoneyType money, Dictionary<MoneyType, long> sums)
    {
        if (Counted.Contains(money)) new Trait($"money_{way}_{money.ToString().ToLowerInvariant()}").Tell(sums.GetValueOrDefault(money));
    }

    private static void NoteVideo(PlayerStatistics statistics)
    {
        var count = ++statistics.RewardAdsWatched;
        Trait.NumberAds.Tell(count);
        if (count <= VideosNoted) AnalyticsEvents.RewardVideo.NoteOf(count);
        AnalyticsEvents.RewardedCompletion.Note(count, DataAccountPlayer.PlayerCampaign?.LastPlayedStage ?? 0);
    }

    private static void NotePaid(string product)
    {
        if (Statistics is not { } statistics || IAPManager.Instance.GetPurchasePack(product) is not { } pack) return;
        statistics.Revenue += pack.PriceValue;
        Trait.IapCount.Tell(statistics.PurchaseCount);
        Trait.Revenue.Tell(statistics.Revenue);
    }
}
