using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer for new players who have made some progress.</summary>
[StoredAs("PlayerStarterPack")]
public sealed class PlayerStarterPack
{
    [JsonProperty("0")]
    public List<int> BoughtIds { get; set; } = [];

    /// <summary>0 until the offer has begun.</summary>
    [JsonProperty("1")]
    public long StartTime { get; set; }

    /// <summary>Variant in an A/B test; below 0, the player gets no offer.</summary>
    [JsonProperty("2")]
    public int Group { get; set; }

    /// <summary>Whether the player has seen the offer today.</summary>
    [JsonIgnore]
    public bool IsShown { get; set; }
}
