using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The account's items, without currencies, heroes and pets. Equipment is only listed while no hero wears it.</summary>
[StoredAs("PlayerInventory")]
public sealed class PlayerInventory
{
    /// <summary>Latest unique id assigned by the server.</summary>
    [JsonProperty("0")]
    public int LastUniqueId { get; set; }

    [JsonProperty("1")]
    public List<EquipmentPiece> Equipments { get; set; } = [];

    /// <summary>Ids of the owned costumes, including worn ones.</summary>
    [JsonProperty("2")]
    public List<int> Costumes { get; set; } = [];

    [JsonProperty("3")]
    public Dictionary<int, int> EnhanceCrystals { get; set; } = [];

    [JsonProperty("4")]
    public Dictionary<int, int> Runes { get; set; } = [];

    /// <summary>Number of capacity expansions.</summary>
    [JsonProperty("5")]
    public int ExpansionCount { get; set; }

    [JsonProperty("6")]
    public Dictionary<int, int> RandomFragments { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, int> EquipmentFragments { get; set; } = [];

    [JsonProperty("8")]
    public Dictionary<int, int> RuneFragments { get; set; } = [];

    /// <summary>Number of items that the player can exchange for rewards of their choice, by item id.</summary>
    [JsonProperty("9")]
    public Dictionary<int, int> ItemSelects { get; set; } = [];

    [JsonProperty("10")]
    public Dictionary<int, int> ChestItems { get; set; } = [];

    [JsonProperty("11")]
    public Dictionary<int, int> CostumeFragments { get; set; } = [];

    [JsonProperty("12")]
    public List<ExpeditionMap> ExpeditionMaps { get; set; } = [];

    /// <summary>Number of random maps for the expedition event.</summary>
    [JsonProperty("13")]
    public int RandomExpeditionMapCount { get; set; }

    /// <summary>The latest reroll of each kind, until the player accepts or rejects it.</summary>
    [JsonProperty("14")]
    public Dictionary<RerollKind, PendingReroll> PendingRerolls { get; set; } = [];

    public EquipmentPiece? GetEquipment(int uid) => Equipments.Find(equipment => equipment.UId == uid);

    /// <summary>Adds items, or removes them if the amount is negative.</summary>
    public void Change(ResourceType type, int id, long change)
    {
        if (GetCounts(type) is { } counts) counts.ChangeCount(id, change);
        else if (type == ResourceType.EventExpeditionMapRandom) RandomExpeditionMapCount += (int)change;
        else if (type == ResourceType.Costume && change < 0) Costumes.Remove(id);
        else if (type == ResourceType.Costume && !Costumes.Contains(id)) Costumes.Add(id);
    }

    /// <summary>Number of items with this id. Only for kinds that are stacked.</summary>
    public int GetCount(ResourceType type, int id) => GetCounts(type)?.GetValueOrDefault(id) ?? 0;

    public bool Has(Resource resource) => resource.Type switch
    {
        ResourceType.Costume => Costumes.Contains(resource.Id),
        _ => GetCounts(resource.Type)?.ContainsKey(resource.Id) == true,
    };

    internal Dictionary<int, int>? GetCounts(ResourceType type) => type switch
    {
        ResourceType.Rune => Runes,
        ResourceType.EnhanceCrystal => EnhanceCrystals,
        ResourceType.EquipmentFragment => EquipmentFragments,
        ResourceType.RuneFragment => RuneFragments,
        ResourceType.RandomFragment => RandomFragments,
        ResourceType.CostumeFragment => CostumeFragments,
        ResourceType.ItemSelect => ItemSelects,
        ResourceType.ChestItem => ChestItems,
        _ => null,
    };
}
