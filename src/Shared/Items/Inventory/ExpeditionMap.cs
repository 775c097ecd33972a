using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One map of the expedition event.</summary>
public sealed class ExpeditionMap : IHasUId, IInventoryEntry
{
    [JsonProperty("0")]
    public int UId { get; set; }

    /// <summary>Id of the map item. Each destination has one map, so this is also the destination's id and the map's rarity.</summary>
    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public int TriesLeft { get; set; }

    public int GetUId() => UId;

    int IInventoryEntry.GetId() => Id;

    long IInventoryEntry.GetAmount() => 1;

    ResourceType IInventoryEntry.GetResourceType() => ResourceType.EventExpeditionMap;
}
