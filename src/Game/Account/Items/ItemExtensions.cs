namespace Eightfold;

/// <summary>Item members that depend on the local player's tables.</summary>
public static class ItemExtensions
{
    extension(ItemRecords)
    {
        /// <summary>All items of a type; null for types without an item table, such as currencies and heroes.</summary>
        public static ItemRecords? Of(ResourceType type) =>
            ItemRecords.GetTable(type)?.Get(DataAccountPlayer.Account.Info.ServerId);

        public static ItemRecord? Find(ResourceType type, int id) => ItemRecords.Of(type)?[id];
    }

    extension(LootTables)
    {
        public static LootTables Instance => AssetPaths.LootTables.Get(DataAccountPlayer.Account.Info.ServerId)!;
    }

    extension(PlayerInventory bag)
    {
        /// <summary>Maximum number of gear pieces in the bag.</summary>
        public int MaxGearCount => bag.Capacity(DataAccountPlayer.Rules);

        public bool HasSpaceFor(int gearCount) => bag.FreeSlots(DataAccountPlayer.Rules) >= gearCount;
    }

    extension(EquipmentPiece piece)
    {
        /// <summary>Table entry of the item; null if the id is unknown.</summary>
        public ItemRecord? ItemInfo => ItemRecords.Find(ResourceType.Equipment, piece.Id);

        public RarityType Rarity => piece.ItemInfo?.Rarity ?? RarityType.None;

        /// <summary>Whether the gear has the maximum level for its rarity, which requires all awakening stars.</summary>
        public bool IsAtMaxLevel => piece.Level == AssetPaths.AwakenData.Get()!.GetMaxLevelWithAllStars(piece.Rarity);

        public bool IsFullyAwakened => piece.IsAwakened && piece.AwakeningStars == AssetPaths.AwakenData.Get()!.GetMaxStarCount(piece.Rarity);
    }

    extension(Pet pet)
    {
        /// <summary>Whether the pet is adult, which also changes its appearance.</summary>
        public bool IsAdult => pet.Level >= ItemRecords.Find(ResourceType.Pet, pet.PetId)?.AdultLevel;

        public RarityType Rarity => ItemRecords.Find(ResourceType.Pet, pet.PetId)?.Rarity ?? RarityType.None;
    }

    extension(ExpeditionMap map)
    {
        /// <summary>Table entry of the map; null if the id is unknown.</summary>
        public ItemRecord? MapRecord => ItemRecords.Find(ResourceType.EventExpeditionMap, map.Id);
    }

    extension(FragmentCosts)
    {
        /// <summary>Number of fragments for one item; 0 if items of this rarity can't be combined from fragments.</summary>
        public static int GetRequiredCount(RarityType rarity) =>
            AssetPaths.FragmentCosts.Get()?.GetFragmentCount(rarity) ?? 0;
    }

    extension(AwakenData awakening)
    {
        /// <summary>Sale price: a base amount for the rarity, plus a partial refund of the awakening costs.</summary>
        public List<Resource> GetSalePrice(EquipmentPiece equipment) =>
            awakening.GetSaleRewards(equipment, ItemHelper.GetRarity(ResourceType.Equipment, equipment.Id));
    }
}
