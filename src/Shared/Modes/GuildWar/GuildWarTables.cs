namespace Eightfold;

/// <summary>What the members of a guild can give to a stage of the war, in percent of it.</summary>
public sealed class GuildWarConfigData : SheetAsset<GuildWarConfigData>
{
    /// <summary>One or two count as so many: they have to fight more than once, too.</summary>
    private const int Fewest = 3;

    public float StageMaxDonation { get; private set; }

    /// <summary>In a guild of full strength, as the next.</summary>
    public float PlayerMaxDonation { get; private set; }

    /// <summary>For a victory; a defeat gives as much of it as enemies have fallen.</summary>
    public float BattleDonation { get; private set; }

    /// <summary>A guild of fewer members is as strong as one of so many: what each of them gives counts for more.</summary>
    public int FullStrength { get; private set; }

    public float PlayerMaxDonationOf(int members) => PlayerMaxDonation * WeightOf(members);

    public float BattleDonationOf(int members) => BattleDonation * WeightOf(members);

    protected override void LoadData(List<SheetRow> rows)
    {
        (StageMaxDonation, PlayerMaxDonation, BattleDonation) =
            (rows[0].Float("stage_max_donation"), rows[0].Float("player_max_donation"), rows[0].Float("battle_donation"));
        FullStrength = rows[0].Int("full_strength");
    }

    private float WeightOf(int members) => Math.Max(1, FullStrength / (float)Math.Max(Fewest, members));
}

/// <summary>When the war can begin.</summary>
public sealed class GuildWarStartTimeConfig : SheetAsset<GuildWarStartTimeConfig>
{
    /// <summary>Seconds of the season in which the master may choose.</summary>
    public long SetupTimeDeadLine { get; private set; }

    public List<GuildWarStartTime> StartTimeOptions { get; private set; } = [];

    /// <summary>For guilds whose master doesn't choose.</summary>
    public GuildWarStartTime Default => StartTimeOptions.Find(option => option.IsDefault) ?? StartTimeOptions[0];

    /// <summary>When the war of a guild begins in this season.</summary>
    public long StartOf(GuildWar? war, EventTime season) =>
        war is { StartTimePicked: true } && war.Season == season.Season ? war.StartTime : season.StartTime + Default.StartTime;

    /// <param name="season">Null while none runs.</param>
    /// <returns>What happens now, and when that ends.</returns>
    public (GuildWarPhase Phase, long Until) At(GuildWar war, EventTime? season, long now)
    {
        if (season is null || now < season.StartTime || now >= season.EndTime) return (GuildWarPhase.Over, 0);
        var (start, isPicked) = (StartOf(war, season), war.StartTimePicked && war.Season == season.Season);
        if (now >= start) return (GuildWarPhase.War, season.EndTime);
        return !isPicked && now < season.StartTime + SetupTimeDeadLine
            ? (GuildWarPhase.Choosing, season.StartTime + SetupTimeDeadLine)
            : (GuildWarPhase.Waiting, start);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        SetupTimeDeadLine = rows[0].Long("setup_deadline");
        StartTimeOptions = rows.ConvertAll(row => new GuildWarStartTime(row.Int("id"), row.Long("time"), row.Bool("is_default")));
    }
}

public enum GuildWarPhase { Over, Choosing, Waiting, War }

/// <param name="StartTime">Seconds after the season has begun.</param>
public sealed record GuildWarStartTime(int Id, long StartTime, bool IsDefault);
