/*
 * Holds the account's stock as JSON under numeric keys and lets callers read and change it by
 * resource type. CountsOf picks the map for a type, and Change, GetCount and Has go through it
 * first, so these three must agree with its cases. Costumes are a plain list of ids. Equipment and
 * expedition maps are single objects with their own UId, which Change doesn't touch.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the account owns beside money, heroes and pets; equipment only while no hero wears it.</summary>
[StoredAs("PlayerInventory")]
public sealed class PlayerInventory
{
    /// <summary>The number that the server gave last.</summary>
    [JsonProperty("0")]
    public int UniqueIdCurrent { get; set; }

    [JsonProperty("1")]
    public List<PlayerEquipment> Equipments { get; set; } = [];

    /// <summary>Worn ones too.</summary>
    [JsonProperty("2")]
    public List<int> ListCostume { get; set; } = [];

    [JsonProperty("3")]
    public Dictionary<int, int> EnhanceCrystal { get; set; } = [];

    [JsonProperty("4")]
    public Dictionary<int, int> Runes { get; set; } = [];

    /// <summary>How often its room was enlarged.</summary>
    [JsonProperty("5")]
    public int Level { get; set; }

    [JsonProperty("6")]
    public Dictionary<int, int> RandomFragments { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, int> FragmentEquipments { get; set; } = [];

    [JsonProperty("8")]
    public Dictionary<int, int> FragmentRunes { get; set; } = [];

    [JsonProperty("9")]
    public Dictionary<int, int> ItemSelects { get; set; } = [];

    [JsonProperty("10")]
    public Dictionary<int, int> ChestItems { get; set; } = [];

    [JsonProperty("11")]
    public Dictionary<int, int> FragmentCostumes { get; set; } = [];

    [JsonProperty("12")]
    public List<PlayerItemMap> ItemMapExpeditions { get; set; } = [];

    [JsonProperty("13")]
    public int ItemMapRandomExpedition { get; set; }

    /// <summary>The latest of each kind, until the player takes or leaves it.</summary>
    [JsonProperty("14")]
    public Dictionary<RollKind, DrawnBonuses> Drawn { get; set; } = [];

    public PlayerEquipment? GetEquipment(int uid) => Equipments.Find(equipment => equipment.UId == uid);

    /// <summary>Adds or takes.</summary>
    public void Change(TypeResources type, int id, long change)
    {
        // Counted types end here: with 3 runes of an id, a change of -3 drops the key. A costume
        // is only owned or not, so +2 adds one entry, and adding an owned one does nothing. Other
        // types are ignored without an error.
        if (CountsOf(type) is { } counts) counts.Change(id, change);
        else if (type == TypeResources.EventExpeditionMapRandom) ItemMapRandomExpedition += (int)change;
        else if (type == TypeResources.Costume && change < 0) ListCostume.Remove(id);
        else if (type == TypeResources.Costume && !ListCostume.Contains(id)) ListCostume.Add(id);
    }

    /// <summary>How many there are of what is kept by number.</summary>
    public int GetCount(TypeResources type, int id) => CountsOf(type)?.Of(id) ?? 0;

    /// <summary>
    /// Looking for the key is enough, because Counts.Change removes it once the count reaches 0.
    /// The amount in the resource isn't compared. A type without a map gives null, which counts as
    /// false.
    /// </summary>
    public bool Has(Resource resource) => resource.Type switch
    {
        TypeResources.Costume => ListCostume.Contains(resource.Id),
        _ => CountsOf(resource.Type)?.ContainsKey(resource.Id) == true,
    };

    /// <summary>
    /// Returns the stored map itself, so a change to it changes the inventory. Null means that the
    /// type isn't kept by number here.
    /// </summary>
    internal Dictionary<int, int>? CountsOf(TypeResources type) => type switch
    {
        TypeResources.Rune => Runes,
        TypeResources.EnhanceCrystal => EnhanceCrystal,
        TypeResources.EquipmentFragment => FragmentEquipments,
        TypeResources.RuneFragment => FragmentRunes,
        TypeResources.RandomFragment => RandomFragments,
        TypeResources.CostumeFragment => FragmentCostumes,
        TypeResources.ItemSelect => ItemSelects,
        TypeResources.ChestItem => ChestItems,
        _ => null,
    };
}
