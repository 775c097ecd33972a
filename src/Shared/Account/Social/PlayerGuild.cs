using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's guild membership.</summary>
[StoredAs("PlayerGuild")]
public sealed class PlayerGuild
{
    private const int NoGuild = -1;

    /// <summary>Time when the player last left a guild; 0 for never.</summary>
    [JsonProperty("0")]
    public long LastLeaveTime { get; set; }

    [JsonProperty("1")]
    public int GuildId { get; set; } = NoGuild;

    /// <summary>Null if the player has no guild.</summary>
    [JsonIgnore]
    public GuildDetail? GuildDetail { get; set; }

    /// <summary>Set when the server reports a change. The guild screen then requests the data before it opens.</summary>
    [JsonIgnore]
    public bool NeedsUpdate { get; set; }

    [JsonIgnore]
    public bool HasGuild => GuildId != NoGuild;

    public bool IsMaster(long playerId) => GuildDetail?.LeaderId == playerId;

    public void OnLeaveGuild(long now) => (GuildDetail, GuildId, LastLeaveTime) = (null, NoGuild, now);

    /// <summary>Reads the record. If the player has a guild, its details follow in a second text.</summary>
    public static PlayerGuild Read(ByteBuf buffer)
    {
        var guild = buffer.GetJson<PlayerGuild>();
        if (guild.HasGuild) guild.GuildDetail = buffer.GetJson<GuildDetail>();
        return guild;
    }
}
