/*
 * Holds the unworn gear, the owned costumes, the expedition maps and the per-id counts of
 * stackable items, serialized under numeric JSON keys. Rewards and costs enter through AddResource
 * and SubResource, which both use Change to update the data silently and then post to BagSignals
 * where the type calls for it. Gear and maps have their own methods, which edit the lists directly
 * and post as well. InitInventoryCapacity must run once Level is known, because the room checks
 * rely on CurrentCapacity, which isn't serialized.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the account owns beside money, heroes and pets; equipment only while no hero wears it.</summary>
public sealed class PlayerInventory : IRewardReceiver, ICostDeduct
{
    /// <summary>The types of which it keeps what there is.</summary>
    public static readonly TypeResources[] Kept =
    [
        TypeResources.Rune, TypeResources.EnhanceCrystal, TypeResources.EquipmentFragment, TypeResources.RandomFragment,
        TypeResources.Costume, TypeResources.ItemSelect, TypeResources.ChestItem, TypeResources.CostumeFragment,
        TypeResources.EventExpeditionMapRandom,
    ];

    /// <summary>The number that the server gave last.</summary>
    [JsonProperty("0")]
    public int UniqueIdCurrent { get; set; }

    [JsonProperty("1")]
    public List<PlayerEquipment> Equipments { get; set; } = [];

    /// <summary>Worn ones too.</summary>
    [JsonProperty("2")]
    public List<int> ListCostume { get; set; } = [];

    /// <summary>
    /// Maps item id to count, as do the other dictionaries that CountsOf hands out.
    /// </summary>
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

    /// <summary>How many pieces of equipment there is room for.</summary>
    [JsonIgnore]
    public int CurrentCapacity { get; private set; }

    /// <summary>
    /// Call again whenever Level changes. Until the first call the capacity is 0, so the bag counts
    /// as full.
    /// </summary>
    public void InitInventoryCapacity() =>
        CurrentCapacity = Loaders.InventorySlotData.Get()!.GetCapacity(Level);

    public bool IsOverloadCapacity() => !IsEnoughCapacity(1);

    /// <summary>
    /// An exact fit is enough: with a capacity of 50 and 48 pieces, 2 more fit and 3 don't.
    /// </summary>
    public bool IsEnoughCapacity(int moreEquips) => CurrentCapacity - Equipments.Count >= moreEquips;

    /// <summary>New equipment, from a reward or a purchase.</summary>
    public void AddItems(List<PlayerEquipment> items)
    {
        if (items.Count == 0) return;
        Equipments.AddRange(items);
        BagSignals.ReceiveNewEquipment.Post(items);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    /// <summary>
    /// Posts only the change signal; ReceiveNewEquipment is left to AddItems.
    /// </summary>
    public void AddItem(PlayerEquipment equipment)
    {
        Equipments.Add(equipment);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    public void RemoveItem(PlayerEquipment equipment)
    {
        // PlayerEquipment doesn't override equality, so this removes the very same object; a copy
        // with an equal UId stays in the bag.
        Equipments.Remove(equipment);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    public void RemoveItems(List<PlayerEquipment> equipments)
    {
        if (Equipments.Count == 0) return;
        // The argument must be a separate list, since removing from Equipments while looping over
        // it would throw.
        foreach (var equipment in equipments) Equipments.Remove(equipment);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    public PlayerEquipment? GetEquipment(int uid) => Equipments.Find(equipment => equipment.UId == uid);

    public void AddItemMapExpeditions(List<PlayerItemMap> maps)
    {
        if (maps.Count == 0) return;
        // A map whose UId is already known is skipped, so the stored one keeps its NumberTry.
        foreach (var map in maps)
            if (!ItemMapExpeditions.Exists(known => known.UId == map.UId))
                ItemMapExpeditions.Add(map);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    public void AddResource(Resource resource)
    {
        // Must be read before Change, which adds the item and would make Has true for a first copy
        // too.
        var isNew = !Has(resource);
        Change(resource.Type, resource.Id, resource.Value);
        switch (resource.Type)
        {
            case TypeResources.Rune when isNew:
                BagSignals.ReceiveNewRune.Post(resource.Id);
                break;
            case TypeResources.Costume when isNew:
                BagSignals.ReceiveNewCostume.Post(resource.Id);
                break;
            case TypeResources.ItemSelect or TypeResources.ChestItem:
                // Marked on each receipt, even if the player already holds some. The mark is set
                // before the signal, so listeners can already read it.
                DataAccountPlayer.PlayerLocalData.AddNewConsumableNoti((int)resource.Type, resource.Id);
                DataAccountPlayer.SaveDataLocal();
                BagSignals.ReceiveNewConsumable.Post(resource);
                break;
            // Fragments get no stored mark, because NewItemMarks works out their red dot from the
            // amount held.
            case TypeResources.EquipmentFragment or TypeResources.RandomFragment or TypeResources.CostumeFragment:
                BagSignals.ReceiveNewConsumable.Post(resource);
                break;
        }
    }

    /// <summary>A selected item goes one by one, whatever it was worth.</summary>
    public void SubResource(Resource resource)
    {
        // Costs arrive as positive amounts: 3 runes become a change of -3, but an ItemSelect with
        // value 3 becomes -1.
        Change(resource.Type, resource.Id, resource.Type == TypeResources.ItemSelect ? -1 : -resource.Value);
        BagSignals.ChangeInventoryEquipment.Post();
    }

    /// <summary>Adds or takes, and tells nobody: the server keeps its accounts with it too.</summary>
    public void Change(TypeResources type, int id, long change)
    {
        // Counted types go first. A costume is owned or not, so its amount is ignored: a negative
        // change removes it, and other changes add it unless it is already there. Types that match
        // no branch are ignored silently.
        if (CountsOf(type) is { } counts) counts.Change(id, change);
        else if (type == TypeResources.EventExpeditionMapRandom) ItemMapRandomExpedition += (int)change;
        else if (type == TypeResources.Costume && change < 0) ListCostume.Remove(id);
        else if (type == TypeResources.Costume && !ListCostume.Contains(id)) ListCostume.Add(id);
    }

    /// <summary>How many there are of what is kept by number.</summary>
    public int GetCount(TypeResources type, int id) => CountsOf(type)?.Of(id) ?? 0;

    /// <summary>
    /// Ignores the amount: asking for 5 runes is true as soon as their id has an entry. Types
    /// without a dictionary, apart from costumes, give false, and that includes equipment and maps.
    /// </summary>
    public bool Has(Resource resource) => resource.Type switch
    {
        TypeResources.Costume => ListCostume.Contains(resource.Id),
        _ => CountsOf(resource.Type)?.ContainsKey(resource.Id) == true,
    };

    /// <summary>
    /// Returns the live dictionary, so Change writes straight into the bag. A new counted type
    /// needs an arm here, or Change drops it and GetCount reports 0.
    /// </summary>
    private Dictionary<int, int>? CountsOf(TypeResources type) => type switch
    {
        TypeResources.Rune => Runes,
        TypeResources.EnhanceCrystal => EnhanceCrystal,
        TypeResources.EquipmentFragment => FragmentEquipments,
        TypeResources.RandomFragment => RandomFragments,
        TypeResources.CostumeFragment => FragmentCostumes,
        TypeResources.ItemSelect => ItemSelects,
        TypeResources.ChestItem => ChestItems,
        _ => null,
    };
}
