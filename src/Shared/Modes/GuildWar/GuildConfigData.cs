namespace Eightfold;

/// <summary>Limits and prices of guilds.</summary>
public sealed class GuildConfigData : SheetAsset<GuildConfigData>
{
    public Money CreateGuildCost { get; private set; }

    public int GuildNameMinChar { get; private set; }

    public int GuildNameMaxChar { get; private set; }

    public int MaxDescriptionLength { get; private set; }

    /// <summary>Cooldown before a player who left a guild can apply to another, in seconds.</summary>
    public int LeaveGuildBlockDuration { get; private set; }

    /// <summary>Seconds of inactivity after which a guild's master is replaced.</summary>
    public int GuildLeaderInactiveDuration { get; private set; }

    public int GuildMaxMember { get; private set; }

    /// <summary>
    /// Returns the remaining cooldown before the player can join another guild, in seconds. 0 if the recorded leave
    /// time is far in the future because the clock was wrong.
    /// </summary>
    public long JoinCooldownOf(PlayerGuild guild, long now) =>
        Math.Abs(now - guild.LastLeaveTime) < LeaveGuildBlockDuration ? guild.LastLeaveTime + LeaveGuildBlockDuration - now : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        CreateGuildCost = row.Cost("guild_create_");
        (GuildNameMinChar, GuildNameMaxChar) = (row.Int("min_character_of_name"), row.Int("max_character_of_name"));
        MaxDescriptionLength = row.Int("max_character_of_description");
        LeaveGuildBlockDuration = row.Int("leave_guild_block_duration");
        GuildLeaderInactiveDuration = row.Int("guild_leader_inactive_duration");
        GuildMaxMember = row.Int("max_member");
    }
}
