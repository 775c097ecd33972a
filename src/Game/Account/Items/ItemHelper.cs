namespace Eightfold;

/// <summary>How rare things are, and how that is shown.</summary>
public static class ItemHelper
{
    private static readonly string[] Colors = ["D2D2D2", "D2D2D2", "C0FF45", "89EDFF", "FF4BF9", "FF8C0D", "FF6215"];

    private static readonly string[] Backgrounds = ["373737", "373737", "2F4A1E", "1F4254", "4C2257", "5A3310", "5E2414"];

    /// <summary>None for what has no rarity, as money.</summary>
    public static RarityType GetRarityByResource(TypeResources type, int id) =>
        type == TypeResources.EnhanceCrystal ? (RarityType)id : ItemRecords.Find(type, id)?.Rarity ?? RarityType.None;

    /// <summary>Things that are only counted and pets that are only read about are made anew each time.</summary>
    public static bool IsSame(ICellViewInventoryData one, ICellViewInventoryData other)
    {
        return one.Equals(other) || IsMadeAnew(one) && IsMadeAnew(other) && (one.GetTypeResource(), one.GetId()) == (other.GetTypeResource(), other.GetId());

        static bool IsMadeAnew(ICellViewInventoryData thing) => thing is Resource or Pet { UId: 0 };
    }

    /// <summary>Rare, or somebody has put something into it: it isn't sold or used up without a question.</summary>
    public static bool IsDear(ICellViewInventoryData thing) =>
        GetRarityByResource(thing.GetTypeResource(), thing.GetId()) >= RarityType.Unique || IsGrown(thing);

    /// <summary>Gear or a pet whose first bonus somebody has woken.</summary>
    public static bool IsGrown(ICellViewInventoryData thing) =>
        thing is PlayerEquipment { IsAwaken: true } || LevelOf(thing) >= OptHelper.GetLevelOfOpt(0);

    /// <summary>A single one of what is counted.</summary>
    public static ICellViewInventoryData OneOf(ICellViewInventoryData thing) =>
        thing is IHasUId ? thing : new Resource(thing.GetTypeResource(), thing.GetId(), 1);

    /// <summary>0 for what doesn't grow.</summary>
    public static int LevelOf(ICellViewInventoryData thing) => (thing as PlayerEquipment)?.Level ?? (thing as Pet)?.Level ?? 0;

    /// <summary>Its name in the colour of its rarity, and how far it has grown.</summary>
    public static string GetTitle(ICellViewInventoryData thing)
    {
        var (type, id, level) = (thing.GetTypeResource(), thing.GetId(), LevelOf(thing));
        return $"<color=#{GetStringColorRarity(GetRarityByResource(type, id))}>{ThingTexts.GetLocalizeFromType(type, id)}</color>{(level > 0 ? $" +{level}" : "")}";
    }

    /// <summary>Empty for what has none.</summary>
    public static string GetRarityName(RarityType rarity) => rarity == RarityType.None ? "" : rarity.ToString().ToLowerInvariant().Localize();

    public static Color GetRarityColor(RarityType rarity) => Color.Hex("#" + GetStringColorRarity(rarity));

    /// <summary>Behind the name of something that rare.</summary>
    public static Color GetRarityBackgroundColor(RarityType rarity) => Color.Hex("#" + Backgrounds[(uint)rarity < Backgrounds.Length ? (int)rarity : 0]);

    /// <summary>Whether there is a piece in the bag that the hero can wear in that place.</summary>
    public static bool HasEquipableItem(int heroId, EquipmentType slot) => DataAccountPlayer.PlayerInventory?.Equipments
        .Exists(piece => ItemRecords.Find(TypeResources.Equipment, piece.Id)?.CanBeWornBy(heroId, slot) == true) == true;

    /// <summary>Who can hatch of an egg, the most frequent first.</summary>
    public static IReadOnlyList<Resource> PetsIn(ItemRecord egg) => Loaders.PetRatePackCollectionDataAsset.Get()![egg.LootTable]?.GetAllItems() ?? egg.Rewards;

    /// <summary>Whether the hero has a place that something in the bag would fill.</summary>
    public static bool HasFreePlace(PlayerHero hero)
    {
        for (var place = EquipmentType.Weapon; place < EquipmentType.Skin; place++)
            if (hero.GetCurrentEquipment((int)place) is null && HasEquipableItem(hero.HeroId, place)) return true;
        return false;
    }

    /// <summary>How much of a set is worn; a pet that goes along counts as a piece of it.</summary>
    public static int GetNumberItemInSet(int setId, Dictionary<int, PlayerEquipment> worn, bool hasPet) =>
        worn.Values.Count(piece => ItemRecords.Find(TypeResources.Equipment, piece.Id)?.SetId == setId) + (hasPet ? 1 : 0);

    /// <summary>What is worn in that place.</summary>
    public static string GetLocalizeItemType(EquipmentType type) => $"place_{type}".ToLowerInvariant().Localize();

    /// <summary>What a fragment of it is called.</summary>
    public static string GetLocalizeFragmentType(EquipmentType type, bool isCostume) => (isCostume ? "fragment_costume" : type switch
    {
        EquipmentType.Weapon => "fragment_weapon",
        EquipmentType.Helm => "fragment_helm",
        EquipmentType.Armor => "fragment_armor",
        EquipmentType.Boots => "fragment_boots",
        EquipmentType.Capes => "fragment_wings",
        EquipmentType.Amulet => "fragment_amulet",
        EquipmentType.Rings => "fragment_ring",
        _ => "fragment_random",
    }).Localize();

    /// <summary>For rich text.</summary>
    public static string GetStringColorRarity(RarityType rarity) => Colors[(uint)rarity < Colors.Length ? (int)rarity : 0];

    /// <summary>The frame that says how rare something is.</summary>
    public static Sprite? GetFrame(RarityType rarity) => World.Assets.Sprite($"common/frame_{Math.Max(1, (int)rarity)}");
}
