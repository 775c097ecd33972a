namespace Eightfold;

/// <summary>The rules of guilds.</summary>
public sealed class GuildConfigData : SheetAsset<GuildConfigData>
{
    public Money CreateGuildCost { get; private set; }

    public int GuildNameMinChar { get; private set; }

    public int GuildNameMaxChar { get; private set; }

    public int GuildDesMaxChar { get; private set; }

    /// <summary>Seconds until who has left one may ask at the next.</summary>
    public int LeaveGuildBlockDuration { get; private set; }

    /// <summary>Seconds until a master who doesn't come any more is followed by another.</summary>
    public int GuildLeaderInactiveDuration { get; private set; }

    public int GuildMaxMember { get; private set; }

    /// <summary>How long the player has to wait now until he may ask at the next. Who left while the clock was years ahead needn't.</summary>
    public long WaitOf(PlayerGuild own, long now) =>
        Math.Abs(now - own.LastQuitGuild) < LeaveGuildBlockDuration ? own.LastQuitGuild + LeaveGuildBlockDuration - now : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        CreateGuildCost = row.Cost("guild_create_");
        (GuildNameMinChar, GuildNameMaxChar) = (row.Int("min_character_of_name"), row.Int("max_character_of_name"));
        GuildDesMaxChar = row.Int("max_character_of_description");
        LeaveGuildBlockDuration = row.Int("leave_guild_block_duration");
        GuildLeaderInactiveDuration = row.Int("guild_leader_inactive_duration");
        GuildMaxMember = row.Int("max_member");
    }
}
