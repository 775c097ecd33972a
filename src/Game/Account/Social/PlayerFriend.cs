using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Another player, as friends see him.</summary>
public sealed class PlayerFriend : IComparable<PlayerFriend>
{
    private const int OnlineFor = 180;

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

    /// <summary>Who came after the last handshake came just now.</summary>
    private long Elapsed => Math.Max(0, GameManager.ServerTimeLong - LastTimeLogin);

    public bool IsOnline() => Elapsed < OnlineFor;

    public string GetLastTimeLoginString() => Elapsed switch
    {
        < 3600 => Ago(Keys.MIN_AGO_FORMAT, 60),
        < TimeHelper.SecondsInDay => Ago(Keys.HOURS_AGO_FORMAT, 3600),
        < 2592000 => Ago(Keys.DAY_AGO_FORMAT, TimeHelper.SecondsInDay),
        _ => Ago(Keys.MONTH_AGO_FORMAT, 2592000),
    };

    /// <summary>Who was there last comes first.</summary>
    public int CompareTo(PlayerFriend? other) => (other?.LastTimeLogin ?? 0).CompareTo(LastTimeLogin);

    private string Ago(string key, int unit) => UtilityGame.Format(key.Localize(), Elapsed / unit);
}
