using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offers that open individually for each player, for a limited time.</summary>
[StoredAs("PlayerSpecialOffer")]
public sealed class PlayerSpecialOffer
{
    /// <summary>Opening time by offer; 0 once it is closed.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> PackActiveTime { get; set; } = [];

    /// <summary>Whether the gift for the first purchase was sent.</summary>
    [JsonProperty("1")]
    public bool IsClaimFirstPurchase { get; set; }

    public void ClaimPurchaseSpecialOffer(int packId) => PackActiveTime[packId] = 0;
}
