namespace Eightfold;

/// <summary>Contributions of guild members to a stage of the war, in percent of the stage.</summary>
public sealed class GuildWarConfigData : SheetAsset<GuildWarConfigData>
{
    /// <summary>
    /// Minimum number of members for the scaling of contributions. Smaller guilds get the same factor, so their members
    /// have to fight more than once.
    /// </summary>
    private const int MinScalingMembers = 3;

    /// <summary>Unused. A stage is always complete at <see cref="GuildWar.MaxPercent"/>.</summary>
    public float MaxStageContribution { get; private set; }

    /// <summary>Maximum contribution of a member, in a guild with <see cref="FullMemberCount"/> members.</summary>
    public float MaxPlayerContribution { get; private set; }

    /// <summary>
    /// Contribution of a victory, in a guild with <see cref="FullMemberCount"/> members. A defeat contributes in
    /// proportion to the enemies killed.
    /// </summary>
    public float VictoryContribution { get; private set; }

    /// <summary>Reference number of members. In smaller guilds, contributions are scaled up accordingly.</summary>
    public int FullMemberCount { get; private set; }

    public float GetMaxPlayerContribution(int members) => MaxPlayerContribution * ScaleOf(members);

    public float GetVictoryContribution(int members) => VictoryContribution * ScaleOf(members);

    protected override void LoadData(List<SheetRow> rows)
    {
        (MaxStageContribution, MaxPlayerContribution, VictoryContribution) =
            (rows[0].Float("stage_max_donation"), rows[0].Float("player_max_donation"), rows[0].Float("battle_donation"));
        FullMemberCount = rows[0].Int("full_strength");
    }

    private float ScaleOf(int members) => Math.Max(1, FullMemberCount / (float)Math.Max(MinScalingMembers, members));
}

/// <summary>Start times of the guild war.</summary>
public sealed class GuildWarStartTimeConfig : SheetAsset<GuildWarStartTimeConfig>
{
    /// <summary>Seconds from the beginning of the season until which the master can choose a start time.</summary>
    public long SetupSeconds { get; private set; }

    public List<GuildWarStartTime> StartTimeOptions { get; private set; } = [];

    /// <summary>Start time for guilds whose master doesn't choose one.</summary>
    public GuildWarStartTime Default => StartTimeOptions.Find(option => option.IsDefault) ?? StartTimeOptions[0];

    /// <summary>Returns when the guild's war begins in this season.</summary>
    public long StartOf(GuildWar? war, EventRun season) =>
        war is { IsStartTimeChosen: true } && war.Season == season.Season ? war.StartTime : season.StartTime + Default.StartTime;

    /// <param name="season">Null if no season is running.</param>
    /// <returns>The current phase, and when it ends.</returns>
    public (GuildWarPhase Phase, long Until) GetPhase(GuildWar war, EventRun? season, long now)
    {
        if (season is null || now < season.StartTime || now >= season.EndTime) return (GuildWarPhase.Over, 0);
        var (start, isChosen) = (StartOf(war, season), war.IsStartTimeChosen && war.Season == season.Season);
        if (now >= start) return (GuildWarPhase.War, season.EndTime);
        return !isChosen && now < season.StartTime + SetupSeconds
            ? (GuildWarPhase.Choosing, season.StartTime + SetupSeconds)
            : (GuildWarPhase.Waiting, start);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        SetupSeconds = rows[0].Long("setup_deadline");
        StartTimeOptions = rows.ConvertAll(row => new GuildWarStartTime(row.Int("id"), row.Long("time"), row.Bool("is_default")));
    }
}

public enum GuildWarPhase { Over, Choosing, Waiting, War }

/// <param name="StartTime">Seconds from the beginning of the season.</param>
public sealed record GuildWarStartTime(int Id, long StartTime, bool IsDefault);
