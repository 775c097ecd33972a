using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of a day, of what makes gear stronger.</summary>
[StoredAs("PlayerDailyEnhanceOffer")]
public sealed class PlayerDailyEnhanceOffer
{
    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PacksBought { get; set; } = [];

    /// <summary>0 before it begins.</summary>
    [JsonProperty("1")]
    public long TimeStart { get; set; }

    /// <summary>The player hasn't seen it yet: the hub opens it by itself.</summary>
    [JsonIgnore]
    public bool ShowPopup { get; set; }
}
