using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Somebody who wants to join the player's guild.</summary>
public sealed class GuildVerifyApplication
{
    [JsonProperty("0")]
    public int GuildId { get; set; }

    [JsonProperty("1")]
    public long PlayerId { get; set; }

    [JsonProperty("2")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("3")]
    public int PlayerAvatar { get; set; }

    [JsonProperty("4")]
    public int PlayerLevel { get; set; }

    [JsonProperty("5")]
    public long ApplyTime { get; set; }

    /// <summary>0 from a server that leaves it to the game to reckon it from his heroes.</summary>
    [JsonProperty("6")]
    public double CombatPower { get; set; }

    /// <summary>With whom he fights.</summary>
    [JsonProperty("7")]
    public List<PlayerHero> Heroes { get; set; } = [];

    /// <summary>As the member that he would be. He was last seen when he asked.</summary>
    [JsonIgnore]
    public GuildMember AsMember => new()
    {
        PlayerId = PlayerId, PlayerName = PlayerName, Avatar = PlayerAvatar, PlayerLevel = PlayerLevel, LastOnlineTime = ApplyTime, Heroes = Heroes,
        CombatPower = CombatPower
    };
}
