using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to enhance a piece of equipment by feeding it materials.</summary>
public sealed class ItemUpgradeMessage : Outbound
{
    [JsonProperty("0")]
    public int ItemUId { get; set; }

    /// <summary>Number of crystals by id.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> CrystalCounts { get; set; } = [];

    /// <summary>Unique ids of the equipment that is consumed.</summary>
    [JsonProperty("2")]
    public List<int> ConsumedItemUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
