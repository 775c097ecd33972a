using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of enhancement materials, on one day.</summary>
[StoredAs("PlayerDailyEnhanceOffer")]
public sealed class PlayerDailyEnhanceOffer
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Start time of the offer; 0 until it has begun.</summary>
    [JsonProperty("1")]
    public long StartTime { get; set; }

    /// <summary>Whether the home screen still has to open the offer by itself.</summary>
    [JsonIgnore]
    public bool IsPopupPending { get; set; }
}
