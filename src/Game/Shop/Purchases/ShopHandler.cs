namespace Eightfold;

/// <summary>Buys packs and claims shop rewards: with real money, game currencies, or by watching ads.</summary>
public static class ShopHandler
{
    /// <summary>Buys a pack with its payment method. If the player can't buy it now, a message tells why.</summary>
    /// <param name="question">Question to confirm the purchase; null for the default one of the pack, if any.</param>
    public static void Buy(PackFamily family, PurchasePack pack, string? question = null)
    {
        if (pack.PaymentMethod == PaymentMethod.NotForSale) GoToEvent(pack);
        else if (family.CheckAvailability(pack, PlayerContext.Local) is var refusal and not LogicCode.SUCCESS) ShowRefusal(refusal);
        else if (family.Selection?.IsIncomplete(pack, PlayerContext.Local) == true)
            Toasts.Show("please_select_your_desired_item_before_purchasing".Localize());
        else if (pack.PaymentMethod == PaymentMethod.Store)
            ConfirmFirst(family, pack, question ?? family.ConfirmationKey?.Localize(), () => IAPManager.Instance.StartPurchase(pack.StoreProductId));
        else if (pack.PaymentMethod == PaymentMethod.Ad)
            AdsManager.Instance.WatchForReward(family.AdPlacement(pack), isAdSkipped => RequestPack(family, pack, isAdSkipped));
        else if (!ResourcesUtil.Instance.CanAfford(pack.Costs)) ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else
            ConfirmFirst(family, pack, question
                ?? (family.NeedsConfirmation || SpendingPrompt.IsLargeAmount(pack.Costs)
                    ? UtilityGame.Format("are_you_sure_to_buy".Localize(), pack.GetName(), CurrencyTexts.FormatAmount(pack.Costs))
                    : null), () => RequestPack(family, pack));
    }

    /// <summary>Asks for confirmation, then checks again whether the pack is available: the offer may have ended meanwhile.</summary>
    private static void ConfirmFirst(PackFamily family, PurchasePack pack, string? question, Action buy)
    {
        if (question is null) buy();
        else PopupManager.Instance.OpenNotification(question, () =>
        {
            if (family.CheckAvailability(pack, PlayerContext.Local) is var refusal and not LogicCode.SUCCESS) ShowRefusal(refusal);
            else buy();
        }, isYesNo: true);
    }

    /// <summary>Asks the server to deliver a pack that was paid in the store.</summary>
    /// <param name="onResult">Called with the result, to confirm the purchase to the store.</param>
    public static void RequestDelivery(PackFamily family, PurchasePack pack, PurchaseParams purchase, Action<LogicCode> onResult)
    {
        var (opCode, request) = (family.StoreRequest!.Value, new PurchasingOutbound(purchase));
        if (family.HasShortStoreResponse)
            Requests.AskInBackground<LogicCodeInBound>(opCode, request,
                answer => Finish(answer.LogicCode, new FullReward { Resources = family.RewardsOf(pack, PlayerContext.Local) }));
        else Requests.AskInBackground<FullRewardInbound>(opCode, request, answer => Finish(answer.LogicCode, answer.FullReward));

        void Finish(LogicCode result, FullReward reward)
        {
            if (result == LogicCode.SERVER_ERROR)
            {
                // Offers a retry, because buying again would cost twice. Without a retry, the pack is delivered after the next start.
                PopupManager.Instance.ShowLogicCode(result, () => onResult(result),
                    retry: () => RequestDelivery(family, pack, purchase, onResult), noKey: "later");
                return;
            }
            if (result == LogicCode.SUCCESS)
            {
                var isFirst = DataAccountPlayer.PlayerSpecialOffer?.IsFirstPurchaseGiftSent == false;
                SoundManager.Instance.PlaySound(SoundType.BuyPackage);
                CompletePurchase(family, pack, () => ShowPurchase(reward));
                if (DataAccountPlayer.PlayerStatistics is { } statistics) statistics.PurchaseCount++;
                if (family.SendsDailyMail || isFirst) AccountDataHandler.RequestParts(PlayerDataType.MAIL);
                ModuleUIVipPointRewards.QueueAfterPurchase(VipPointsIn(reward.Resources));
                QuestSignals.QuestActionDone.Post(new QuestEvent(QuestType.BUY_PACK));
                ShopSignals.StorePurchaseCompleted.Post(purchase.PackName);
            }
            // The previous response was lost. The rewards are already in the account.
            else if (result == LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED) Toasts.Show("purchase_success".Localize());
            else PopupManager.Instance.ShowLogicCode(result);
            onResult(result);
        }
    }

    /// <summary>
    /// Adds the rewards and shows them in a popup. If there are only VIP points, a toast is enough: the actual content
    /// comes later, or isn't an item.
    /// </summary>
    private static void ShowPurchase(FullReward reward)
    {
        if (reward.GetAll().Exists(item => item is not Resource entry || !IsVipPoints(entry)))
        {
            ResourcesUtil.Instance.ReceiveAndShow(reward);
            return;
        }
        ResourcesUtil.Instance.AddFullReward(reward);
        Toasts.Show("purchase_success".Localize());
    }

    /// <summary>Claims a reward of the growth fund.</summary>
    public static void ClaimGrowthFundReward(bool isPremium, int level) =>
        Requests.Ask<FullRewardInbound>(OpCode.SHOP_CLAIM_GROWTH, new OutboundBuilder().PutBool(isPremium).PutShort(level), answer =>
        {
            DataAccountPlayer.PlayerShop!.MarkGrowthRewardClaimed(isPremium, level);
            ReceiveReward(answer.FullReward);
        });

    /// <summary>Claims a reward for VIP points.</summary>
    public static void ClaimVipPointReward(int id) =>
        Requests.Ask<FullRewardInbound>(OpCode.SHOP_CLAIM_ACCUMULATE, new OutboundBuilder().PutByte(id), answer =>
        {
            DataAccountPlayer.PlayerShop!.ClaimedVipPointRewards.Add(id);
            ReceiveReward(answer.FullReward);
        });

    /// <summary>Claims a reward for VIP points without announcing it, because the current screen already shows it.</summary>
    /// <param name="answered">Called with whether the claim has succeeded.</param>
    public static void ClaimVipPointRewardQuietly(int id, Action<bool> answered) =>
        Requests.AskInBackground<FullRewardInbound>(OpCode.SHOP_CLAIM_ACCUMULATE, new OutboundBuilder().PutByte(id), answer =>
        {
            if (answer.IsSuccess)
            {
                DataAccountPlayer.PlayerShop!.ClaimedVipPointRewards.Add(id);
                ResourcesUtil.Instance.AddFullReward(answer.FullReward);
                ShopSignals.Changed.Post();
            }
            else PopupManager.Instance.ShowLogicCode(answer.LogicCode);
            answered(answer.IsSuccess);
        });

    /// <summary>Claims today's reward of the starter weapon offer.</summary>
    public static void ClaimStarterWeaponReward() =>
        Requests.Ask<FullRewardInbound>(OpCode.STARTER_WEAPON_CHECK_IN_CLAIM, onSuccess: answer =>
        {
            DataAccountPlayer.PlayerStarterWeapon!.ClaimReward(GameManager.GetCurrentTime());
            ReceiveReward(answer.FullReward);
        });

    /// <summary>Tells the player why something isn't possible.</summary>
    public static void ShowRefusal(LogicCode reason)
    {
        if (reason == LogicCode.ITEM_FULL_SLOT) PopupManager.Instance.ShowFullBag();
        else Toasts.Show(reason.Localize());
    }

    private static long VipPointsIn(List<Resource> items) => items.Where(IsVipPoints).Sum(item => item.Value);

    private static bool IsVipPoints(Resource item) => item is { Type: ResourceType.Money, Id: (int)MoneyType.VipPoint };

    /// <summary>
    /// Requests a pack that isn't paid in the store. The caller has to check first that the player can buy it, and to
    /// show the ad if the pack costs one.
    /// </summary>
    internal static void RequestPack(PackFamily family, PurchasePack pack, bool isAdSkipped = false)
    {
        var opCode = family.RequestFor(pack.PaymentMethod)!.Value;
        // If the request is the same as for purchases in the store, it needs the same fields. The purchase limit takes the place of the time.
        Outbound request = opCode == family.StoreRequest
            ? new PurchasingOutbound(new PurchaseParams((int)GameApp.GetDeviceOs(), pack.Id, pack.StoreProductId, "", pack.MaxPurchases, "", IsTest: true))
            : pack.PaymentMethod == PaymentMethod.Ad && family.AdRequest is not null ? new OutboundBuilder().PutInt(pack.Id).PutBool(isAdSkipped)
            : family.MessageFormat.BodyFor(pack.Id);
        if (family.MessageFormat.IsIdBeforeRewards)
            Requests.Ask<ShortIdAndFullRewardInbound>(opCode, request, answer => ApplyPurchase(answer.FullReward), RequestStock);
        else Requests.Ask<FullRewardInbound>(opCode, request, answer => ApplyPurchase(answer.FullReward), RequestStock);

        // Other players buy from the same stock, so the remaining number is requested after every attempt.
        void RequestStock()
        {
            if (family.HasSharedStock) ShopSignals.SharedStockRequested.Post();
        }

        void ApplyPurchase(FullReward reward)
        {
            if (pack.PaymentMethod == PaymentMethod.GameCurrency) pack.Costs.ForEach(cost => ResourcesUtil.Instance.TryPay(cost));
            if (pack.PaymentMethod == PaymentMethod.Ad) ResourcesUtil.Instance.HandleWatchedAd();
            CompletePurchase(family, pack, () => ReceiveReward(reward));
            RequestStock();
        }
    }

    /// <summary>Sends the items that the player has chosen for a pack. The choice can be changed until the pack is bought.</summary>
    /// <param name="positions">Positions of the chosen items among the selectable ones, starting at 1.</param>
    public static void SelectItems(PackFamily family, PurchasePack pack, List<int> positions, Action selected, Action refused) => Requests.Ask(
        family.Selection!.Request, new OutboundBuilder().PutInt(pack.Id).PutIntList(positions), () =>
        {
            family.Selection.GetSelectedPositions(PlayerContext.Local)[pack.Id] = positions;
            Toasts.Show("change_success".Localize());
            ShopSignals.Changed.Post();
            selected();
        }, refused);

    private static void GoToEvent(PurchasePack pack)
    {
        if (PlayerContext.Local.Events.IsRunning(pack.Event!.Value))
            MainMenuCanvas.Open<IHubDestination>(pack.EventPanel)?.OnOpened(HubRequest.None, pack.Event);
        else PopupManager.Instance.OpenNotification("event_not_open".Localize());
    }

    /// <summary>Records a purchase and adds its rewards, then notifies listeners. They find the rewards in the account.</summary>
    private static void CompletePurchase(PackFamily family, PurchasePack pack, Action addRewards)
    {
        family.RecordPurchase(pack, PlayerContext.Local);
        addRewards();
        if (family.PurchaseAnalytics is { } events)
            (pack.PaymentMethod == PaymentMethod.Store ? events.Paid : events.Free).LogEvent(pack.Id, pack.StoreProductId);
        ShopSignals.Bought.Post(pack);
    }

    /// <summary>Adds a claimed reward to the account and shows it as a toast.</summary>
    internal static void ReceiveReward(FullReward reward)
    {
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        ResourcesUtil.Instance.AddFullReward(reward);
        RewardHelper.ShowToastRewards(reward);
        ShopSignals.Changed.Post();
    }
}
