using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offers that open individually for each player, for a limited time.</summary>
[StoredAs("PlayerSpecialOffer")]
public sealed class PlayerSpecialOffer
{
    /// <summary>Opening time by offer; 0 once it is closed.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> OpeningTimes { get; set; } = [];

    /// <summary>Whether the gift for the first purchase was sent.</summary>
    [JsonProperty("1")]
    public bool IsFirstPurchaseGiftSent { get; set; }

    public void Close(int packId) => OpeningTimes[packId] = 0;
}
