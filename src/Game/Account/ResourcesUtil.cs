namespace Eightfold;

/// <summary>
/// Carries what the server gave or took to the part of the account that keeps it. It shows nothing: who asked the
/// server shows the reward too.
/// </summary>
public sealed class ResourcesUtil : SingletonMonoDontDestroy<ResourcesUtil>
{
    private readonly Dictionary<TypeResources, IRewardReceiver> _rewardReceivers = [];
    private readonly Dictionary<TypeResources, ICostDeduct> _costDeducts = [];

    /// <summary>Sends rewards of these types there; the latest one of a type counts.</summary>
    public void InitRewardReceiver(IRewardReceiver receiver, params ReadOnlySpan<TypeResources> types)
    {
        foreach (var type in types) _rewardReceivers[type] = receiver;
    }

    /// <summary>The same for costs.</summary>
    public void InitCostDeduct(ICostDeduct costDeduct, params ReadOnlySpan<TypeResources> types)
    {
        foreach (var type in types) _costDeducts[type] = costDeduct;
    }

    /// <summary>Applies all that an answer handed out.</summary>
    public void AddFullReward(FullReward fullReward)
    {
        AddRewards(fullReward.Rewards);
        AddItem(fullReward.Items);
        AddPets(fullReward.Pets);
        AddItemMapExpeditions(fullReward.PlayerItemMaps);
    }

    /// <summary>The same, and shows the reward to the player.</summary>
    public void ReceiveAndShow(FullReward fullReward)
    {
        AddFullReward(fullReward);
        PopupManager_uGUI.Instance.ShowRewardPopup(fullReward.Items, fullReward.Rewards);
    }

    public void AddRewards(IEnumerable<Resource> rewards)
    {
        foreach (var reward in rewards) AddResource(reward);
    }

    public void AddResource(Resource item) => _rewardReceivers.GetValueOrDefault(item.Type)?.AddResource(item);

    public void AddResource(TypeResources type, int id, long value) => AddResource(new Resource(type, id, value));

    public void AddMoney(Money money) => AddResource(new Resource(money));

    public void AddItem(List<PlayerEquipment> items) => DataAccountPlayer.PlayerInventory?.AddItems(items);

    public void AddPets(List<Pet> pets) => DataAccountPlayer.PlayerPets?.AddPets(pets);

    public void AddItemMapExpeditions(List<PlayerItemMap> maps) => DataAccountPlayer.PlayerInventory?.AddItemMapExpeditions(maps);

    /// <summary>Only money is ever asked about.</summary>
    public bool IsEnough(Money cost) => DataAccountPlayer.PlayerBasicInfo?.IsEnough(cost) ?? false;

    public bool IsEnough(List<Money> costs) => costs.TrueForAll(IsEnough);

    public bool IsEnough(Resource resource) =>
        resource.Type == TypeResources.Money && (DataAccountPlayer.PlayerBasicInfo?.IsEnough(resource) ?? false);

    /// <summary>Pays when there is enough; otherwise nothing changes and the answer is false.</summary>
    public bool SubCost(Money cost)
    {
        if (!IsEnough(cost)) return false;
        DataAccountPlayer.PlayerBasicInfo!.SubCost(cost);
        RatingMoments.NoteSpent(cost);
        return true;
    }

    public void SubResource(Resource item) => _costDeducts.GetValueOrDefault(item.Type)?.SubResource(item);

    public void SubResource(TypeResources type, int id, long value) => SubResource(new Resource(type, id, value));

    public void SubResource(IEnumerable<Resource> items)
    {
        foreach (var item in items) SubResource(item);
    }

    /// <summary>Records a victory in the campaign.</summary>
    /// <param name="questMask">A bit for each quest of the stage that was met.</param>
    public void AddCompleteCampaign(int stageId, int questMask)
    {
        var campaign = DataAccountPlayer.PlayerCampaign!;
        if (!campaign.IsPassStage(stageId)) RatingMoments.Note(RatingConditionType.PassStage, stageId);
        campaign.AddCompleteCampaign(stageId, questMask);
    }

    public void AddEarnItemHidden(int stageId) => DataAccountPlayer.PlayerCampaign!.AddHiddenReward(stageId);

    /// <summary>Experience for each of these heroes in place of experience for nobody in particular.</summary>
    public static List<Resource> CombineExpHero(List<Resource> resources, List<int> listHero) =>
        [.. resources.SelectMany(resource => resource.Type == TypeResources.HeroExp
            ? listHero.Select(hero => new Resource(TypeResources.HeroExp, hero, resource.Value))
            : [resource.Clone()])];

    public long GetResourceGold() => Held(MoneyType.Gold);

    public long GetResourceSoul() => Held(MoneyType.Gem);

    public long GetResourceStamina() => Held(MoneyType.Stamina);

    public long GetResourceTicketArena() => Held(MoneyType.PVPTicket);

    public long GetResourceVipPoint() => Held(MoneyType.VipPoint);

    private static long Held(MoneyType type) => DataAccountPlayer.PlayerBasicInfo?.GetMoney(type) ?? 0;
}
