/*
 * Packs of live events are sold here from the selection on the client to the delivery by the
 * server. Most tests begin with StartAndLoadEvent, which starts an event on the server and waits
 * until the client knows it. ChangeAccount edits or checks the server's account, and the client
 * sees such edits after FetchAccount. Accordingly, PlayerContext.Local stands for the client's
 * view and Server.ContextOf for the server's. Replies arrive while the game is stepped, so the
 * helpers step it until the result is there.
 */
namespace Eightfold.Server.Tests;

/// <summary>Packs of live events, bought by a real client.</summary>
public sealed class EventPackTests : HubTestBase
{
    /// <summary>The product id is all that the store knows of a pack.</summary>
    [Fact]
    public void ProductIdsAreUnique()
    {
        // Distinct keeps a pack that is listed by more than one family from counting as its own
        // duplicate. Packs without a product id are left out, because they would form a group of
        // their own.
        var products = PackFamily.All
            .SelectMany(family => family.Packs.All(DataAccountPlayer.Rules)).Distinct()
            .Where(pack => pack.StoreProductId.Length > 0);
        Assert.Empty(products.GroupBy(pack => pack.StoreProductId).Where(group => group.Count() > 1).Select(group => group.Key));
    }

    /// <summary>Without a selection, nothing is sold. The selection is still known after reloading the account.</summary>
    [Fact]
    public void SelectedCostumeIsSoldOnce()
    {
        // A purchase costs 4, so 9 would pay for two. The 5 left at the end therefore show that
        // the limit stopped the second purchase, not a lack of money.
        ChangeAccount(account => account.Info.Money[MoneyType.LunarLuckyCharm] = 9);
        FetchAccount();
        var shop = StartAndLoadEvent(LiveEvents.LunarNewYearExchange);
        var costumePack = shop.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectionCount > 0);
        var selected = costumePack.SelectableItems[1];
        Buy(shop, costumePack);
        Assert.Equal(9, GetBalance(MoneyType.LunarLuckyCharm));

        // Item numbers count from 1, so 2 selects SelectableItems[1].
        SelectItems(shop, costumePack, 2);
        FetchAccount();
        // This also starts the event anew on the server, and the selection has to survive that
        // too.
        StartAndLoadEvent(LiveEvents.LunarNewYearExchange);
        Assert.Equal([selected], shop.Selection!.ItemsOf(costumePack, PlayerContext.Local));
        Buy(shop, costumePack);
        Buy(shop, costumePack);
        Assert.Equal((5, 0), (GetBalance(MoneyType.LunarLuckyCharm), shop.RemainingPurchasesOf(costumePack, PlayerContext.Local)));
        Assert.True(PlayerContext.Local.Owns(selected));
        ChangeAccount(account => Assert.Equal((true, 5), (Server.ContextOf(account).Owns(selected), account.Info.GetMoney(MoneyType.LunarLuckyCharm))));
    }

    /// <summary>Too many items, too few, a duplicate, and numbers that don't exist.</summary>
    [Theory]
    [InlineData(1, 2, 3)]
    [InlineData(1)]
    [InlineData(2, 2)]
    [InlineData(0, 1)]
    [InlineData(1, 99)]
    public void InvalidSelectionsAreRefused(params int[] itemNumbers)
    {
        var family = StartAndLoadEvent(LiveEvents.CustomizeBundle);
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store);
        Assert.Equal(2, pack.SelectionCount);
        // Two items are needed and numbering starts at 1, so 0 is as invalid as 99.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, RequestSelection(family, pack, itemNumbers));
        // A refusal doesn't block the next attempt, and the numbers of a valid selection needn't
        // ascend.
        Assert.Equal(LogicCode.SUCCESS, RequestSelection(family, pack, 3, 1));
    }

    /// <summary>The number keys select items. Enter confirms the selection once it is complete.</summary>
    [Fact]
    public void ItemsCanBeSelectedByKeyboard()
    {
        var family = StartAndLoadEvent(LiveEvents.CustomizeBundle);
        var pack = family.Packs.OnSale(PlayerContext.Local).First();
        ModuleUIPackChooser.Open(family, pack, image: null);
        Game.Step(60);
        // The first Enter comes after one of two items and must not confirm anything. The second
        // one follows the complete selection.
        foreach (var key in (Key[])[Key.D3, Key.Enter, Key.D1, Key.Enter]) Game.Press(key, 2, framesAfterRelease: 2);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The positions keep the order in which the keys were pressed. If nothing was stored, the
        // empty default makes the comparison fail instead of the lookup.
        Assert.Equal([3, 1], family.Selection!.GetSelectedPositions(PlayerContext.Local).GetValueOrDefault(pack.Id, []));
    }

    [Theory]
    [InlineData(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA)]
    [InlineData(GameEventType.EVENT_HALLOWEEN_BUNDLE)]
    public void CostumePackIsSoldOutOnceAllAreOwned(GameEventType type)
    {
        var family = StartAndLoadEvent(LiveEvents.All[type]);
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectableItems.Exists(item => item.Type == ResourceType.Costume));
        // The check comes before each addition, so the pack has to stay on sale while a costume is
        // missing. With three costumes, it would be checked with 0, 1 and 2 owned, and be sold out
        // after the third.
        foreach (var costume in pack.SelectableItems)
        {
            Assert.Equal((1, false), (family.RemainingPurchasesOf(pack, PlayerContext.Local), family.IsOwned(pack, PlayerContext.Local)));
            ChangeAccount(account => account.Bag.Costumes.Add(costume.Id));
            FetchAccount();
        }
        Assert.Equal((0, true), (family.RemainingPurchasesOf(pack, PlayerContext.Local), family.IsOwned(pack, PlayerContext.Local)));
    }

    /// <summary>After a purchase, the pack is sold out, although the player now owns its content.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_VALENTINE_EXCLUSIVE)]
    [InlineData(GameEventType.EVENT_CELESTIAL_BUNDLE)]
    [InlineData(GameEventType.EVENT_VALENTINE_EXCLUSIVE_SKIN)]
    public void BoughtPackIsSoldOut(GameEventType type) => ChangeAccount(account =>
    {
        // Everything here happens on the server's account, so the client needn't load the event.
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.All[type], day: 0);
        var (family, player) = (LiveEvents.All[type].Shop!, Server.ContextOf(account));
        var pack = family.Packs.OnSale(player).First(pack => pack.Rewards.Exists(item => item.Type == ResourceType.Costume));
        account.Bag.Costumes.AddRange(pack.Rewards.Where(item => item.Type == ResourceType.Costume).Select(costume => costume.Id));
        // Owning the costumes is enough to leave nothing to buy, and IsOwned gives that as the
        // reason.
        Assert.Equal((0, true), (family.RemainingPurchasesOf(pack, player), family.IsOwned(pack, player)));
        family.RecordPurchase(pack, player);
        // The recorded purchase takes precedence: the count stays 0, but the reason is now the
        // purchase, so IsOwned turns false.
        Assert.Equal((0, false), (family.RemainingPurchasesOf(pack, player), family.IsOwned(pack, player)));
    });

    /// <summary>The player has to select again. If the pack is already paid, another item is delivered.</summary>
    [Fact]
    public void SelectionIsClearedIfItemIsOwnedMeanwhile()
    {
        var (liveEvent, family) = (LiveEvents.HalloweenBundle, StartAndLoadEvent(LiveEvents.HalloweenBundle));
        // The count is read before selecting, because a pack that still waits for a selection adds
        // one to it. Selecting takes that one away, and losing the selection brings it back.
        var (pack, pendingCount) = (family.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectionCount > 0), liveEvent.AvailableActionCount);
        SelectItems(family, pack, 1);
        Assert.Equal((pack.SelectableItems[0], pendingCount - 1),
            (Assert.Single(family.SelectedItemsOf(pack, PlayerContext.Local)), liveEvent.AvailableActionCount));
        // The costume reaches the account on the server first. The client keeps showing the
        // selection until it fetches the account.
        ChangeAccount(account => account.Bag.Costumes.Add(pack.SelectableItems[0].Id));
        FetchAccount();
        Assert.Equal((0, pendingCount), (family.SelectedItemsOf(pack, PlayerContext.Local).Count, liveEvent.AvailableActionCount));
        // The request is sent directly, as for a pack that was paid before the selection was lost.
        // The first item is owned by now, so the server has to deliver the second.
        Requests.AskInBackground<PurchaseRewardInbound>(family.StoreRequest!.Value,
            new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: true)));
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        ChangeAccount(account => Assert.Contains(pack.SelectableItems[1].Id, account.Bag.Costumes));
    }

    /// <summary>The shelf still shows the pack, with what the player got.</summary>
    [Fact]
    public void SoldOutPackKeepsItsSelection() => ChangeAccount(account =>
    {
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.HalloweenBundle, day: 0);
        var (family, player) = (LiveEvents.HalloweenBundle.Shop!, Server.ContextOf(account));
        var pack = family.Packs.OnSale(player).Last();
        // Positions count from 1, so 2 stands for SelectableItems[1] in the assertion below.
        family.Selection!.GetSelectedPositions(player)[pack.Id] = [2];
        family.RecordPurchase(pack, player);
        Assert.Equal([pack.SelectableItems[1]], family.SelectedItemsOf(pack, player));
    });

    /// <summary>Some packs always contain the costume, in others the player has chosen it.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_VALENTINE_EXCLUSIVE)]
    [InlineData(GameEventType.EVENT_HALLOWEEN_BUNDLE)]
    public void CostumeForMissingHeroNeedsConfirmation(GameEventType type)
    {
        var (liveEvent, family) = (LiveEvents.All[type], StartAndLoadEvent(LiveEvents.All[type]));
        var pack = family.Packs.OnSale(PlayerContext.Local).Last();
        // The pack for Valentine's Day has a fixed content and its family no selection. Otherwise
        // the highest number selects the last item.
        if (family.Selection is not null) SelectItems(family, pack, pack.SelectableItems.Count);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(liveEvent.Screen)!;
        screen.SelectEvent(type);
        // The last button belongs to the last pack, which was chosen above for that reason. The
        // click must lead to a question before anything is bought.
        FindIn<PackBuyButton>(screen.Object)[^1].Object.Get<Button>()!.Click();
        var question = World.Scenes.Find<ModuleUINotification>()!;
        Assert.Contains("not_own_enough_hero".Localize(), FindIn<Text>(question.Object).Select(text => text.Content));
    }

    /// <summary>The lunar fair has its own question before an exchange, which must tell the same as in other shops.</summary>
    [Fact]
    public void FairWarnsBeforeExchangingCostumeForMissingHero()
    {
        ChangeAccount(account => account.Info.Money[MoneyType.LunarLuckyCharm] = 9);
        var family = StartAndLoadEvent(LiveEvents.LunarNewYearExchange);
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectionCount > 0);
        SelectItems(family, pack, 2);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventLunarNewYearScene)!;
        // The cells can appear later than the screen, and taking the last one of an empty list
        // would throw.
        Game.StepUntil(() => FindIn<LunarExchangeCell>(screen.Object).Count > 0);
        FindIn<LunarExchangeCell>(screen.Object)[^1].Exchange();
        Assert.Contains("not_own_enough_hero".Localize(), FindIn<Text>(MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object).Select(text => text.Content));
    }

    /// <summary>The event of the lunar fair has a badge for a free rocket, and for lucky money to light another.</summary>
    [Fact]
    public void RocketsOfTheFairAreAnnounced()
    {
        StartAndLoadEvent(LiveEvents.LunarNewYearExchange);
        Assert.Equal(1, LiveEvents.LunarNewYearExchange.AvailableActionCount);
        // From here on, only the client's data changes. The count is read right afterwards without
        // a request, so it has to follow from that data.
        AssetPaths.ShopChests.Get()!.GetChest(10)!.RecordFreeDraw(PlayerContext.Local);
        Assert.Equal(0, LiveEvents.LunarNewYearExchange.AvailableActionCount);
        DataAccountPlayer.Account.Info.Money[MoneyType.LunarLuckyMoney] = 1;
        Assert.Equal(1, LiveEvents.LunarNewYearExchange.AvailableActionCount);
    }

    /// <summary>The server would refuse choices made after the end of the event.</summary>
    [Fact]
    public void PopupsCloseWhenTheirEventEnds()
    {
        foreach (var (liveEvent, open) in ((LiveEvent, Action)[])
        [
            (LiveEvents.CustomizeBundle, () =>
                ModuleUIPackChooser.Open(LiveEvents.CustomizeBundle.Shop!, LiveEvents.CustomizeBundle.Shop!.Packs.OnSale(PlayerContext.Local).First(),
                    image: null)),
            (LiveEvents.MazeOfLove, () => MainMenuCanvas.Open<ModuleUIPopupBuyKey>(PanelType.BuyKeysOfLovePopup)!.Show()),
            (LiveEvents.MazeOfLove, () => MainMenuCanvas.Open<MazeMainRewardPopup>(PanelType.MazeOfLoveSelectMainReward)!.Show()),
            (LiveEvents.SevenDayChallenge, () => MainMenuCanvas.Open(PanelType.SevenDayChallengeReward)),
        ])
        {
            StartAndLoadEvent(liveEvent);
            // Remembered before the popup opens, because this is the window that has to be current
            // again once the popup has closed.
            var eventWindow = MainMenuCanvas.Instance!.Panels.CurrentPanel;
            // Ends the run in 2 seconds, in the client's data only. This has to come after
            // StartAndLoadEvent, which fetches the account and with it the times of the events.
            DataAccountPlayer.PlayerEventTimes.GetRun(liveEvent.Type)!.EndTime = GameManager.GetCurrentTime() + 2;
            open();
            // The first check shows that the popup did open. Without it, a popup that never
            // appeared would pass the second check as well.
            Game.Step(30);
            Assert.NotEqual(eventWindow, MainMenuCanvas.Instance.Panels.CurrentPanel);
            Game.Step(150);
            Assert.Equal(eventWindow, MainMenuCanvas.Instance.Panels.CurrentPanel);
        }
    }

    /// <summary>The event ends between payment and delivery. The pack is delivered once, with the selected items.</summary>
    [Fact]
    public void PaidPackIsDeliveredAfterEventEnds()
    {
        var family = StartAndLoadEvent(LiveEvents.CustomizeBundle);
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store);
        SelectItems(family, pack, 3, 1);
        // The selection was stored while the event was running. Clearing the events now leaves the
        // payment to arrive without one.
        Server.Accounts.RunAndSave(Server.DeveloperEvents.Clear);
        // Keyed by result code, so two successful deliveries would leave a single key and fail the
        // comparison below.
        var rewardCounts = new Dictionary<LogicCode, int>();
        // Both requests carry the same transaction, and the second is sent without waiting for the
        // first reply.
        foreach (var _ in (int[])[1, 2])
            Requests.AskForResult<PurchaseRewardInbound>(family.StoreRequest!.Value,
                new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: true)), response =>
                {
                    rewardCounts[response.LogicCode] = response.FullReward.Resources.Count;
                });
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED], rewardCounts.Keys);
        // The reply to the successful request lists the fixed rewards plus the two selected items.
        Assert.Equal(pack.GetRewards().Count + pack.SelectionCount, rewardCounts[LogicCode.SUCCESS]);
    }

    /// <summary>Some packs have a limit per day, others per run. The offer for new players contains both.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_NEW_SERVER_OFFER, "2 3 4 5")]
    [InlineData(GameEventType.EVENT_SUMMER_SALE, "1 2 3 4 5 6")]
    [InlineData(GameEventType.EVENT_PET_BUNDLE, "1 2 3 4")]
    [InlineData(GameEventType.EVENT_KEY_OFFER, "")]
    public void DailyPacksAreRestockedNextDay(GameEventType type, string restockedIds) => ChangeAccount(account =>
    {
        var liveEvent = LiveEvents.All[type];
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
        var (family, player) = (liveEvent.Shop!, Server.ContextOf(account));
        // The list is fixed before buying, so that packs which leave the sale when sold out are
        // still checked on the next day.
        var packs = family.Packs.OnSale(player).ToList();
        // Buys each pack until none is left. For a pack without a limit, the remaining count is
        // null, and the loop ends at once because null > 0 is false.
        foreach (var pack in packs)
            while (family.RemainingPurchasesOf(pack, player) > 0) family.RecordPurchase(pack, player);
        Server.BeginDay(account, isForced: true);
        // Packs with a limit per run stay at 0 and are missing from the ids. In the offer for new
        // players, 2 to 5 return.
        Assert.Equal(restockedIds, string.Join(' ', packs.Where(pack => family.RemainingPurchasesOf(pack, player) > 0).Select(pack => pack.Id)));
    });

    /// <summary>
    /// Reads the client's copy of the account, which may lag behind the server's.
    /// </summary>
    private static long GetBalance(MoneyType money) => DataAccountPlayer.PlayerBasicInfo!.GetMoney(money);

    /// <summary>
    /// The order matters: the server has to run the event before the client fetches the account and
    /// asks for the progress. Returns the event's shop once the progress has arrived, so the event
    /// must have a shop.
    /// </summary>
    private PackFamily StartAndLoadEvent(LiveEvent liveEvent)
    {
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0));
        FetchAccount();
        LiveEventRequests.RequestProgress(liveEvent.Type);
        Game.StepUntil(() => liveEvent.Progress is not null);
        return liveEvent.Shop!;
    }

    /// <summary>
    /// Returns when no request is pending, whether or not the purchase succeeded. Callers have to
    /// check the balance or the remaining purchases.
    /// </summary>
    private void Buy(PackFamily family, PurchasePack pack)
    {
        ShopHandler.Buy(family, pack);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }

    /// <summary>
    /// For selections that must succeed: a refusal fails the test at once. Item numbers count from
    /// 1.
    /// </summary>
    private void SelectItems(PackFamily family, PurchasePack pack, params List<int> itemNumbers)
    {
        var isDone = false;
        ShopHandler.SelectItems(family, pack, itemNumbers, selected: () => isDone = true, refused: () => Assert.Fail("refused"));
        Game.StepUntil(() => isDone);
    }

    /// <summary>
    /// Sends the numbers directly instead of through ShopHandler, so that invalid ones reach the
    /// server, and returns its code. The family must have a selection.
    /// </summary>
    private LogicCode RequestSelection(PackFamily family, PurchasePack pack, params int[] itemNumbers)
    {
        LogicCode? code = null;
        Requests.AskForResult<LogicCodeInBound>(family.Selection!.Request, new OutboundBuilder().PutInt(pack.Id).PutIntList(itemNumbers),
            response => code = response.LogicCode);
        Game.StepUntil(() => code is not null);
        return code!.Value;
    }
}
