/*
 * Holds one application to a guild, stored as JSON under numbered keys. Properties can be renamed
 * freely, but changing a key breaks reading of existing data.
 */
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

    [JsonProperty("6")]
    public double CombatPower { get; set; }

    /// <summary>
    /// Builds a new object on each read, so changes to it don't reach the application.
    /// LastTimeLogin carries the time of applying.
    /// </summary>
    [JsonIgnore]
    public PlayerFriend AsFriend => new() { FriendId = PlayerId, FriendName = PlayerName, Avatar = PlayerAvatar, Level = PlayerLevel, LastTimeLogin = ApplyTime };
}
