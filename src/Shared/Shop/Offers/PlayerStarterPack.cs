using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer for new players who have made some progress.</summary>
[StoredAs("PlayerStarterPack")]
public sealed class PlayerStarterPack
{
    [JsonProperty("0")]
    public List<int> BoughtPackIds { get; set; } = [];

    /// <summary>Start time of the offer; 0 until it has begun.</summary>
    [JsonProperty("1")]
    public long StartTime { get; set; }

    /// <summary>Group of the player in an A/B test; always 0 on this server. Players with a group below 0 would get no offer.</summary>
    [JsonProperty("2")]
    public int AbTestGroup { get; set; }

    /// <summary>Whether the player has seen the offer today, so that the home screen doesn't open it again.</summary>
    [JsonIgnore]
    public bool IsSeen { get; set; }
}
