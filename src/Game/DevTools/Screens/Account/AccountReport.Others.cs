/*
 * Turns the player's social, shop, event, ranking and device data into report lines. Each section
 * is an iterator that the table of sections refers to; it reads the account only while the page
 * enumerates it, so showing a section again gives current values. Within a section, a title line
 * opens a group and the lines after it belong to that group. Text, durations and item lines come
 * from the helpers that all sections share, and bars are shares from 0 to 1, or null where nothing
 * is running.
 */
namespace Eightfold;

/// <summary>Sections about mail, friends, shop, events, leaderboards and the server.</summary>
internal static partial class AccountReport
{
    /// <summary>
    /// Compared with an index that starts at 0, so 8 shows places 1 to 8. The player's own row is
    /// shown in addition if it's further down.
    /// </summary>
    private const int MaxShownRanks = 8;

    /// <summary>
    /// Yields one line for each mail, directly followed by lines for what is attached to it, so the
    /// order of the yields is what ties attachments to their mail.
    /// </summary>
    private static IEnumerable<AccountLine> ReportMail()
    {
        var mailbox = DataAccountPlayer.PlayerMailbox!;
        foreach (var mail in mailbox.GeneralMails)
        {
            // A state other than new or read is shown as claimed. Only new mails are white, so
            // read and claimed ones look equally inactive.
            yield return new(mail.SubjectKey.Localize(),
                $"from {mail.SenderName}, {(mail.State == MailState.New ? "new" : mail.State == MailState.Read ? "read" : "claimed")}",
                World.Assets.Sprite("common/icon_mail"))
                { Color = mail.State == MailState.New ? Color.White : InactiveColor };
            // Attachments are listed whatever the state of the mail, so a claimed mail still shows
            // what it contained.
            foreach (var attachment in mail.ResourceRewards) yield return CreateItemLine(attachment.Type, attachment.Id, $"× {attachment.Amount:N0}");
            foreach (var piece in mail.EquipmentRewards) yield return CreateItemLine(ResourceType.Equipment, piece.Id, $"+{piece.Level}");
        }
        // Without this line, an empty mailbox would leave the page blank below its title.
        if (mailbox.GeneralMails.Count == 0) yield return new("The mailbox is empty.");
    }

    /// <summary>
    /// Lists friends first and then incoming requests; both use the local function at the end,
    /// which differs only in the last words of the value.
    /// </summary>
    private static IEnumerable<AccountLine> ReportFriends()
    {
        var box = DataAccountPlayer.PlayerFriendBox!;
        // The limit isn't fixed: it's looked up for the current account level.
        yield return AccountLine.Title("FRIENDS",
            $"{box.GetFriendCount()} of {PlayerBasicInfo.Config.GetMaxFriends(DataAccountPlayer.Account.Info.Level)}");
        // The order is the one that PlayerFriend defines for itself. The two points are
        // independent: the first text tells whether a point from this friend can be claimed, the
        // second whether the friend is among today's recipients. With both, the value ends in
        // "sent a point, got one".
        foreach (var friend in box.Friends.Values.Order())
            yield return Player(friend,
                (box.CanClaimPoint(friend.FriendId) ? "sent a point" : "no point") + (box.PointRecipientsToday.Contains(friend.FriendId) ? ", got one" : ""));
        yield return AccountLine.Title("WOULD LIKE TO BE");
        foreach (var friend in box.IncomingRequests.Values) yield return Player(friend, "asks");

        // Shows either that the friend is online or the last activity, never both.
        static AccountLine Player(PlayerFriend friend, string value) =>
            new(friend.FriendName, $"level {friend.Level}, {(friend.IsOnline() ? "here now" : friend.FormatLastActivity())}, {value}",
                IconHelper.GetAvatar(friend.AvatarId));
    }

    /// <summary>
    /// Combines the configured packs and chests with the player's own counters, which are kept by
    /// pack id or chest id.
    /// </summary>
    private static IEnumerable<AccountLine> ReportShop()
    {
        var shop = DataAccountPlayer.PlayerShop!;
        // Pairs each title with the packs to look up and the counter to read. Currency packs
        // appear twice, with today's purchases and with the total, so one pack can be listed under
        // both titles.
        foreach (var (title, packs, counts) in ((string, AssetPath<PackCollection>, Dictionary<int, int>)[])[
                     ("BOUGHT TODAY", AssetPaths.ShopCurrencyData, shop.CurrencyPackPurchasesToday),
                     ("BUNDLES OF THE DAY", AssetPaths.DailyBundleData, shop.BundlePurchasesToday),
                     ("BUNDLES OF THE WEEK", AssetPaths.WeeklyBundleData, shop.WeeklyBundlePurchases),
                     ("EGGS OF THE WEEK", AssetPaths.ShopPetTabGemData, shop.PetPackPurchasesThisWeek),
                     ("BOUGHT EVER", AssetPaths.ShopCurrencyData, shop.TotalCurrencyPackPurchases)])
        {
            yield return AccountLine.Title(title);
            // Goes through the configured packs rather than the counters, which keeps the order of
            // the shop and leaves out counted ids that no pack has. Packs that weren't bought are
            // skipped. Two purchases of a pack with a limit of 5 read "× 2 of 5"; a limit of 0 is
            // left out.
            foreach (var pack in packs.Get()!.Packs)
                if (counts.GetValueOrDefault(pack.Id) is var count and > 0)
                    yield return CreatePackLine(pack, $"× {count}{(pack.MaxPurchases > 0 ? $" of {pack.MaxPurchases}" : "")}");
        }
        yield return AccountLine.Title("CHESTS");
        // An interval of 0 is tested first, as such a chest has no free draw at all. Otherwise a
        // time in the future gives the wait, and a past or missing time, which counts as 0, means
        // that a draw is free now.
        foreach (var chest in AssetPaths.ShopChests.Get()!.Chests)
            yield return new($"Chest {chest.Id}", $"{shop.DrawPoints.GetValueOrDefault(chest.Id)} points, "
                + (chest.FreeDrawInterval == 0 ? "never free"
                    : shop.NextFreeDrawTimes.GetValueOrDefault(chest.Id) is var nextFreeTime && nextFreeTime > Now
                        ? $"free in {FormatDuration(nextFreeTime - Now)}"
                    : "free now"), World.Assets.Sprite("common/icon_chest"));
        yield return AccountLine.Title("CARDS AND FUNDS");
        foreach (var (card, days) in shop.RemainingSubscriptionDays) yield return new($"Card {card}", $"{days} days left");
        yield return new("Growth fund", $"{shop.ClaimedFreeGrowthLevels.Count} free rewards claimed, {(shop.IsGrowthFundBought ? "bought" : "not bought")}");
        yield return new("Weapons wished for", Join(shop.WishListHeroes.Select(HeroName)));
        yield return new("Adverts", shop.SkipsAds ? "skipped" : "shown");
    }

    /// <summary>
    /// Covers four kinds of offers, each with its own record in the account and its own configured
    /// list of packs or steps.
    /// </summary>
    private static IEnumerable<AccountLine> ReportOffers()
    {
        yield return AccountLine.Title("SPECIAL OFFERS");
        var offers = DataAccountPlayer.PlayerSpecialOffer!;
        foreach (var pack in AssetPaths.SpecialOfferData.Get()!.Packs)
        {
            // The default of -1 marks a pack that has no opening time, which lets the next line
            // tell "not open yet" from "over".
            var openingTime = offers.OpeningTimes.GetValueOrDefault(pack.Id, -1);
            // The bar shows how much of the time has passed, while the text shows what is left. A
            // pack with a duration of 3600 that opened 900 seconds ago has 2700 seconds left and a
            // bar of 0.25. Packs that can't be bought get no bar.
            yield return CreatePackLine(pack,
                offers.IsPurchasable(pack) ? $"{FormatDuration(openingTime + pack.Duration - Now)} left" : openingTime < 0 ? "not open yet" : "over") with
                { Progress = offers.IsPurchasable(pack) ? (float)(Now - openingTime) / pack.Duration : null };
        }
        var weapon = DataAccountPlayer.PlayerStarterWeapon!;
        // Remaining rewards are checked before the offer itself, so "bought" is shown only while
        // there is something left to collect.
        yield return AccountLine.Title("FIRST WEAPON",
            weapon.HasRewardsLeft(DataAccountPlayer.Rules) ? "bought" : PackFamily.StarterWeapons.IsOffered(PlayerContext.Local) ? "on offer" : "over");
        yield return new("Days claimed", $"{weapon.ClaimedDayCount} of {AssetPaths.StarterWeaponCheckinData.Get()!.Steps.Count}");
        var daily = DataAccountPlayer.PlayerDailyLogin!;
        yield return AccountLine.Title("GIFTS OF THE DAY", daily.CanClaim ? "one waits" : "claimed");
        yield return new("Came so far", $"{daily.ClaimedCount} of {AssetPaths.DailyRewards.Get()!.Steps.Count}")
        {
            Progress = (float)daily.ClaimedCount / AssetPaths.DailyRewards.Get()!.Steps.Count
        };
        var ads = DataAccountPlayer.PlayerAds!;
        // Restarts are counted from 0, so an account without any is in round 1.
        yield return new("Adverts of the hub", $"{ads.ClaimedRewardCount} of {AssetPaths.HomeAdRewards.Get()!.Steps.Count}, round {ads.RestartCount + 1}")
        {
            Progress = (float)ads.ClaimedRewardCount / AssetPaths.HomeAdRewards.Get()!.Steps.Count
        };
    }

    /// <summary>
    /// Takes the icon of the first reward to stand for the whole pack; a pack without rewards gets
    /// no icon.
    /// </summary>
    private static AccountLine CreatePackLine(PurchasePack pack, string value) =>
        new(pack.NameKey.Localize(), value, pack.Rewards is [var first, ..] ? IconHelper.GetIcon(first.Type, first.Id) : null);

    private static IEnumerable<AccountLine> ReportEvents()
    {
        // True sorts after false, so the descending order puts running events on top. Within both
        // groups, the earliest end comes first.
        foreach (var eventRun in DataAccountPlayer.PlayerEventTimes.Runs.Values.OrderByDescending(run => run.IsRunning()).ThenBy(run => run.EndTime))
            yield return new(ToReadableText(eventRun.EventType),
                $"season {eventRun.Season}, "
                    + (eventRun.IsRunning() ? $"{FormatDuration(eventRun.EndTime - Now)} left" : $"ended {FormatDate(eventRun.EndTime)}"))
            {
                // The cast comes before the division, because whole numbers would give 0 until the
                // end. A run from 100 to 500 has a bar of 0.25 at 200.
                Progress = eventRun.IsRunning() ? (float)(Now - eventRun.StartTime) / (eventRun.EndTime - eventRun.StartTime) : null,
                Color = eventRun.IsRunning() ? Color.White : InactiveColor,
            };
    }

    /// <summary>
    /// Shows each type of leaderboard that has been received. The page requests them after loading
    /// the account and shows its section again when the answer arrives.
    /// </summary>
    private static IEnumerable<AccountLine> ReportLeaderboards()
    {
        foreach (var type in Enum.GetValues<RankingType>())
        {
            // A board that isn't there yet is left out completely, title included.
            if (DataAccountPlayer.Leaderboards.Get(type) is not { } board) continue;
            // The server counts ranks from 0 in the boss trial, unlike on other leaderboards.
            var rank = board is RankingBoard<BossTrialRankingRow> ? board.Rank + 1 : board.Rank;
            // Uses the adjusted rank, so a boss trial rank of 0 reads "place 1", while 0 on
            // another board means that the player isn't on it.
            yield return AccountLine.Title(ToReadableText(type).ToUpperInvariant(),
                rank > 0 ? $"place {rank}, the best {board.RankPercent}%" : "not on it");
            // The type of the rows decides which values describe a place. A board with another
            // type of row keeps its title but lists no places.
            IEnumerable<AccountLine> places = board switch
            {
                RankingBoard<ArenaRankingRow> arena => Places(arena, row => $"{row.Elo:N0} points"),
                RankingBoard<SurvivalRankingRow> survival => Places(survival, row => $"{row.Score:N0} points, wave {row.Wave}"),
                RankingBoard<Survival2RankingRow> survival2 => Places(survival2, row => $"wave {row.Wave} in {FormatDuration(row.TotalClearTime)}"),
                RankingBoard<BossTrialRankingRow> trial => Places(trial, row => $"{FormatDuration(row.BattleTime)}, power {row.CombatPower:N0}"),
                _ => [],
            };
            foreach (var line in places) yield return line;
        }

        // Rows are numbered before they are filtered, so the places stay right: a player in place
        // 20 appears as "20." directly below the first eight.
        static IEnumerable<AccountLine> Places<T>(RankingBoard<T> board, Func<T, string> describe) where T : RankingRow =>
            from entry in board.RankingList.Index()
            let row = entry.Item
            where entry.Index < MaxShownRanks || row.PlayerId == OwnPlayerId
            select new AccountLine($"{entry.Index + 1}.  {row.PlayerName}", $"level {row.PlayerLevel}, {describe(row)}", IconHelper.GetAvatar(row.AvatarId))
            {
                Color = row.PlayerId == OwnPlayerId ? TextColors.Good : Color.White,
            };
    }

    /// <summary>
    /// Null without a connection handler; then no row is marked as the player's own.
    /// </summary>
    private static long? OwnPlayerId => NetworkController.ConnectionHandler?.PlayerId;

    private static IEnumerable<AccountLine> ReportStatistics()
    {
        var statistics = DataAccountPlayer.PlayerStatistics!;
        yield return new("Best combo", $"{statistics.HighestCombo} hits");
        yield return new("Quests claimed", $"{statistics.CompletedQuestCount:N0}");
        yield return new("Time played", FormatDuration(statistics.GetTotalOnlineTime()));
        yield return new("Logins", $"{statistics.LoginCount:N0}");
        yield return new("Adverts watched", $"{statistics.RewardAdsWatched:N0}");
        yield return new("Purchases", $"{statistics.PurchaseCount} for ${statistics.Revenue:N2}");
        yield return new("Enemies defeated", $"{statistics.KillsByEnemy.Values.Sum():N0}");
        yield return AccountLine.Title("MONEY EARNED AND SPENT");
        // Goes by the money earned, so a currency without an entry there isn't listed, even if
        // some was spent. A currency that was never spent shows 0.
        foreach (var (type, earned) in statistics.MoneyEarned)
            yield return CreateItemLine(ResourceType.Money, (int)type, $"{earned:N0} earned, {statistics.MoneySpent.GetValueOrDefault(type):N0} spent");
    }

    private static IEnumerable<AccountLine> ReportServerAndDevice()
    {
        yield return new("Guild", DataAccountPlayer.PlayerGuild!.HasGuild ? $"number {DataAccountPlayer.PlayerGuild.GuildId}" : "none");
        // Counts the features in each state instead of naming them; a state without features has
        // no line.
        foreach (var state in DataAccountPlayer.ServerFeatureManager.ServerFeatures.GroupBy(feature => feature.State))
            yield return new($"Features {ToReadableText(state.Key).ToLowerInvariant()}", $"{state.Count()}");
        yield return AccountLine.Title("KEPT ON THIS DEVICE");
        var local = PlayerLocalData.Instance;
        yield return new("Signs in by", ToReadableText(local.AuthProvider));
        yield return new("Volumes", $"music {local.GetMusicVolume():P0}, effects {local.GetSoundEffectsVolume():P0}");
        yield return new("Marked as new", $"{local.NewEquipment.Count} pieces, {local.NewRunes.Count} runes, {local.NewCostumes.Count} costumes");
        var settings = PlayerPrefManager.Instance;
        // The order matters here: the list is cleared, the four keys are added as whole numbers,
        // and only then are the entries read. These calls change the shared instance, and they run
        // each time the section is shown.
        settings.Clear();
        foreach (var key in (string[])["SelectedLanguage", "IsSelectedLanguage", "enemyTestLevel", "player_server"])
            settings.AddKey(SettingType.Int, isSave: true, key);
        foreach (var key in settings.Entries) yield return new(key.Key, key.ValueText);
    }
}
