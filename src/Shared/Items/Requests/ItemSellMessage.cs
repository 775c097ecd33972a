using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to sell items.</summary>
public sealed class ItemSellMessage : Outbound
{
    /// <summary>Unique ids of the equipment.</summary>
    [JsonProperty("0")]
    public List<int> EquipmentUIds { get; set; } = [];

    /// <summary>Number of items by id.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> CrystalCounts { get; set; } = [];

    /// <summary>Number of items by id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> RuneCounts { get; set; } = [];

    /// <summary>Must be 0: awakening stones can't be sold.</summary>
    [JsonProperty("3")]
    public int AwakenStonesAmount { get; set; }

    public static ItemSellMessage Create(IInventoryEntry entry, int count = 1) => entry switch
    {
        EquipmentPiece piece => new ItemSellMessage { EquipmentUIds = [piece.UId] },
        _ when entry.GetResourceType() == ResourceType.Rune => new ItemSellMessage { RuneCounts = { [entry.GetId()] = count } },
        _ when entry.GetResourceType() == ResourceType.EnhanceCrystal => new ItemSellMessage { CrystalCounts = { [entry.GetId()] = count } },
        _ => new ItemSellMessage(),
    };

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
