using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Packs that are offered to the player for a few hours.</summary>
[StoredAs("PlayerFlashSale")]
public sealed class PlayerFlashSale
{
    /// <summary>Start time of the sale by pack. Purchased packs are removed.</summary>
    [JsonProperty("3")]
    public Dictionary<int, long> StartTimes { get; set; } = [];

    /// <summary>Whether the player has seen the sale today, so that the home screen doesn't open it again.</summary>
    [JsonIgnore]
    public bool IsSeen { get; set; }
}
