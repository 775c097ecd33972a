namespace Eightfold;

/// <summary>
/// Applies changes to the client's copy of the account after the server has made them, and notifies the screens. Reward
/// popups are opened by the caller, except for <see cref="ReceiveAndShow"/>.
/// </summary>
public sealed class ResourcesUtil : PersistentSingleton<ResourcesUtil>
{
    private static IAccount Account => DataAccountPlayer.Account;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    /// <summary>Adds all rewards of a response.</summary>
    public void AddFullReward(FullReward fullReward)
    {
        AddRewards(fullReward.Resources);
        Account.AddItems(fullReward);
        foreach (var piece in fullReward.Equipment)
        {
            NewItemBadges.Add(piece);
            RatingTriggers.Report(RatingConditionType.OpenEquipmentRarity, (int)piece.Rarity);
        }
        if (fullReward.Equipment.Count > 0) BagSignals.GearReceived.Post(fullReward.Equipment);
        if (fullReward.Equipment.Count + fullReward.ExpeditionMaps.Count > 0) BagSignals.BagChanged.Post();
    }

    /// <summary>Adds the rewards and shows them in a popup.</summary>
    public void ReceiveAndShow(FullReward fullReward)
    {
        AddFullReward(fullReward);
        AccountSignals.RewardPopupRequested.Post(fullReward);
    }

    public void AddRewards(IEnumerable<Resource> rewards)
    {
        foreach (var reward in rewards) AddResource(reward);
    }

    public void AddResource(Resource item)
    {
        var gain = ResourceGain.Capture(item, Account);
        Account.Add(item, Rules);
        gain.PostSignals(Account);
    }

    public void AddResource(ResourceType type, int id, long value) => AddResource(new Resource(type, id, value));

    public void AddMoney(Money money) => AddResource(new Resource(money));

    public void AddGear(List<EquipmentPiece> items) => AddFullReward(new FullReward { Equipment = items });

    /// <summary>Adds the VIP point for an ad that was watched to the end, and starts the ads of the hub again if that is allowed.</summary>
    public void HandleWatchedAd()
    {
        AddMoney(Wallet.AdVipPointPerAd);
        DataAccountPlayer.PlayerAds?.RestartIfAllowed(Account.Info, Rules);
    }

    public bool CanAfford(Money cost) => DataAccountPlayer.Account.Info.CanAfford(cost);

    public bool CanAfford(List<Money> costs) => costs.TrueForAll(CanAfford);

    /// <summary>Whether the player has this amount of a currency; false for any other resource.</summary>
    public bool CanAfford(Resource resource) =>
        resource.Type == ResourceType.Money && DataAccountPlayer.Account.Info.CanAfford(resource);

    /// <summary>Pays the price. Returns false and changes nothing if the player has too little.</summary>
    public bool TryPay(Money cost)
    {
        var info = Account.Info;
        if (!info.TryPay(cost, Rules)) return false;
        info.ReactivePlayerInfo?.OnInfoChanged(info);
        AccountSignals.PricePaid.Post(cost);
        RatingTriggers.ReportExpense(cost);
        return true;
    }

    /// <summary>Applies a change that the server has already made, including its costs.</summary>
    public void ApplyChange(AccountChange change)
    {
        if (!change.IsPossible)
        {
            Log.Error($"the server applied a change that isn't possible here: {change.Result}");
            return;
        }
        foreach (var cost in change.Costs) TryPay(cost);
        change.Apply();
        BagSignals.BagChanged.Post();
    }

    public void RemoveResource(Resource item)
    {
        Account.Remove(item);
        Account.Info.ReactivePlayerInfo?.OnInfoChanged(Account.Info);
        if (item.Type == ResourceType.Money) AccountSignals.CurrencyRemoved.Post(item);
        else BagSignals.BagChanged.Post();
    }

    public void RemoveResource(ResourceType type, int id, long value) => RemoveResource(new Resource(type, id, value));

    public void RemoveResource(IEnumerable<Resource> items)
    {
        foreach (var item in items) RemoveResource(item);
    }

    public void AddFoundArtifact(int stageId) => DataAccountPlayer.PlayerCampaign!.AddArtifactStage(stageId);

    public long GetGold() => GetAmount(MoneyType.Gold);

    public long GetGems() => GetAmount(MoneyType.Gem);

    public long GetStamina() => GetAmount(MoneyType.Stamina);

    public long GetArenaTickets() => GetAmount(MoneyType.PVPTicket);

    public long GetVipPoints() => GetAmount(MoneyType.VipPoint);

    private static long GetAmount(MoneyType type) => Account.Info.GetMoney(type);
}
