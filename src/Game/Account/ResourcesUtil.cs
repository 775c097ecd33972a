namespace Eightfold;

/// <summary>
/// Applies changes to the client's copy of the account after the server has made them, and notifies the screens. Reward
/// popups are opened by the caller, except for <see cref="ReceiveAndShow"/>.
/// </summary>
public sealed class ResourcesUtil : SingletonMonoDontDestroy<ResourcesUtil>
{
    private static IAccount Account => DataAccountPlayer.Own;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    /// <summary>Adds all rewards of a response.</summary>
    public void AddFullReward(FullReward fullReward)
    {
        AddRewards(fullReward.Rewards);
        Account.AddItems(fullReward);
        foreach (var piece in fullReward.Items)
        {
            NewItemMarks.Add(piece);
            RatingMoments.Note(RatingConditionType.OpenEquipmentRarity, (int)piece.Rarity);
        }
        if (fullReward.Items.Count > 0) BagSignals.ReceiveNewEquipment.Post(fullReward.Items);
        if (fullReward.Items.Count + fullReward.PlayerItemMaps.Count > 0) BagSignals.ChangeInventoryEquipment.Post();
    }

    /// <summary>Adds the rewards and shows them in a popup.</summary>
    public void ReceiveAndShow(FullReward fullReward)
    {
        AddFullReward(fullReward);
        AccountSignals.ShowReward.Post(fullReward);
    }

    public void AddRewards(IEnumerable<Resource> rewards)
    {
        foreach (var reward in rewards) AddResource(reward);
    }

    public void AddResource(Resource item)
    {
        var arrival = Arrival.Of(item, Account);
        Account.Add(item, Rules);
        arrival.Tell(Account);
    }

    public void AddResource(TypeResources type, int id, long value) => AddResource(new Resource(type, id, value));

    public void AddMoney(Money money) => AddResource(new Resource(money));

    public void AddItem(List<PlayerEquipment> items) => AddFullReward(new FullReward { Items = items });

    /// <summary>Counts an ad that was watched to the end.</summary>
    public void CountAdvert()
    {
        AddMoney(Wallet.AdViewPoint);
        DataAccountPlayer.PlayerAds?.BeginNextCycle(Account.Info, Rules);
    }

    /// <summary>Only currencies can be checked; false for all other resources.</summary>
    public bool IsEnough(Money cost) => DataAccountPlayer.Own.Info.IsEnough(cost);

    public bool IsEnough(List<Money> costs) => costs.TrueForAll(IsEnough);

    public bool IsEnough(Resource resource) =>
        resource.Type == TypeResources.Money && DataAccountPlayer.Own.Info.IsEnough(resource);

    /// <summary>Pays the price. Returns false and changes nothing if the player has too little.</summary>
    public bool SubCost(Money cost)
    {
        var info = Account.Info;
        if (!info.TryPay(cost, Rules)) return false;
        info.ReactivePlayerInfo?.SetValue(info);
        AccountSignals.SpendMoneyCost.Post(cost);
        RatingMoments.NoteSpent(cost);
        return true;
    }

    /// <summary>Applies a change that the server has already made, including its costs.</summary>
    public void Settle(AccountChange deal)
    {
        if (!deal.IsPossible)
        {
            Log.Error($"the server has done what can't be done here: {deal.Refusal}");
            return;
        }
        foreach (var cost in deal.Costs) SubCost(cost);
        deal.Apply();
        BagSignals.ChangeInventoryEquipment.Post();
    }

    public void SubResource(Resource item)
    {
        Account.Take(item);
        Account.Info.ReactivePlayerInfo?.SetValue(Account.Info);
        if (item.Type == TypeResources.Money) AccountSignals.SpendMoneyResource.Post(item);
        else BagSignals.ChangeInventoryEquipment.Post();
    }

    public void SubResource(TypeResources type, int id, long value) => SubResource(new Resource(type, id, value));

    public void SubResource(IEnumerable<Resource> items)
    {
        foreach (var item in items) SubResource(item);
    }

    public void AddEarnItemHidden(int stageId) => DataAccountPlayer.PlayerCampaign!.AddHiddenReward(stageId);

    public long GetResourceGold() => Held(MoneyType.Gold);

    public long GetResourceSoul() => Held(MoneyType.Gem);

    public long GetResourceStamina() => Held(MoneyType.Stamina);

    public long GetResourceTicketArena() => Held(MoneyType.PVPTicket);

    public long GetResourceVipPoint() => Held(MoneyType.VipPoint);

    private static long Held(MoneyType type) => Account.Info.GetMoney(type);
}
