using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of costumes for heroes that the player got from a starter pack.</summary>
[StoredAs("PlayerStarterPackSkin")]
public sealed class PlayerStarterPackSkin
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    [JsonProperty("1")]
    public List<int> HeroIds { get; set; } = [];

    /// <summary>Start time of the offer. Set again for each new hero.</summary>
    [JsonProperty("2")]
    public long StartTime { get; set; }

    /// <summary>Whether the player has seen the current offer.</summary>
    [JsonIgnore]
    public bool IsSeen { get; set; }

    public void Begin(int heroId, long now)
    {
        HeroIds.Add(heroId);
        (StartTime, IsSeen) = (now, false);
    }
}
