using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A player in the friend list.</summary>
public sealed class PlayerFriend : IComparable<PlayerFriend>
{
    [JsonProperty("0")]
    public long FriendId { get; set; }

    /// <summary>Entered by the player: escape it before it enters rich text.</summary>
    [JsonProperty("1")]
    public string FriendName { get; set; } = "";

    [JsonProperty("2")]
    public int AvatarId { get; set; }

    [JsonProperty("3")]
    public int Level { get; set; }

    [JsonProperty("4")]
    public long LastLoginTime { get; set; }

    /// <summary>Whether a player is a bot. Bots fill the game, so that players always find others.</summary>
    public static bool IsBot(long playerId) => playerId < 0;

    /// <summary>Sorts by last login, latest first.</summary>
    public int CompareTo(PlayerFriend? other) => (other?.LastLoginTime ?? 0).CompareTo(LastLoginTime);
}
