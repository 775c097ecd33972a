namespace Eightfold;

/// <summary>
/// The boss trial: one boss in three difficulties, with quests and a time limit. Each quest is rewarded once, and each
/// victory has rewards.
/// </summary>
public sealed class BossTrialBattles() : BattleMode(TypeMode.EventBossTrialMode)
{
    /// <summary>Number of quests. The last one is the victory itself.</summary>
    public const int QuestCount = 4;

    /// <summary>Minimum duration of a victory, as a plausibility check.</summary>
    private const int MinVictorySeconds = 1;

    /// <summary>Whether the player's level is high enough for a difficulty.</summary>
    public static bool IsDifficultyUnlocked(PlayerContext player, DifficultyLevel difficulty) =>
        player.Info.Level >= player.Rules.Get(AssetPaths.BossTrialLevels).GetMinLevel(difficulty);

    /// <summary>Returns the quests that the player has already completed in a difficulty. Quests are numbered from 1.</summary>
    public static List<int> GetCompletedQuests(IAccount account, DifficultyLevel difficulty) =>
        RecordOf(account).CompletedQuests.GetValueOrDefault((int)difficulty, []);

    /// <summary>
    /// Returns the player's result for the leaderboard: the highest difficulty beaten, and the best time in it. Null
    /// without a victory.
    /// </summary>
    public static (DifficultyLevel Difficulty, long Time)? BestResultOf(IAccount account, long season) =>
        RecordOf(account) is var record && record.SeasonBestTimes.TryGetValue(season, out var time)
            ? ((DifficultyLevel)record.BestTimes.Keys.DefaultIfEmpty((int)DifficultyLevel.Normal).Max(), time) : null;

    public static PlayerEventBossTrial RecordOf(IAccount account) =>
        (PlayerEventBossTrial)account.Get(GameEventType.EVENT_BOSS_TRIAL, LiveEvents.BossTrial.CreateRecord);

    public override BattleEntry ReadEntry(ByteBuf body) => new(PlaceOf((DifficultyLevel)body.GetInt()));

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place) => ResultOf(body.GetJson<BossTrialResultMessage>());

    public override bool IsVictory(BattleResultMessage result) => IsQuestCompleted(QuestCount, result.StarMask);

    /// <summary>Whether a trial is running now.</summary>
    public static bool IsRunning(PlayerContext player) => player.Events.GetActiveRun(GameEventType.EVENT_BOSS_TRIAL, player.Rules.Now) is not null;

    public override bool IsPlausible(PlayerContext player, BattleResultMessage result, long seconds) =>
        !IsVictory(result) || result.Statistics.DurationSeconds >= MinVictorySeconds;

    public override AccountChange Enter(PlayerContext player, BattleEntry entry) => !IsRunning(player) ? LogicCode.EVENT_OVER
        : EventBossTrialData.FindLatest(player, entry.Place.Difficulty) is not { } trial ? LogicCode.INVALID_INPUT_DATA
        : IsDifficultyUnlocked(player, entry.Place.Difficulty) ? new AccountChange([trial.Cost], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;

    /// <param name="variant">Bit mask of the completed quests.</param>
    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant = 0)
    {
        if (EventBossTrialData.FindLatest(player, place.Difficulty) is not { } trial) return [];
        var completed = GetCompletedQuests(player.Account, place.Difficulty);
        return Resource.Combine([
            .. trial.Rewards,
            .. trial.QuestRewards.Where((_, i) => IsQuestCompleted(i + 1, variant) && !completed.Contains(i + 1))
                .SelectMany(quest => quest.FirstClearRewards)
        ]);
    }

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        var (record, time) = (RecordOf(player.Account), (long)result.Statistics.DurationSeconds);
        record.CompletedQuests[(int)place.Difficulty] = [.. GetCompletedQuests(player.Account, place.Difficulty, result)];
        record.BestTimes[(int)place.Difficulty] = Math.Min(time, record.BestTimes.GetValueOrDefault((int)place.Difficulty, long.MaxValue));
        record.SeasonBestTimes[SeasonOf(player)] = record.BestTimes.MaxBy(entry => entry.Key).Value;
    }

    public override Dictionary<int, int> GetKills(PlayerContext player, BattleResultMessage result, bool isWon) =>
        isWon ? EventBossTrialData.WavesOf(player, (DifficultyLevel)result.StageId)!.CountByEnemy() : [];

    /// <summary>Each completed quest counts as a star, once for each difficulty.</summary>
    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) => !isWon ? [] :
    [
        new(QuestType.TRIAL_BOSS_DIFFICULT_CLEAR, TargetId: result.StageId),
        new(QuestType.TRIAL_BOSS_TOTAL_STAR_REACH,
            Enum.GetValues<DifficultyLevel>().Sum(difficulty => GetCompletedQuests(player.Account, difficulty, result).Count())),
    ];

    public override long SeasonOf(PlayerContext player) => player.Events.GetRun(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 0;

    /// <summary>Returns the place for a difficulty. Its id and difficulty are the same number, since the messages contain nothing else.</summary>
    internal static BattlePlace PlaceOf(DifficultyLevel difficulty) => new((int)difficulty, difficulty);

    internal static BattleResultMessage ResultOf(BossTrialResultMessage message)
    {
        var completedMask = message.CompletedQuests.Where(quest => quest is > 0 and <= QuestCount).Aggregate(0, (mask, quest) => mask | 1 << quest - 1);
        return new()
        {
            StageId = message.Difficulty, StarMask = completedMask, RewardVariant = completedMask,
            Statistics = new() { DurationSeconds = (int)message.DurationSeconds },
            HeroIds = message.SecondHeroId == BossTrialResultMessage.NoHero ? [message.FirstHeroId] : [message.FirstHeroId, message.SecondHeroId],
        };
    }

    /// <summary>Returns all quests that the player has completed in a difficulty, including those of a battle that has just ended.</summary>
    private static IEnumerable<int> GetCompletedQuests(IAccount account, DifficultyLevel difficulty, BattleResultMessage result) =>
        Enumerable.Range(1, QuestCount)
        .Where(quest =>
            result.StageId == (int)difficulty && IsQuestCompleted(quest, result.StarMask) || GetCompletedQuests(account, difficulty).Contains(quest));

    private static bool IsQuestCompleted(int quest, int mask) => (mask >> quest - 1 & 1) != 0;
}
