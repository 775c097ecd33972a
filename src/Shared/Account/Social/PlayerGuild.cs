using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Whether the player is in a guild.</summary>
[StoredAs("PlayerGuild")]
public sealed class PlayerGuild
{
    private const int None = -1;

    /// <summary>When the player last left one; 0 for never.</summary>
    [JsonProperty("0")]
    public long LastQuitGuild { get; set; }

    [JsonProperty("1")]
    public int GuildId { get; set; } = None;

    /// <summary>Null without one.</summary>
    [JsonIgnore]
    public GuildDetail? GuildDetail { get; set; }

    /// <summary>The server told of a change: the guild screen asks first.</summary>
    [JsonIgnore]
    public bool IsNeedUpdate { get; set; }

    [JsonIgnore]
    public bool IsHaveGuild => GuildId != None;

    public bool IsMaster(long playerId) => GuildDetail?.LeaderId == playerId;

    public void OnLeaveGuild(long now) => (GuildDetail, GuildId, LastQuitGuild) = (null, None, now);

    /// <summary>Who is in a guild has all about it in a second text.</summary>
    public static PlayerGuild Read(ByteBuf buffer)
    {
        var guild = buffer.GetJson<PlayerGuild>();
        if (guild.IsHaveGuild) guild.GuildDetail = buffer.GetJson<GuildDetail>();
        return guild;
    }
}
