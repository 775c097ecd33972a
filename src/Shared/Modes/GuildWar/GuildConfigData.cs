namespace Eightfold;

/// <summary>Limits and prices of guilds.</summary>
public sealed class GuildConfigData : SheetAsset<GuildConfigData>
{
    public Money CreationCost { get; private set; }

    public int MinNameLength { get; private set; }

    public int MaxNameLength { get; private set; }

    public int MaxDescriptionLength { get; private set; }

    /// <summary>Cooldown before a player who left a guild can apply to another, in seconds.</summary>
    public int JoinCooldownSeconds { get; private set; }

    /// <summary>Seconds of inactivity after which a guild's master is replaced.</summary>
    public int MaxMasterInactiveSeconds { get; private set; }

    public int MaxMembers { get; private set; }

    /// <summary>
    /// Returns the remaining cooldown before the player can join another guild, in seconds. 0 if the recorded leave
    /// time is far in the future because the clock was wrong.
    /// </summary>
    public long JoinCooldownOf(PlayerGuild guild, long now) =>
        Math.Abs(now - guild.LastLeaveTime) < JoinCooldownSeconds ? guild.LastLeaveTime + JoinCooldownSeconds - now : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        CreationCost = row.Cost("guild_create_");
        (MinNameLength, MaxNameLength) = (row.Int("min_character_of_name"), row.Int("max_character_of_name"));
        MaxDescriptionLength = row.Int("max_character_of_description");
        JoinCooldownSeconds = row.Int("leave_guild_block_duration");
        MaxMasterInactiveSeconds = row.Int("guild_leader_inactive_duration");
        MaxMembers = row.Int("max_member");
    }
}
