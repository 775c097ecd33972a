/*
 * Resets the purchase and ad counters of an account and starts its timed offers. BeginDay clears
 * the daily counters and, in a new week, the weekly ones, then starts a flash sale. Special offers
 * and the starter pack are tested in Open, both daily and after the actions in Openers. IsMet
 * decides each condition from the account's current state.
 */
namespace Eightfold.Server;

/// <summary>Counts what is bought and watched, by the day and by the week, and opens offers for their time.</summary>
public sealed class OfferFeature : Feature
{
    /// <summary>
    /// Actions that can meet a condition at once. Conditions on online time or logins have no
    /// action here, so they wait for BeginDay.
    /// </summary>
    private static readonly QuestType[] Openers = [QuestType.ACCOUNT_REACH_LEVEL, QuestType.CAMPAIGN_PASS_STAGE, QuestType.HERO_REACH_LEVEL];

    public OfferFeature()
    {
        Sends<PlayerShop>(PlayerDataType.SHOP);
        Sends<PlayerSpecialOffer>(PlayerDataType.SPECIAL_OFFER);
        Sends<PlayerStarterPack>(PlayerDataType.STARTER_PACK);
        Sends<PlayerFlashSale>(PlayerDataType.FLASH_SALE);
        Sends<PlayerStarterWeapon>(PlayerDataType.STARTER_WEAPON);
        Sends<PlayerAds>(PlayerDataType.ADS_MAIN);
    }

    protected internal override void Prepare(Account account) => account.Get<PlayerStarterWeapon>().TimeStart = Server.Now;

    protected internal override void BeginDay(Account account)
    {
        var ads = account.Get<PlayerAds>();
        (ads.AdCurrent, ads.AdsViewCycle) = (0, 0);
        var shop = account.Get<PlayerShop>();
        foreach (var counter in (Dictionary<int, int>[])[shop.CurrencyDailyBought, shop.BundleDailyBought, shop.PetGemBoughtDaily, shop.AdsViewLimit])
            counter.Clear();
        Open(account);
        // What must happen daily belongs above this line; the rest runs only in a new week.
        if (!account.Get<LastDay>().IsNewWeek) return;
        shop.BundleWeeklyBought.Clear();
        shop.PetGemBoughtWeekly.Clear();
        BeginSale(account);
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        // Amount and target are ignored because IsMet reads the account, which must already hold
        // the new level or stage.
        if (Openers.Contains(done)) Open(account);
    }

    /// <summary>What the player has come to calls up its offer, once.</summary>
    private void Open(Account account)
    {
        var offers = account.Get<PlayerSpecialOffer>().PackActiveTime;
        // TryAdd comes last, so a time is stored only for a met condition. It fails for a pack
        // already present, which keeps the first time and prevents a second notice.
        foreach (var pack in Server.Rules(Loaders.SpecialOfferData).Packs)
            if (IsMet(account, pack.Condition) && offers.TryAdd(pack.Id, Server.Now))
                Server.Notify(account, NotificationType.SPECIAL_OFFER_NEW);
        var starter = account.Get<PlayerStarterPack>();
        // A start time above zero marks the pack as opened already.
        if (starter.TimeStartPack > 0 || !IsMet(account, Server.Rules(Loaders.StarterPackData).Packs[0].Condition)) return;
        starter.TimeStartPack = Server.Now;
        Server.Notify(account, NotificationType.STARTER_PACK_NEW);
    }

    /// <summary>A flash sale a week, each time of another pack.</summary>
    private void BeginSale(Account account)
    {
        var packs = Server.Rules(Loaders.FlashSaleData).Packs;
        // Whole weeks since 1970 pick the pack. With five packs, week 2976 gives index 1 and week
        // 2977 index 2. An empty list would divide by zero.
        var pack = packs[(int)(Server.Now / TimeHelper.SecondsInDay / 7 % packs.Count)];
        // A pack whose condition isn't met is not replaced by another, and the next try comes with
        // the next new week.
        if (!IsMet(account, pack.Condition)) return;
        // Overwrites an earlier time, so a pack that comes round again starts afresh.
        account.Get<PlayerFlashSale>().PackIds[pack.Id] = Server.Now;
        Server.Notify(account, NotificationType.FLASH_SALE_NEW);
    }

    /// <summary>
    /// Thresholds are inclusive, and an unlisted condition type is never met.
    /// </summary>
    private static bool IsMet(Account account, SpecialOfferCondition condition) => condition.ConditionType switch
    {
        SpecialOfferConditionType.CAMPAIGN_STAGE => account.Get<PlayerCampaign>().IsPassStage(condition.ConditionValue),
        SpecialOfferConditionType.ACCOUNT_LEVEL => account.Info.Level >= condition.ConditionValue,
        SpecialOfferConditionType.TOTAL_ONLINE_TIME => account.Get<PlayerStatistics>().TotalTimeOnline >= condition.ConditionValue,
        SpecialOfferConditionType.TOTAL_NUMBER_LOGIN => account.Get<PlayerStatistics>().NumberLoginTime >= condition.ConditionValue,
        SpecialOfferConditionType.HAVE_HERO => account.Heroes.IsUnlock(condition.ConditionValue),
        _ => false,
    };
}
