using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A piece of gear, and what it is fed.</summary>
public sealed class ItemUpgradeMessage : Outbound
{
    [JsonProperty("0")]
    public int ItemUId { get; set; }

    /// <summary>How many of each.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> ListCrystalsIds { get; set; } = [];

    /// <summary>Pieces of equipment, by their own numbers.</summary>
    [JsonProperty("2")]
    public List<int> ListItemsUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
