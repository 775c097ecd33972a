using R3;

namespace Eightfold;

/// <summary>Hears what players earn, spend, buy and find, and notes it: no feature has to know that somebody counts.</summary>
public sealed class PlayerTracking : SingletonMonoDontDestroy<PlayerTracking>
{
    /// <summary>Who has watched so many videos watches them anyway.</summary>
    private const int VideosNoted = 5;

    /// <summary>The sales whose purchases are told apart.</summary>
    private static readonly (PurchaseFamily Family, string Name)[] Sales = [(PurchaseFamily.FlashSales, "flashsale"), (PurchaseFamily.FullSets, "full_set_offer")];

    /// <summary>So often is told for how long somebody has played.</summary>
    public float OnlineSeconds { get; set; }

    private static PlayerStatistics? Statistics => DataAccountPlayer.PlayerStatistics;

    protected override void OnCreated()
    {
        AccountSignals.EarnMoney.Listen(this, NoteEarned);
        AccountSignals.SpendMoneyCost.Listen(this, cost => NoteSpent(cost.MoneyType, cost.Value));
        AccountSignals.SpendMoneyResource.Listen(this, spent => NoteSpent((MoneyType)spent.Id, spent.Value));
        ShopSignals.Bought.Listen(this, NoteBought);
        ShopSignals.PurchaseSuccess.Listen(this, NotePaid);
        MenuSignals.ClaimDailyReward.Listen(this, () => GameTracking.Note("af_daily_reward"));
        BattleSignals.DestroyHiddenBox.Listen(this, () =>
        {
            GameTracking.Note("hidden_achieve");
            GameTracking.Note("af_hidden_achieve", ("stage", ManagerStageMode.FullStageId));
        });
        World.Streams.Interval(OnlineSeconds, real: true).Subscribe(_ =>
        {
            if (Statistics is { } statistics) GameTracking.SetProperty("online_time", statistics.GetTotalOnlineTime());
        }).UntilDeactivated(this);
    }

    private static void NoteEarned(Resource earned)
    {
        if (Statistics is not { } statistics) return;
        var money = (MoneyType)earned.Id;
        statistics.AddMoneyEarn(money, earned.Value);
        GameTracking.SetMoney("achieve", money, statistics.MoneyEarn);
        if (money == Purse.Advert.MoneyType) NoteVideo(statistics);
    }

    private static void NoteSpent(MoneyType money, long value)
    {
        if (Statistics is not { } statistics) return;
        statistics.AddMoneySpend(money, value);
        GameTracking.SetMoney("spend", money, statistics.MoneySpend);
    }

    private static void NoteVideo(PlayerStatistics statistics)
    {
        var count = ++statistics.NumberWatchRewardAds;
        GameTracking.SetProperty("number_ads", count);
        if (count <= VideosNoted) GameTracking.Note($"af_complete_reward_video{count}");
        GameTracking.Note("af_rewarded_completion", ("count", count), ("stage", DataAccountPlayer.PlayerCampaign?.LastStagePlay ?? 0));
    }

    private static void NoteBought(PurchasePack pack)
    {
        foreach (var (family, name) in Sales)
            if (family.Packs.All(DataAccountPlayer.Rules).Contains(pack))
                GameTracking.Note($"{(pack.Road == PurchaseRoad.Store ? "purchase" : "free")}_{name}", ("pack_id", pack.Id), ("store_pack_id", pack.PackageNameIAP));
    }

    private static void NotePaid(string product)
    {
        if (Statistics is not { } statistics || IAPManager.Instance.GetPurchasePack(product) is not { } pack) return;
        statistics.Revenue += pack.PriceValue;
        GameTracking.SetProperty("iap_count", statistics.NumberPurchase);
        GameTracking.SetProperty("revenue", statistics.Revenue);
        GameTracking.Note("af_purchase", ("af_quantity", 1), ("af_content_id", product), ("af_revenue", pack.PriceValue), ("server", NetworkController.ConnectionHandler?.ServerId ?? 0));
    }
}
