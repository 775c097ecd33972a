using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the boss trial's shop.</summary>
public sealed class PlayerEventBossTrialShop : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>Time of the last purchase for watching an ad, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> FreePackClaimTime { get; set; } = [];
}
