using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offers that open for this player alone, each for its time.</summary>
[StoredAs("PlayerSpecialOffer")]
public sealed class PlayerSpecialOffer
{
    /// <summary>When an offer opened; 0 closes it.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> PackActiveTime { get; set; } = [];

    /// <summary>The gift for the first purchase has come.</summary>
    [JsonProperty("1")]
    public bool IsClaimFirstPurchase { get; set; }

    public void ClaimPurchaseSpecialOffer(int packId) => PackActiveTime[packId] = 0;
}
