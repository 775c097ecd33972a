namespace Eightfold.Server;

/// <summary>Counts what is bought and watched, by the day and by the week, and opens offers for their time.</summary>
public sealed class OfferFeature : Feature
{
    /// <summary>Counted from Thursday, as the first day of all was one.</summary>
    private const int FlashDay = 2;

    /// <inheritdoc cref="FlashDay"/>
    private const int SmithsDay = 5;

    private static readonly QuestType[] Openers = [QuestType.ACCOUNT_REACH_LEVEL, QuestType.CAMPAIGN_PASS_STAGE, QuestType.HERO_REACH_LEVEL];

    public OfferFeature()
    {
        Sends<PlayerShop>(PlayerDataType.SHOP);
        Sends<PlayerSpecialOffer>(PlayerDataType.SPECIAL_OFFER);
        Sends<PlayerStarterPack>(PlayerDataType.STARTER_PACK);
        Sends<PlayerFlashSale>(PlayerDataType.FLASH_SALE);
        Sends<PlayerStarterPackSkin>(PlayerDataType.STARTER_PACK_SKIN);
        Sends<PlayerHeroWeaponOffer>(PlayerDataType.HERO_WEAPON_OFFER);
        Sends<PlayerDailyEnhanceOffer>(PlayerDataType.DAILY_ENHANCE_PACK);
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
        BeginSale(account);
        if (!account.Get<LastDay>().IsNewWeek) return;
        shop.BundleWeeklyBought.Clear();
        shop.PetGemBoughtWeekly.Clear();
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        if (Openers.Contains(done)) Open(account);
    }

    /// <summary>What the player has come to calls up its offer, once.</summary>
    private void Open(Account account)
    {
        var offers = account.Get<PlayerSpecialOffer>().PackActiveTime;
        foreach (var pack in Server.Rules(Loaders.SpecialOfferData).Packs)
            if (IsMet(account, pack.Condition) && offers.TryAdd(pack.Id, Server.Now))
                Server.Notify(account, NotificationType.SPECIAL_OFFER_NEW);
        var starter = account.Get<PlayerStarterPack>();
        if (starter.TimeStartPack > 0 || !IsMet(account, Server.Rules(Loaders.StarterPackData).Packs[0].Condition)) return;
        starter.TimeStartPack = Server.Now;
        Server.Notify(account, NotificationType.STARTER_PACK_NEW);
    }

    /// <summary>On one day of the week a flash sale, each time of another pack, and on another what makes gear stronger.</summary>
    private void BeginSale(Account account)
    {
        var (week, day) = Math.DivRem(Server.Now / TimeHelper.SecondsInDay, 7);
        if (day == FlashDay) BeginFlashSale(account, week);
        if (day == SmithsDay) BeginSmithsOffer(account);
    }

    private void BeginFlashSale(Account account, long week)
    {
        var packs = Server.Rules(Loaders.FlashSaleData).Packs;
        var pack = packs[(int)(week % packs.Count)];
        if (!IsMet(account, pack.Condition)) return;
        account.Get<PlayerFlashSale>().PackIds[pack.Id] = Server.Now;
        Server.Notify(account, NotificationType.FLASH_SALE_NEW);
    }

    /// <summary>All its packs begin at once, with the first.</summary>
    private void BeginSmithsOffer(Account account)
    {
        if (!IsMet(account, Server.Rules(Loaders.DailyEnhanceData).Packs[0].Condition)) return;
        var offer = account.Get<PlayerDailyEnhanceOffer>();
        offer.TimeStart = Server.Now;
        offer.PacksBought.Clear();
        Server.Notify(account, NotificationType.DAILY_ENHANCE_ACTIVE);
    }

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
