using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The points that the player has gathered for the festival, by where they came from.</summary>
public sealed class PlayerEventHalloweenFestival2 : EventWithNews
{
    [JsonProperty("0")]
    public int ArenaEventPoint { get; set; }

    [JsonProperty("1")]
    public int CampaignEventPoint { get; set; }

    [JsonProperty("2")]
    public int DailyDungeonEventPoint { get; set; }

    [JsonProperty("3")]
    public List<int> ClaimedIdRewards { get; set; } = [];

    [JsonProperty("4")]
    public int PurchasePoint { get; set; }
}
