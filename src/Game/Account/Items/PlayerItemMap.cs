using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One map of the expedition event.</summary>
public sealed class PlayerItemMap : IHasUId, ICellViewInventoryData
{
    [JsonProperty("0")]
    public int UId { get; set; }

    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public int NumberTry { get; set; }

    /// <summary>What it is; null for a map that the tables don't know.</summary>
    [JsonIgnore]
    public ItemRecord? ItemMapInfo => ItemRecords.Find(TypeResources.EventExpeditionMap, Id);

    public int GetUId() => UId;

    int ICellViewInventoryData.GetId() => Id;

    long ICellViewInventoryData.GetValue() => 1;

    TypeResources ICellViewInventoryData.GetTypeResource() => TypeResources.EventExpeditionMap;
}
