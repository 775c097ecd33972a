namespace Eightfold;

/// <summary>The boss trial: the same boss in three forms, with tasks and a clock. Who has met a task is paid for it once, for a victory each time.</summary>
public sealed class BossTrialBattles() : BattleMode(TypeMode.EventBossTrialMode)
{
    /// <summary>The last of the tasks is the victory itself.</summary>
    public const int Tasks = 4;

    /// <summary>Nobody falls in no time.</summary>
    private const int LeastSeconds = 1;

    public static bool IsOpen(Buyer player, DifficultLevel difficulty) =>
        player.Info.Level >= player.Rules.Get(Loaders.EventBossTrialLevelConfigData).GetConfigLevel(difficulty);

    /// <summary>The tasks that he was paid for, from 1 on.</summary>
    public static List<int> DoneBy(IAccount account, DifficultLevel difficulty) => RecordOf(account).QuestCompleteMap.GetValueOrDefault((int)difficulty, []);

    /// <summary>What counts in a season: the hardest form that was beaten, and the best time against it. Null for who hasn't won.</summary>
    public static (DifficultLevel Difficulty, long Time)? BestOf(IAccount account, long season) =>
        RecordOf(account) is var record && record.SeasonHighestScoreMap.TryGetValue(season, out var time)
            ? ((DifficultLevel)record.ClearTimeMap.Keys.DefaultIfEmpty((int)DifficultLevel.Normal).Max(), time) : null;

    public static PlayerEventBossTrial RecordOf(IAccount account) =>
        (PlayerEventBossTrial)account.Get(GameEventType.EVENT_BOSS_TRIAL, LiveEvents.BossTrial.Begin);

    public override BattleWish ReadWish(ByteBuf body) => new(PlaceOf((DifficultLevel)body.GetInt()));

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place) => ResultOf(body.GetJson<CompleteTrialBoss>());

    public override bool IsVictory(CompleteCampaignMessage result) => IsMet(Tasks, result.StarBitMask);

    /// <summary>Whether a trial is held now.</summary>
    public static bool IsHeld(Buyer player) => player.Events.Running(GameEventType.EVENT_BOSS_TRIAL, player.Rules.Now) is not null;

    public override bool IsPossible(Buyer player, CompleteCampaignMessage result, long seconds) =>
        !IsVictory(result) || result.InGameStatisticsMessage.MatchDuration >= LeastSeconds;

    public override Deal Enter(Buyer player, BattleWish wish) => !IsHeld(player) ? LogicCode.EVENT_OVER
        : EventBossTrialData.Of(player, wish.Place.Difficulty) is not { } trial ? LogicCode.INVALID_INPUT_DATA
        : IsOpen(player, wish.Place.Difficulty) ? new Deal([trial.Cost], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;

    /// <param name="variant">The tasks that were met.</param>
    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant = 0)
    {
        if (EventBossTrialData.Of(player, place.Difficulty) is not { } trial) return [];
        var done = DoneBy(player.Account, place.Difficulty);
        return Resource.Combine([
            .. trial.Rewards,
            .. trial.EventBossTrialRewards.Where((_, i) => IsMet(i + 1, variant) && !done.Contains(i + 1)).SelectMany(task => task.RewardFirstClear)
        ]);
    }

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var (record, time) = (RecordOf(player.Account), (long)result.InGameStatisticsMessage.MatchDuration);
        record.QuestCompleteMap[(int)place.Difficulty] = [.. DoneBy(player.Account, place.Difficulty, result)];
        record.ClearTimeMap[(int)place.Difficulty] = Math.Min(time, record.ClearTimeMap.GetValueOrDefault((int)place.Difficulty, long.MaxValue));
        record.SeasonHighestScoreMap[SeasonOf(player)] = record.ClearTimeMap.MaxBy(best => best.Key).Value;
    }

    /// <summary>A task that is met is a star, once for each difficulty.</summary>
    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => !isWon ? [] :
    [
        new(QuestType.TRIAL_BOSS_DIFFICULT_CLEAR, Target: result.StageId),
        new(QuestType.TRIAL_BOSS_TOTAL_STAR_REACH, Enum.GetValues<DifficultLevel>().Sum(difficulty => DoneBy(player.Account, difficulty, result).Count())),
    ];

    public override long SeasonOf(Buyer player) => player.Events.GetEventTime(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 0;

    /// <summary>Where it is fought isn't told: only how hard.</summary>
    internal static BattlePlace PlaceOf(DifficultLevel difficulty) => new((int)difficulty, difficulty);

    internal static CompleteCampaignMessage ResultOf(CompleteTrialBoss end)
    {
        var met = end.StarComplete.Where(task => task is > 0 and <= Tasks).Aggregate(0, (mask, task) => mask | 1 << task - 1);
        return new()
        {
            StageId = end.Difficult, StarBitMask = met, DataId = met, InGameStatisticsMessage = new() { MatchDuration = (int)end.BattleTime },
            ListHero = end.SecondHeroId == CompleteTrialBoss.Nobody ? [end.FirstHeroId] : [end.FirstHeroId, end.SecondHeroId],
        };
    }

    /// <summary>The same with what was met in a battle that has just ended.</summary>
    private static IEnumerable<int> DoneBy(IAccount account, DifficultLevel difficulty, CompleteCampaignMessage result) => Enumerable.Range(1, Tasks)
        .Where(task => result.StageId == (int)difficulty && IsMet(task, result.StarBitMask) || DoneBy(account, difficulty).Contains(task));

    private static bool IsMet(int task, int mask) => (mask >> task - 1 & 1) != 0;
}
