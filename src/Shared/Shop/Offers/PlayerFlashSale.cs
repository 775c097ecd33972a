using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Player's record in the flash sale of single packs, each offered for a few hours. <see cref="PlayerFlashSale3"/> is
/// the sale of groups of packs.
/// </summary>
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
