using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Savings of a player in a <see cref="PiggyBank"/>.</summary>
public sealed class PlayerEventPiggyBank
{
    [JsonProperty("0")]
    public int Savings { get; set; }

    /// <summary>Number of purchases, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Whether the player was notified that the bank is full.</summary>
    [JsonIgnore]
    public bool IsFullAnnounced { get; set; }
}
