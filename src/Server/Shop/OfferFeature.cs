/*
 * Decides when offers open and when purchase counters start again, and keeps the result in the
 * account's parts. BeginDay clears counters, mails unclaimed rewards, then activates
 * condition-based offers, the second starter packs and the sales of the weekday, in that order.
 * OnAction checks the condition-based offers again when the player makes progress, and OfferWeapon
 * reacts to a lost battle. IsMet evaluates the pack conditions for these paths.
 */
namespace Eightfold.Server;

/// <summary>Resets the daily and weekly purchase limits, and activates limited-time offers.</summary>
public sealed class OfferFeature : Feature
{
    /// <summary>Weekday of the sale, counted from 0 for Thursday, since 1 January 1970 was a Thursday.</summary>
    private const int FlashSaleDay = 2;

    /// <inheritdoc cref="FlashSaleDay"/>
    private const int UpgradeOfferDay = 5;

    /// <inheritdoc cref="FlashSaleDay"/>
    private const int GroupSaleDay = 0;

    /// <summary>Minimum time between two weapon offers for the same hero, in seconds.</summary>
    private const long WeaponOfferCooldownSeconds = 7 * TimeHelper.SecondsInDay;

    /// <summary>
    /// Actions after which offer conditions are checked at once. Conditions on online time, logins
    /// or owned heroes have no trigger here, so they are noticed at the next of these actions or
    /// the next BeginDay.
    /// </summary>
    private static readonly QuestType[] OfferTriggers = [QuestType.ACCOUNT_REACH_LEVEL, QuestType.CAMPAIGN_PASS_STAGE, QuestType.HERO_REACH_LEVEL];

    public OfferFeature()
    {
        RegisterPart<PlayerShop>(PlayerDataType.SHOP);
        RegisterPart<PlayerSpecialOffer>(PlayerDataType.SPECIAL_OFFER);
        RegisterPart<PlayerStarterPack>(PlayerDataType.STARTER_PACK);
        RegisterPart<PlayerFlashSale>(PlayerDataType.FLASH_SALE);
        RegisterPart<PlayerStarterPackSkin>(PlayerDataType.STARTER_PACK_SKIN);
        RegisterPart<PlayerHeroWeaponOffer>(PlayerDataType.HERO_WEAPON_OFFER);
        RegisterPart<PlayerDailyEnhanceOffer>(PlayerDataType.DAILY_ENHANCE_PACK);
        RegisterPart<PlayerStarterWeapon>(PlayerDataType.STARTER_WEAPON);
        RegisterPart<PlayerFlashSale3>(PlayerDataType.FLASH_SALE_3);
        RegisterPart<PlayerStarterPack2>(PlayerDataType.STARTER_PACK_2);
        RegisterPart<PlayerFullSetOffer>(PlayerDataType.FULL_SET_OFFER);
        RegisterPart<PlayerSkipAdOffer>(PlayerDataType.SKIP_AD);
        RegisterPart<PlayerAds>(PlayerDataType.ADS_MAIN);
        On(OpCode.STARTER_WEAPON_CHECK_IN_CLAIM, ClaimStarterWeaponReward);
        On(OpCode.FLASH_SALE_3_POP_UP, request =>
        {
            request.Account.Get<PlayerFlashSale3>().IsSeen = true;
            return LogicCode.SUCCESS;
        });
    }

    protected internal override void InitializeAccount(Account account) => account.Get<PlayerStarterWeapon>().OfferStartTime = Server.Now;

    protected internal override void BeginDay(Account account)
    {
        var ads = account.Get<PlayerAds>();
        (ads.ClaimedRewardCount, ads.RestartCount) = (0, 0);
        var shop = account.Get<PlayerShop>();
        foreach (var counter in (Dictionary<int, int>[])[shop.CurrencyPackPurchasesToday, shop.BundlePurchasesToday, shop.PetPackPurchasesToday,
            shop.ChestAdsWatchedToday])
            counter.Clear();
        account.Get<PlayerSkipAdOffer>().SubtractDays(account.Get<LastDay>().DaysPassed);
        MailExpiredWeaponRewards(account);
        ActivateOffers(account);
        ActivateSecondStarterPacks(account);
        ActivateWeeklySales(account);
        // The steps above run each time a day begins; only the weekly counters below wait for a
        // new week. Pet packs have a counter of each kind.
        if (!account.Get<LastDay>().IsNewWeek) return;
        shop.WeeklyBundlePurchases.Clear();
        shop.PetPackPurchasesThisWeek.Clear();
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        if (OfferTriggers.Contains(action)) ActivateOffers(account);
        // Only notifies and stores nothing. The target is compared with the condition value of the
        // full sets, and one match is enough for the single message.
        if (action == QuestType.CAMPAIGN_PASS_STAGE && PackFamily.FullSets.Packs.All(Server.RuleBook).Any(set => set.Condition.ConditionValue == target))
            Server.Notify(account, NotificationType.FULL_SET_OFFER_OPEN);
    }

    /// <summary>Offers a weapon after a defeat by a boss, if one is for sale that would have been strong enough to win.</summary>
    internal void OfferWeapon(Account account, BattleResultMessage defeat)
    {
        var player = Server.ContextOf(account);
        var offer = account.Get<PlayerHeroWeaponOffer>();
        var bossHealthPercent = defeat.Statistics.BossHealthPercent;
        if (bossHealthPercent <= 0) return;
        foreach (var hero in defeat.HeroIds.Select(account.Heroes.GetPlayerHero).OfType<PlayerHero>())
        {
            // A hero without an entry counts as offered at time 0, so the first offer isn't held
            // back. A hero offered at time T is skipped until T plus seven days, and the next hero
            // is tried.
            if (Server.Now < offer.StartTimes.GetValueOrDefault(hero.HeroId) + WeaponOfferCooldownSeconds) continue;
            // The pack must be for this hero, still have purchases left, and contain at least one
            // reward that passes the comparison. Any remaining count except 0 passes, negative
            // ones included.
            if (!PackFamily.HeroWeapons.Packs.All(Server.RuleBook).Any(pack =>
                pack.HeroId == hero.HeroId && PackFamily.HeroWeapons.RemainingPurchasesOf(pack, player) != 0
                && pack.Rewards.Exists(reward =>
                    WeaponComparison.WouldHaveWon(hero, reward, bossHealthPercent, account.Info.ServerId, Server.RuleBook))))
                continue;
            // Stops after the first suitable hero in the order of the defeated team, so one defeat
            // opens at most one offer and starts one cooldown.
            offer.Begin(hero.HeroId, Server.Now);
            Server.Notify(account, NotificationType.HERO_WEAPON_OFFER_ACTIVE);
            return;
        }
    }

    private LogicCode ClaimStarterWeaponReward(Request request)
    {
        var weapon = request.Account.Get<PlayerStarterWeapon>();
        if (weapon.ClaimableStep(Server.RuleBook) is not { } day) return LogicCode.INVALID_INPUT_DATA;
        weapon.ClaimReward(Server.Now);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, day.Rewards));
        return LogicCode.SUCCESS;
    }

    /// <summary>Mails the rewards of the starter weapon offer that the player has paid for, but not claimed in time.</summary>
    private void MailExpiredWeaponRewards(Account account)
    {
        var (weapon, steps) = (account.Get<PlayerStarterWeapon>(), Server.GetTable(AssetPaths.StarterWeaponCheckinData).Steps);
        // Nothing is mailed while the time for claiming still runs, if the offer wasn't bought, or
        // if no step is left. With 7 steps and 3 claimed, the mail holds the rewards of the last
        // 4.
        if (!weapon.IsBought || weapon.ClaimedDayCount >= steps.Count || Server.Now < weapon.RewardsEndTime(Server.RuleBook)) return;
        Server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = "starter_weapon", ContentKey = "mail_event_rest", SenderName = "Eightfold",
            ResourceRewards = [.. steps.Skip(weapon.ClaimedDayCount).SelectMany(step => step.Rewards).Select(reward => MailAttachment.Of(reward))],
        });
        // Marks all steps as claimed, so that the check above returns the next time and the mail
        // isn't sent twice.
        weapon.ClaimedDayCount = steps.Count;
    }

    /// <summary>Activates the offers whose conditions the player meets, each once.</summary>
    private void ActivateOffers(Account account)
    {
        // TryAdd comes last, so a pack is entered only when its conditions hold, and it returns
        // false for one entered before. That keeps the first opening time and prevents a second
        // notification.
        var offers = account.Get<PlayerSpecialOffer>().OpeningTimes;
        foreach (var pack in Server.GetTable(AssetPaths.SpecialOfferData).Packs)
            if (IsMet(account, pack.Condition) && (pack.HideCondition is null || !IsMet(account, pack.HideCondition)) && offers.TryAdd(pack.Id, Server.Now))
                Server.Notify(account, NotificationType.SPECIAL_OFFER_NEW);
        // Called before the starter pack check, which returns early once that pack has started.
        ActivateStarterAccumulation(account);
        var starter = account.Get<PlayerStarterPack>();
        if (starter.StartTime > 0 || !IsMet(account, Server.GetTable(AssetPaths.StarterPackData).Packs[0].Condition)) return;
        starter.StartTime = Server.Now;
        Server.Notify(account, NotificationType.STARTER_PACK_NEW);
    }

    /// <summary>Begins the starter accumulation event once the player has cleared the required campaign stage.</summary>
    private void ActivateStarterAccumulation(Account account)
    {
        // A StartTime of 0 means not begun, so the value set below makes later calls return here.
        // The pattern also fails if the event has no progress.
        if (Server.Feature<LiveEventFeature>()
            .FindProgress(account, LiveEvents.StarterAccumulation) is not (PlayerEventStarterAccumulation { StartTime: 0 } accumulation, var context)
            || context.Get(AssetPaths.StarterAccumulationStart) is not { } condition
                || !account.Get<PlayerCampaign>().HasClearedStage(condition.Content.RequiredStageId))
            return;
        accumulation.StartTime = Server.Now;
        Server.Notify(account, NotificationType.STARTER_ACCUMULATION_OPEN);
    }

    /// <summary>Activates the second starter packs when the first ones are no longer offered.</summary>
    private void ActivateSecondStarterPacks(Account account)
    {
        var (first, second) = (account.Get<PlayerStarterPack>(), account.Get<PlayerStarterPack2>());
        if (first.StartTime > 0 && second.StartTime == 0 && !PackFamily.StarterPacks.IsOffered(Server.ContextOf(account))) second.StartTime = Server.Now;
    }

    /// <summary>
    /// Activates the weekly sales, each on its own weekday: a flash sale with another pack each week, an offer for
    /// upgrading gear, and whole groups of packs.
    /// </summary>
    private void ActivateWeeklySales(Account account)
    {
        // The first quotient is the day number: day 20000 gives week 2857 and day 1, a Friday, on
        // which no sale starts. Only BeginDay leads here, so an account whose day doesn't begin on
        // a sale's weekday misses that sale for the week.
        var (week, day) = Math.DivRem(Server.Now / TimeHelper.SecondsInDay, 7);
        if (day == FlashSaleDay) ActivateFlashSale(account, week);
        if (day == UpgradeOfferDay) ActivateUpgradeOffer(account);
        if (day == GroupSaleDay) ActivateGroupSale(account);
    }

    private void ActivateGroupSale(Account account)
    {
        var sale = account.Get<PlayerFlashSale3>();
        foreach (var group in Server.GetTable(AssetPaths.FlashSale3Data).Packs.GroupBy(pack => pack.GroupId))
        {
            // The first pack's condition decides for its whole group; an unmet one skips only that
            // group.
            if (!IsMet(account, group.First().Condition)) continue;
            sale.Begin(group.Key, group, Server.Now);
            Server.Notify(account, NotificationType.FLASH_SALE_3_PACK_UPDATE);
        }
    }

    private void ActivateFlashSale(Account account, long week)
    {
        var packs = Server.GetTable(AssetPaths.FlashSaleData).Packs;
        // Weeks rotate through the table: with 4 packs, week 2857 picks index 1 and week 2858
        // index 2. The table must not be empty.
        var pack = packs[(int)(week % packs.Count)];
        if (!IsMet(account, pack.Condition)) return;
        account.Get<PlayerFlashSale>().StartTimes[pack.Id] = Server.Now;
        Server.Notify(account, NotificationType.FLASH_SALE_NEW);
    }

    /// <summary>Activates all packs of the offer at once, if the condition of the first one is met.</summary>
    private void ActivateUpgradeOffer(Account account)
    {
        if (!IsMet(account, Server.GetTable(AssetPaths.DailyEnhanceData).Packs[0].Condition)) return;
        var offer = account.Get<PlayerDailyEnhanceOffer>();
        offer.StartTime = Server.Now;
        // Purchases of the previous run must not count against the new one.
        offer.PurchaseCounts.Clear();
        Server.Notify(account, NotificationType.DAILY_ENHANCE_ACTIVE);
    }

    /// <summary>
    /// Thresholds are inclusive. An unknown condition type is never met, so a special offer that
    /// requires it stays closed, while one that has it as its hide condition isn't hidden.
    /// </summary>
    private static bool IsMet(Account account, SpecialOfferCondition condition) => condition.ConditionType switch
    {
        SpecialOfferConditionType.CAMPAIGN_STAGE => account.Get<PlayerCampaign>().HasClearedStage(condition.ConditionValue),
        SpecialOfferConditionType.ACCOUNT_LEVEL => account.Info.Level >= condition.ConditionValue,
        SpecialOfferConditionType.TOTAL_ONLINE_TIME => account.Get<PlayerStatistics>().TotalTimeOnline >= condition.ConditionValue,
        SpecialOfferConditionType.TOTAL_NUMBER_LOGIN => account.Get<PlayerStatistics>().LoginCount >= condition.ConditionValue,
        SpecialOfferConditionType.HAVE_HERO => account.Heroes.IsUnlocked(condition.ConditionValue),
        _ => false,
    };
}
