using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Savings of a player in a <see cref="PiggyBank"/>.</summary>
public sealed class PlayerEventPiggyBank
{
    [JsonProperty("0")]
    public int CurrentValue { get; set; }

    /// <summary>Number of purchases, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> NumberBought { get; set; } = [];

    /// <summary>Whether the player was notified that the bank is full.</summary>
    [JsonIgnore]
    public bool IsAnnounced { get; set; }
}
