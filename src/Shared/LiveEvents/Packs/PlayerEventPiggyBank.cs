using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What a player has saved in one of the <see cref="PiggyBank"/>s.</summary>
public sealed class PlayerEventPiggyBank
{
    [JsonProperty("0")]
    public int CurrentValue { get; set; }

    /// <summary>How often, by the pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> NumberBought { get; set; } = [];

    /// <summary>The player was told that it is full.</summary>
    [JsonIgnore]
    public bool IsAnnounced { get; set; }
}
