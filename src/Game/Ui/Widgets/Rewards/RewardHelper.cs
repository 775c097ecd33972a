namespace Eightfold;

/// <summary>Sale prices and XP values of items, and toasts for rewards. Lists that are passed in stay unchanged.</summary>
public static class RewardHelper
{
    private const int MaxPerToast = 6;
    private const float RewardToastSeconds = 2;

    /// <summary>Returns the rewards of a battle with the player's VIP bonus.</summary>
    public static List<Resource> AddVipBonus(IEnumerable<Resource> rewards) =>
        VictoryRewards.AddVipBonus(rewards, DataAccountPlayer.Account.Info, DataAccountPlayer.Rules);

    /// <summary>Returns the sale price of a pet, rune, crystal or costume; nothing for other items.</summary>
    public static Resource GetSalePrice(IInventoryEntry entry) => (entry, ItemRecords.Find(entry.GetResourceType(), entry.GetId())) switch
    {
        (Pet pet, { } record) => AssetPaths.PetSalePrices.Get()!.GetSellPrice(record.Rarity, pet.Level),
        (_, { Rewards: [var price, ..] }) when entry.GetResourceType() is ResourceType.Rune or ResourceType.EnhanceCrystal or ResourceType.Costume => price,
        _ => Resource.None,
    };

    /// <summary>Returns the sale price of a piece of gear, including a partial refund of its awakening; nothing for other items.</summary>
    public static List<Resource> GetGearSalePrice(IInventoryEntry entry) =>
        entry is EquipmentPiece equipment ? AssetPaths.AwakenData.Get()!.GetSalePrice(equipment) : [];

    /// <summary>Returns the XP that gear or a pet gains when this item is used up to enhance it.</summary>
    public static int GetEnhanceExpGain(IInventoryEntry entry)
    {
        var (type, id) = (entry.GetResourceType(), entry.GetId());
        return type switch
        {
            ResourceType.Equipment => AssetPaths.ItemEnhanceData.Get()!.GetExpAsMaterial(ItemHelper.GetRarity(type, id)),
            ResourceType.Pet => AssetPaths.PetFeedingCosts.Get()!.GetCost(ItemHelper.GetRarity(type, id))?.ExpAsFood ?? 0,
            ResourceType.EnhanceCrystal or ResourceType.FoodPet => ItemRecords.Find(type, id)?.Exp ?? 0,
            _ => 1,
        };
    }

    /// <summary>Shows rewards in a series of toasts, one second apart, with the gear first.</summary>
    public static void ShowToastRewards(FullReward allRewards)
    {
        // Leaves out resources that only represent gear or heroes: gear is in a separate list, and new heroes are announced by another popup.
        var rewards = allRewards.Equipment.Select(piece => new Resource(ResourceType.Equipment, piece.Id, 1))
            .Concat(allRewards.Resources.Where(reward => reward.Type is not (ResourceType.Equipment or ResourceType.Hero) && reward.Value > 0))
            .Concat(allRewards.ExpeditionMaps.Select(map => new Resource(ResourceType.EventExpeditionMap, map.Id, 1)));
        foreach (var (delaySeconds, batch) in rewards.Chunk(MaxPerToast).Index())
        {
            if (delaySeconds == 0) Show();
            else GameManager.Instance.InvokeAfter(delaySeconds, Show);

            void Show() => PopupManager.Instance.OpenToastRewards(batch, RewardToastSeconds);
        }
    }
}
