using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of complete equipment sets for the player's heroes.</summary>
[StoredAs("PlayerFullSetOffer")]
public sealed class PlayerFullSetOffer
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Whether the player has seen the current offer.</summary>
    [JsonIgnore]
    public bool IsSeen { get; set; }
}
