namespace Eightfold;

/// <summary>What the things of a player are, by the tables that he plays with.</summary>
public static class OwnThings
{
    extension(ItemRecords)
    {
        /// <summary>All things of a kind; null for what has no table, as money and heroes.</summary>
        public static ItemRecords? Of(TypeResources type) =>
            ItemRecords.GetTable(type)?.Get(DataAccountPlayer.Own.Info.Server);

        public static ItemRecord? Find(TypeResources type, int id) => ItemRecords.Of(type)?[id];
    }

    extension(ItemRatePacks)
    {
        public static ItemRatePacks Instance => Loaders.ItemRatePacks.Get(DataAccountPlayer.Own.Info.Server)!;
    }

    extension(PlayerInventory bag)
    {
        /// <summary>How many pieces of equipment there is room for.</summary>
        public int CurrentCapacity => bag.Capacity(DataAccountPlayer.Rules);

        public bool IsEnoughCapacity(int moreEquips) => bag.FreeSlots(DataAccountPlayer.Rules) >= moreEquips;
    }

    extension(PlayerEquipment piece)
    {
        /// <summary>What it is; null for a piece that the tables don't know.</summary>
        public ItemRecord? ItemInfo => ItemRecords.Find(TypeResources.Equipment, piece.Id);

        public RarityType Rarity => piece.ItemInfo?.Rarity ?? RarityType.None;

        /// <summary>As far as it goes with all stars.</summary>
        public bool IsMaxLevelEnhance => piece.Level == Loaders.AwakenData.Get()!.CalculateMaxLevelEnhanceAfterAwaken(piece.Rarity);

        public bool IsAwakenMax => piece.IsAwaken && piece.AwakenStar == Loaders.AwakenData.Get()!.GetMaxStar(piece.Rarity);
    }

    extension(Pet pet)
    {
        /// <summary>It is grown, and looks it.</summary>
        public bool CanAwaken => pet.Level >= ItemRecords.Find(TypeResources.Pet, pet.PetId)?.AdultLevel;

        public RarityType Rarity => ItemRecords.Find(TypeResources.Pet, pet.PetId)?.Rarity ?? RarityType.None;
    }

    extension(PlayerItemMap map)
    {
        /// <summary>What it is; null for a map that the tables don't know.</summary>
        public ItemRecord? ItemMapInfo => ItemRecords.Find(TypeResources.EventExpeditionMap, map.Id);
    }

    extension(FragmentCosts)
    {
        /// <summary>0 for a rarity that isn't made of fragments.</summary>
        public static int Required(RarityType rarity) =>
            Loaders.FragmentCosts.Get()?.GetRequired(rarity) ?? 0;
    }

    extension(AwakenData awakening)
    {
        /// <summary>What every piece of its rarity brings, then the share of all that was paid for stars and steps between them.</summary>
        public List<Resource> GetSellItemReward(PlayerEquipment equipment) =>
            awakening.GetSellItemReward(equipment, ItemHelper.GetRarityByResource(TypeResources.Equipment, equipment.Id));
    }
}
