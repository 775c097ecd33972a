using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Another player's public profile.</summary>
public abstract class PlayerCard
{
    [JsonProperty("0")]
    public long PlayerId { get; set; }

    [JsonProperty("1")]
    public int ServerId { get; set; }

    /// <summary>Entered by the player: escape it before it enters rich text.</summary>
    [JsonProperty("2")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("3")]
    public int AvatarId { get; set; }

    [JsonProperty("4")]
    public int PlayerLevel { get; set; }
}
