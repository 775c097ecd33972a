/*
 * Keeps the account's items as one serialized record: equipment and expedition maps as lists of
 * single objects, the stackable things as dictionaries of plain numbers. Each method that changes
 * a list does so first and posts through Tell afterwards, so a listener that reads the record sees
 * the new state. Code that edits a list directly posts nothing. The numbers in the JsonProperty
 * attributes are the stored keys, so changing one cuts that property off from data already
 * written.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the account owns beside money, heroes and pets; equipment only while no hero wears it.</summary>
public sealed class PlayerInventory : IRewardReceiver, ICostDeduct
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

    /// <summary>New equipment, from a reward or a purchase.</summary>
    public void AddItems(List<PlayerEquipment> items)
    {
        Equipments.AddRange(items);
        // This event carries the new pieces themselves, while the second one only says that the
        // list changed. AddItem posts just the second.
        Tell(EventID.ReceiveNewEquipment, items);
        Tell(EventID.ChangeInventoryEquipment);
    }

    public void AddItem(PlayerEquipment equipment)
    {
        Equipments.Add(equipment);
        Tell(EventID.ChangeInventoryEquipment);
    }

    public void RemoveItem(PlayerEquipment equipment)
    {
        // A piece that isn't in the list leaves it as it was, but the event is still posted.
        Equipments.Remove(equipment);
        Tell(EventID.ChangeInventoryEquipment);
    }

    /// <summary>
    /// Posts one event for the whole batch, and none if the inventory was already empty. Don't pass
    /// Equipments itself: removing from a list while it is enumerated throws.
    /// </summary>
    public void RemoveItems(List<PlayerEquipment> equipments)
    {
        if (Equipments.Count == 0) return;
        foreach (var equipment in equipments) Equipments.Remove(equipment);
        Tell(EventID.ChangeInventoryEquipment);
    }

    /// <summary>
    /// Null when no unworn piece has this id.
    /// </summary>
    public PlayerEquipment? GetEquipment(int uid) => Equipments.Find(equipment => equipment.UId == uid);

    public void AddItemMapExpeditions(List<PlayerItemMap> maps)
    {
        if (maps.Count == 0) return;
        // The check runs against the growing list, so repeats within the batch are dropped too:
        // with 5 held, a batch of 5, 7, 7 adds one 7. A map already held keeps its old object.
        foreach (var map in maps)
            if (!ItemMapExpeditions.Exists(known => known.UId == map.UId))
                ItemMapExpeditions.Add(map);
        Tell(EventID.ChangeInventoryEquipment);
    }

    public void AddResource(Resource resource) => throw new NotImplementedException();

    public void SubResource(Resource resource) => throw new NotImplementedException();

    private static void Tell(EventID eventID, object? param = null) => EventDispatcher.Instance.PostEvent(eventID, null, param);
}
