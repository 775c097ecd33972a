using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases for medals, and times of the last video claims.</summary>
public sealed class PlayerEventBossTrialShop : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>Time of the last video claim, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> FreePackClaimTime { get; set; } = [];
}
