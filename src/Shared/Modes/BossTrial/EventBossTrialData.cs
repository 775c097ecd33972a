namespace Eightfold;

/// <summary>Price and rewards of a trial in one difficulty, with an entry for each quest. The last quest is the victory.</summary>
public sealed class EventBossTrialData : SheetAsset<EventBossTrialData>
{
    /// <summary>Number of bosses. They rotate by season.</summary>
    private const int BossCount = 6;

    private static readonly string[] NameSuffixes = ["", "_hard", "_nightmare"];

    public List<BossTrialQuestReward> QuestRewards { get; } = [];

    public Money Cost => new(MoneyType.Stamina, QuestRewards[0].StaminaCost);

    /// <summary>Time limit in seconds; 0 for none.</summary>
    public int TimeLimitSeconds => QuestRewards.Find(reward => reward.TimeLimitSeconds > 0)?.TimeLimitSeconds ?? 0;

    public string BossName => QuestRewards[0].BossName;

    /// <summary>Rewards for every victory.</summary>
    public IEnumerable<Resource> Rewards => QuestRewards.SelectMany(reward => reward.Rewards);

    /// <summary>Returns the number of the season's boss, starting at 1. The tables use it as data id.</summary>
    public static int BossNumberOf(long season) => (int)((Math.Max(season, 1) - 1) % BossCount) + 1;

    /// <summary>Returns the table of the current trial, or of the latest one. Null before the first trial, and for unknown difficulties.</summary>
    public static EventBossTrialData? FindLatest(PlayerContext player, DifficultyLevel difficulty) => Find(AssetPaths.BossTrialData, player, difficulty);

    /// <summary>Returns the waves of enemies, including the boss.</summary>
    public static StageSpawn? WavesOf(PlayerContext player, DifficultyLevel difficulty) => Find(AssetPaths.BossTrialSpawn, player, difficulty);

    protected override void LoadData(List<SheetRow> rows) =>
        QuestRewards.AddRange(Sheet.Group(rows, "quest").Select(quest => new BossTrialQuestReward(quest)));

    private static T? Find<T>(AssetPath<EventData<T>> table, PlayerContext player, DifficultyLevel difficulty) where T : SheetAsset<T>, new() =>
        NameSuffixes.ElementAtOrDefault((int)difficulty - 1) is { } name && player.Events.GetRun(GameEventType.EVENT_BOSS_TRIAL) is { } run
            ? player.Rules.Get<EventData<T>>(table.PathOf(name: name)).GetEventCollection(BossNumberOf(run.Season))?.Content : null;
}

/// <summary>Rewards of a single quest.</summary>
public sealed class BossTrialQuestReward(List<SheetRow> rows)
{
    public int StaminaCost { get; } = rows[0].Int("stamina");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>Additional rewards for completing the quest for the first time.</summary>
    public List<Resource> FirstClearRewards { get; } = [.. rows.SelectMany(row => row.Rewards("fc_"))];

    public int TimeLimitSeconds { get; } = rows[0].Int("duration");

    public string BossName { get; } = rows[0].String("name_boss");
}

/// <summary>Minimum player level for each difficulty.</summary>
public sealed class BossTrialLevels : SheetAsset<BossTrialLevels>
{
    private readonly Dictionary<DifficultyLevel, int> _levels = [];

    public int GetMinLevel(DifficultyLevel difficulty) => _levels.GetValueOrDefault(difficulty, 1);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _levels[row.Enum<DifficultyLevel>("difficult")] = row.Int("level");
    }
}
