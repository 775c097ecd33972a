using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offers that open for this player alone, each for its time.</summary>
public sealed class PlayerSpecialOffer
{
    /// <summary>When an offer opened; 0 closes it.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> PackActiveTime { get; set; } = [];

    [JsonProperty("1")]
    public bool IsClaimFirstPurchase { get; set; }

    /// <param name="duration">Seconds for which the offer stands.</param>
    public bool IsPurchasable(int packId, long duration) =>
        PackActiveTime.TryGetValue(packId, out var opened) && GameManager.GetCurrentTime() < opened + duration;

    public void ClaimPurchaseSpecialOffer(int packId) => PackActiveTime[packId] = 0;
}
