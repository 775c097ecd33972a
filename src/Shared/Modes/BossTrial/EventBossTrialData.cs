namespace Eightfold;

/// <summary>What a trial asks and gives in one difficulty: a row for each task, the last for the victory.</summary>
public sealed class EventBossTrialData : SheetAsset<EventBossTrialData>
{
    /// <summary>So many bosses take turns, a season each.</summary>
    private const int Bosses = 6;

    private static readonly string[] Names = ["", "_hard", "_nightmare"];

    public List<EventBossTrialReward> EventBossTrialRewards { get; } = [];

    public Money Cost => new(MoneyType.Stamina, EventBossTrialRewards[0].Stamina);

    /// <summary>Seconds; 0 for as long as one likes.</summary>
    public int Duration => EventBossTrialRewards.Find(reward => reward.Duration > 0)?.Duration ?? 0;

    public string NameBoss => EventBossTrialRewards[0].NameBoss;

    /// <summary>For each victory.</summary>
    public IEnumerable<Resource> Rewards => EventBossTrialRewards.SelectMany(reward => reward.Reward);

    /// <summary>Who is tried, by his number in the tables.</summary>
    public static int BossOf(long season) => (int)((Math.Max(season, 1) - 1) % Bosses) + 1;

    /// <summary>Of the trial that is held, or else the latest one. Null before the first, and for a difficulty that there isn't.</summary>
    public static EventBossTrialData? Of(Buyer player, DifficultLevel difficulty) => Find(Loaders.EventTrialData, player, difficulty);

    /// <summary>Who comes before him, and he.</summary>
    public static StageSpawn? WavesOf(Buyer player, DifficultLevel difficulty) => Find(Loaders.EventTrialSpawn, player, difficulty);

    protected override void LoadData(List<SheetRow> rows) =>
        EventBossTrialRewards.AddRange(Sheet.Group(rows, "quest").Select(quest => new EventBossTrialReward(quest)));

    private static T? Find<T>(Loader<EventData<T>> table, Buyer player, DifficultLevel difficulty) where T : SheetAsset<T>, new() =>
        Names.ElementAtOrDefault((int)difficulty - 1) is { } name && player.Events.GetEventTime(GameEventType.EVENT_BOSS_TRIAL) is { } run
            ? player.Rules.Get<EventData<T>>(table.PathOf(name: name)).GetEventCollection(BossOf(run.Season))?.Content : null;
}

/// <summary>What meeting one of its tasks brings.</summary>
public sealed class EventBossTrialReward(List<SheetRow> rows)
{
    public int Stamina { get; } = rows[0].Int("stamina");

    public List<Resource> Reward { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>The first time, beside that.</summary>
    public List<Resource> RewardFirstClear { get; } = [.. rows.SelectMany(row => row.Rewards("fc_"))];

    public int Duration { get; } = rows[0].Int("duration");

    public string NameBoss { get; } = rows[0].String("name_boss");
}

/// <summary>From which level on a difficulty is open.</summary>
public sealed class LevelConfigData : SheetAsset<LevelConfigData>
{
    private readonly Dictionary<DifficultLevel, int> _levels = [];

    public int GetConfigLevel(DifficultLevel difficulty) => _levels.GetValueOrDefault(difficulty, 1);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _levels[row.Enum<DifficultLevel>("difficult")] = row.Int("level");
    }
}
