using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Packs that are offered to the player for a few hours.</summary>
[StoredAs("PlayerFlashSale")]
public sealed class PlayerFlashSale
{
    /// <summary>Start time of the sale by pack. Purchased packs are removed.</summary>
    [JsonProperty("3")]
    public Dictionary<int, long> PackIds { get; set; } = [];

    /// <inheritdoc cref="PlayerStarterPack.HadShow"/>
    [JsonIgnore]
    public bool HadShow { get; set; }
}
