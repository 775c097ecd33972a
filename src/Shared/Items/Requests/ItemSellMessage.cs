using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to sell items.</summary>
public sealed class ItemSellMessage : Outbound
{
    /// <summary>Unique ids of the equipment.</summary>
    [JsonProperty("0")]
    public List<int> ListItemsUIds { get; set; } = [];

    /// <summary>Number of items by id.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> ListCrystalsIds { get; set; } = [];

    /// <summary>Number of items by id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> ListRunesIds { get; set; } = [];

    /// <summary>Must be 0: awakening stones can't be sold.</summary>
    [JsonProperty("3")]
    public int AwakenStonesAmount { get; set; }

    public static ItemSellMessage Create(ICellViewInventoryData entry, int count = 1) => entry switch
    {
        PlayerEquipment piece => new ItemSellMessage { ListItemsUIds = [piece.UId] },
        _ when entry.GetTypeResource() == TypeResources.Rune => new ItemSellMessage { ListRunesIds = { [entry.GetId()] = count } },
        _ when entry.GetTypeResource() == TypeResources.EnhanceCrystal => new ItemSellMessage { ListCrystalsIds = { [entry.GetId()] = count } },
        _ => new ItemSellMessage(),
    };

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
