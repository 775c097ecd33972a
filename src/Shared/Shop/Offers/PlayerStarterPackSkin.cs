using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of outfits for heroes who came with a pack.</summary>
[StoredAs("PlayerStarterPackSkin")]
public sealed class PlayerStarterPackSkin
{
    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> BoughtState { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ListHeroIdBought { get; set; } = [];

    /// <summary>It begins anew with each of them.</summary>
    [JsonProperty("2")]
    public long TimeStart { get; set; }

    /// <summary>The player has seen what is offered now.</summary>
    [JsonIgnore]
    public bool IsShown { get; set; }

    public void Begin(int heroId, long now)
    {
        ListHeroIdBought.Add(heroId);
        (TimeStart, IsShown) = (now, false);
    }
}
