namespace Eightfold;

/// <summary>Icons of rewards, items, currencies and features.</summary>
public static class IconHelper
{
    private const string ResourceTypeAtlas = "icon/resource";

    /// <summary>Sprite atlas for each resource type whose icon names are in an item table.</summary>
    private static readonly Dictionary<ResourceType, string> AtlasByType = new()
    {
        [ResourceType.Equipment] = "equipment",
        [ResourceType.EquipmentFragment] = "equipment",
        [ResourceType.Rune] = "item_2",
        [ResourceType.RuneFragment] = "item_2",
        [ResourceType.EnhanceCrystal] = "item_1",
        [ResourceType.Costume] = "costume",
        [ResourceType.CostumeFragment] = "costume",
        [ResourceType.RandomFragment] = "item_1",
        [ResourceType.RandomItem] = "item_1",
        [ResourceType.ItemSelect] = "item_1",
        [ResourceType.ChestItem] = "item_2",
        [ResourceType.PetEgg] = "pet_egg",
        [ResourceType.FoodPet] = "food_pet",
        [ResourceType.EventExpeditionMap] = "event_expedition",
        [ResourceType.EventExpeditionMapRandom] = "pet_egg",
    };

    /// <summary>Returns the icon of an item or another reward; null if there is none.</summary>
    public static Sprite? GetIcon(ResourceType type, int id) => type switch
    {
        ResourceType.Hero => HeroProfile.Of(id).SquareIcon,
        ResourceType.Money => LoadById("item_2", id),
        ResourceType.HeroExp => LoadById("hero_exp", id),
        ResourceType.Avatar => GetAvatar(id),
        _ when AtlasByType.TryGetValue(type, out var atlas) => ItemRecords.Find(type, id) is { } record ? LoadByName(atlas, record.IconName) : null,
        _ => LoadById(ResourceTypeAtlas, (int)type),
    };

    public static Sprite? GetIcon(IInventoryEntry? entry) => entry switch
    {
        null => null,
        { } pet when pet.GetResourceType() == ResourceType.Pet => GetPetImage(pet),
        _ => GetIcon(entry.GetResourceType(), entry.GetId()),
    };

    /// <summary>Image of a pet. Adult pets that a player owns have a second image. Pets shown as rewards always have the young one.</summary>
    public static Sprite? GetPetImage(IInventoryEntry entry)
    {
        if (ItemRecords.Find(ResourceType.Pet, entry.GetId()) is not { } record) return null;
        return LoadByName("pet/avatar", $"{record.NameKey.ToLowerInvariant()}_{(entry is Pet { IsAdult: true } ? 2 : 1)}");
    }

    /// <summary>Frame by rarity. Legendary and ultimate gear has special frames for partly and fully awakened pieces.</summary>
    public static Sprite? GetGearFrame(EquipmentPiece equipment)
    {
        var rarity = ItemRecords.Find(ResourceType.Equipment, equipment.Id)?.Rarity ?? RarityType.None;
        if (rarity < RarityType.Legendary || equipment.AwakeningStars == 0) return LoadFrame(rarity);
        return LoadByName("frames", AssetPaths.AwakenData.Get()!.IsComplete(equipment, rarity)
            ? $"icon_{rarity}_20_max_awaken".ToLowerInvariant()
            : $"icon_level_holder_circle_{rarity}_awaken".ToLowerInvariant());
    }

    public static Sprite? GetPetFrame(Pet pet) => LoadFrame(ItemRecords.Find(ResourceType.Pet, pet.PetId)?.Rarity ?? RarityType.None);

    public static Sprite? GetAvatar(int avatarId) => LoadById("main_menu", avatarId);

    public static Sprite? GetGuildIcon(int avatarId) => LoadById("guild_avatar", avatarId);

    public static Sprite? GetBossNameSprite(int bossId) => LoadById("boss_name", bossId);

    public static Sprite? GetFeatureIcon(FeatureType feature) => LoadById("feature", (int)feature);

    public static Sprite? GetPetPassiveSkillIcon(int skillId) => LoadById("pet/passive", skillId);

    public static Sprite? GetPetActiveSkillIcon(int petId) => LoadById("pet/active", petId);

    public static Sprite? GetQuestAchievementIcon(string iconName) => LoadByName("item_2", iconName);

    public static Sprite? GetGearSprite(string iconName) => LoadByName("equipment", iconName);

    public static Sprite? GetCostumeRaritySprite(RarityType rarity) => LoadByName("item_2", Enum.GetName(rarity)!.ToLowerInvariant());

    /// <summary>Star of a campaign stage, earned or not.</summary>
    public static Sprite? GetStageStar(bool isWon) => World.Assets.Sprite(isWon ? "result/star" : "result/star_open");

    public static Sprite? GetAwakenStarSprite(bool isNormalStar) => LoadByName("awaken_star", isNormalStar ? "normal_star" : "premium_star");

    public static Sprite? GetFragmentSymbol() => LoadByName("icon/item_1", "icon_fragment");

    /// <summary>Icon of a possible fusion result.</summary>
    /// <param name="requiredHeroId">The only hero who can wear it, or −1 for all.</param>
    public static Sprite? GetFuseItemIcon(RarityType rarity, EquipmentType equipment, int requiredHeroId)
    {
        var name = $"{rarity}_{equipment}".ToLowerInvariant();
        return LoadByName("fuse_item", requiredHeroId < 0 ? name : $"{name}_{requiredHeroId}");
    }

    private static Sprite? LoadFrame(RarityType rarity) =>
        LoadByName("frames", rarity < RarityType.Legendary ? "common_unique" : $"icon_level_holder_circle_{rarity}".ToLowerInvariant());

    private static Sprite? LoadById(string atlas, int id) => LoadByName(atlas, id.ToString());

    private static Sprite? LoadByName(string atlas, string name) => SceneAssetCache.Instance.LoadSpriteFromAtlas(atlas, name);
}
