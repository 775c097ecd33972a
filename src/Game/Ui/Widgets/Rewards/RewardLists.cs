namespace Eightfold;

/// <summary>Lists of rewards as screens need them. What is given stays as it is.</summary>
public static class RewardLists
{
    private const int MostInToast = 6;
    private const float RewardToastSeconds = 2;

    /// <summary>Rewards of a battle, as this player gets them.</summary>
    public static List<Resource> ConvertBonusGoldAndExpWithVip(IEnumerable<Resource> rewards) =>
        VictoryRewards.AddVipBonus(rewards, DataAccountPlayer.Own.Info, DataAccountPlayer.Rules);

    /// <summary>What an entry of the bag sells for; nothing for what can't be sold this way.</summary>
    public static Resource GetSellReward(ICellViewInventoryData data) => (data, ItemRecords.Find(data.GetTypeResource(), data.GetId())) switch
    {
        (Pet pet, { } kind) => Loaders.PetSellDataAsset.Get()!.GetSellPrice(kind.Rarity, pet.Level),
        (_, { Rewards: [var price, ..] }) when data.GetTypeResource() is TypeResources.Rune or TypeResources.EnhanceCrystal or TypeResources.Costume => price,
        _ => Resource.None,
    };

    /// <summary>What a piece of equipment sells for, with a share of what its awakening has cost; nothing for anything else.</summary>
    public static List<Resource> GetEquipmentSellReward(ICellViewInventoryData data) =>
        data is PlayerEquipment equipment ? Loaders.AwakenData.Get()!.GetSellItemReward(equipment) : [];

    /// <summary>What a thing adds to gear or a pet that it is fed to.</summary>
    public static int GetEnhanceExpGain(ICellViewInventoryData data)
    {
        var (type, id) = (data.GetTypeResource(), data.GetId());
        return type switch
        {
            TypeResources.Equipment => Loaders.ItemEnhanceData.Get()!.GetItemExpGain(ItemHelper.GetRarityByResource(type, id)),
            TypeResources.Pet => Loaders.PetCostUpgradeDataAsset.Get()!.GetPetCostUpgrade(ItemHelper.GetRarityByResource(type, id))?.ExpProvide ?? 0,
            TypeResources.EnhanceCrystal or TypeResources.FoodPet => ItemRecords.Find(type, id)?.Exp ?? 0,
            _ => 1,
        };
    }

    /// <summary>Shows equipment, then resources, in toasts that follow each other by a second.</summary>
    public static void ShowToastRewards(FullReward allRewards)
    {
        // Pieces of gear arrive as themselves, heroes in a moment of their own; the resources that stand for them say nothing more.
        var rewards = allRewards.Items.Select(piece => new Resource(TypeResources.Equipment, piece.Id, 1))
            .Concat(allRewards.Rewards.Where(reward => reward.Type is not (TypeResources.Equipment or TypeResources.Hero) && reward.Value > 0))
            .Concat(allRewards.PlayerItemMaps.Select(map => new Resource(TypeResources.EventExpeditionMap, map.Id, 1)));
        foreach (var (second, portion) in rewards.Chunk(MostInToast).Index())
        {
            if (second == 0) Show();
            else GameManager.Instance.StartDelayMethod(second, Show);

            void Show() => PopupManager_uGUI.Instance.OpenToastRewards(portion, RewardToastSeconds);
        }
    }
}
