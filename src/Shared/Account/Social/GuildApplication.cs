using Newtonsoft.Json;

namespace Eightfold;

/// <summary>An application for membership in the player's guild.</summary>
public sealed class GuildApplication
{
    [JsonProperty("0")]
    public int GuildId { get; set; }

    [JsonProperty("1")]
    public long PlayerId { get; set; }

    [JsonProperty("2")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("3")]
    public int AvatarId { get; set; }

    [JsonProperty("4")]
    public int PlayerLevel { get; set; }

    [JsonProperty("5")]
    public long ApplyTime { get; set; }

    /// <summary>Total combat power of the heroes; 0 if the server leaves its calculation to the client.</summary>
    [JsonProperty("6")]
    public double CombatPower { get; set; }

    /// <summary>Heroes of the applicant's formation.</summary>
    [JsonProperty("7")]
    public List<PlayerHero> Heroes { get; set; } = [];

    /// <summary>Converts the applicant for views that show guild members. The time of the application is shown as the last online time.</summary>
    [JsonIgnore]
    public GuildMember AsMember => new()
    {
        PlayerId = PlayerId, PlayerName = PlayerName, AvatarId = AvatarId, PlayerLevel = PlayerLevel, LastOnlineTime = ApplyTime, Heroes = Heroes,
        CombatPower = CombatPower
    };
}
