using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Another player, as friends see him.</summary>
public sealed class PlayerFriend : IComparable<PlayerFriend>
{
    [JsonProperty("0")]
    public long FriendId { get; set; }

    /// <summary>Typed by its owner: escape it before it enters rich text.</summary>
    [JsonProperty("1")]
    public string FriendName { get; set; } = "";

    [JsonProperty("2")]
    public int Avatar { get; set; }

    [JsonProperty("3")]
    public int Level { get; set; }

    [JsonProperty("4")]
    public long LastTimeLogin { get; set; }

    /// <summary>He belongs to the game, and plays along so that nobody is alone.</summary>
    public static bool IsMadeUp(long playerId) => playerId < 0;

    /// <summary>Who was there last comes first.</summary>
    public int CompareTo(PlayerFriend? other) => (other?.LastTimeLogin ?? 0).CompareTo(LastTimeLogin);
}
