/*
 * Keeps one map with its own UId, so that two with the same Id can differ in TriesLeft, and gives
 * inventory cells a fixed value of 1.
 */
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
    public int TriesLeft { get; set; }

    public int GetUId() => UId;

    int ICellViewInventoryData.GetId() => Id;

    long ICellViewInventoryData.GetValue() => 1;

    TypeResources ICellViewInventoryData.GetTypeResource() => TypeResources.EventExpeditionMap;
}
