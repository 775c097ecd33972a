namespace Eightfold.Server;

/// <summary>Counts what is bought and watched, by the day and by the week, and opens offers for their time.</summary>
public sealed class OfferFeature : Feature
{
    /// <summary>Counted from Thursday, as the first day of all was one.</summary>
    private const int FlashDay = 2;

    /// <inheritdoc cref="FlashDay"/>
    private const int SmithsDay = 5;

    /// <inheritdoc cref="FlashDay"/>
    private const int KeysDay = 0;

    /// <summary>Whoever loses often isn't offered a weapon each time.</summary>
    private const long WeaponPause = 7 * TimeHelper.SecondsInDay;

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
        Sends<PlayerFlashSale3>(PlayerDataType.FLASH_SALE_3);
        Sends<PlayerStarterPack2>(PlayerDataType.STARTER_PACK_2);
        Sends<PlayerFullSetOffer>(PlayerDataType.FULL_SET_OFFER);
        Sends<PlayerSkipAdOffer>(PlayerDataType.SKIP_AD);
        Sends<PlayerAds>(PlayerDataType.ADS_MAIN);
        On(OpCode.STARTER_WEAPON_CHECK_IN_CLAIM, ClaimWeaponDay);
        On(OpCode.FLASH_SALE_3_POP_UP, request =>
        {
            request.Account.Get<PlayerFlashSale3>().HadShown = true;
            return LogicCode.SUCCESS;
        });
    }

    protected internal override void Prepare(Account account) => account.Get<PlayerStarterWeapon>().TimeStart = Server.Now;

    protected internal override void BeginDay(Account account)
    {
        var ads = account.Get<PlayerAds>();
        (ads.AdCurrent, ads.AdsViewCycle) = (0, 0);
        var shop = account.Get<PlayerShop>();
        foreach (var counter in (Dictionary<int, int>[])[shop.CurrencyDailyBought, shop.BundleDailyBought, shop.PetGemBoughtDaily, shop.AdsViewLimit])
            counter.Clear();
        account.Get<PlayerSkipAdOffer>().Pass(account.Get<LastDay>().Passed);
        Open(account);
        GoOnWithStarters(account);
        BeginSale(account);
        if (!account.Get<LastDay>().IsNewWeek) return;
        shop.BundleWeeklyBought.Clear();
        shop.PetGemBoughtWeekly.Clear();
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        if (Openers.Contains(done)) Open(account);
        if (done == QuestType.CAMPAIGN_PASS_STAGE && PurchaseFamily.FullSets.Packs.All(Server.Book).Any(set => set.Condition.ConditionValue == target))
            Server.Notify(account, NotificationType.FULL_SET_OFFER_OPEN);
    }

    /// <summary>A boss has won. If a weapon that is for sale would have beaten him, it is offered.</summary>
    internal void OfferWeapon(Account account, CompleteCampaignMessage lost)
    {
        var (buyer, offer, left) = (Server.BuyerOf(account), account.Get<PlayerHeroWeaponOffer>(), lost.InGameStatisticsMessage.BossHealthPercent);
        if (left <= 0) return;
        foreach (var hero in lost.ListHero.Select(account.Heroes.GetPlayerHero).OfType<PlayerHero>())
        {
            if (Server.Now < offer.PacksTimeStart.GetValueOrDefault(hero.HeroId) + WeaponPause) continue;
            if (!PurchaseFamily.HeroWeapons.Packs.All(Server.Book).Any(pack => pack.HeroId == hero.HeroId && PurchaseFamily.HeroWeapons.LeftOf(pack, buyer) != 0
                && pack.Rewards.Exists(thing => StrongerWeapon.WouldHaveWon(hero, thing, left, account.Info.Server, Server.Book)))) continue;
            offer.Begin(hero.HeroId, Server.Now);
            Server.Notify(account, NotificationType.HERO_WEAPON_OFFER_ACTIVE);
            return;
        }
    }

    private LogicCode ClaimWeaponDay(Request request)
    {
        var weapon = request.Account.Get<PlayerStarterWeapon>();
        if (weapon.Ready(Server.Book) is not { } day) return LogicCode.INVALID_INPUT_DATA;
        weapon.ClaimReward(Server.Now);
        request.Answer.PutJson(Server.Rewards.Deliver(request.Account, day.Rewards));
        return LogicCode.SUCCESS;
    }

    /// <summary>What the player has come to calls up its offer, once.</summary>
    private void Open(Account account)
    {
        var offers = account.Get<PlayerSpecialOffer>().PackActiveTime;
        foreach (var pack in Server.Rules(Loaders.SpecialOfferData).Packs)
            if (IsMet(account, pack.Condition) && (pack.HideCondition is null || !IsMet(account, pack.HideCondition)) && offers.TryAdd(pack.Id, Server.Now))
                Server.Notify(account, NotificationType.SPECIAL_OFFER_NEW);
        PlantTrees(account);
        var starter = account.Get<PlayerStarterPack>();
        if (starter.TimeStartPack > 0 || !IsMet(account, Server.Rules(Loaders.StarterPackData).Packs[0].Condition)) return;
        starter.TimeStartPack = Server.Now;
        Server.Notify(account, NotificationType.STARTER_PACK_NEW);
    }

    private void PlantTrees(Account account)
    {
        if (Server.Feature<LiveEventFeature>()
            .Find(account, LiveEvents.StarterAccumulation) is not (PlayerEventStarterAccumulation { TimeOpenPack: 0 } trees, var now)
            || now.Get(Loaders.StarterAccumulationConditionData) is not { } terms || !account.Get<PlayerCampaign>().IsPassStage(terms.Content.Stage)) return;
        trees.TimeOpenPack = Server.Now;
        Server.Notify(account, NotificationType.STARTER_ACCUMULATION_OPEN);
    }

    /// <summary>The second packs for beginners come when the first are gone.</summary>
    private void GoOnWithStarters(Account account)
    {
        var (first, second) = (account.Get<PlayerStarterPack>(), account.Get<PlayerStarterPack2>());
        if (first.TimeStartPack > 0 && second.TimeStart == 0 && !PurchaseFamily.StarterPacks.IsOffered(Server.BuyerOf(account))) second.TimeStart = Server.Now;
    }

    /// <summary>
    /// On one day of the week a flash sale, each time of another pack, on another what makes gear stronger, and on a third whole groups of packs.
    /// </summary>
    private void BeginSale(Account account)
    {
        var (week, day) = Math.DivRem(Server.Now / TimeHelper.SecondsInDay, 7);
        if (day == FlashDay) BeginFlashSale(account, week);
        if (day == SmithsDay) BeginSmithsOffer(account);
        if (day == KeysDay) BeginGroupSale(account);
    }

    private void BeginGroupSale(Account account)
    {
        var sale = account.Get<PlayerFlashSale3>();
        foreach (var group in Server.Rules(Loaders.FlashSale3Data).Packs.GroupBy(pack => pack.Group))
        {
            if (!IsMet(account, group.First().Condition)) continue;
            sale.Begin(group.Key, group, Server.Now);
            Server.Notify(account, NotificationType.FLASH_SALE_3_PACK_UPDATE);
        }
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
