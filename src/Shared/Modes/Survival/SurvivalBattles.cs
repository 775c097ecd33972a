namespace Eightfold;

/// <summary>Survival: endless runs that are rewarded by score. There are no victories.</summary>
public sealed class SurvivalBattles() : BattleMode(TypeMode.SurvivalMode)
{
    /// <summary>Id of the only map.</summary>
    public const int MapId = 1;

    /// <summary>Minimum duration of a wave, as a plausibility check: its enemies have to spawn first.</summary>
    private const float MinWaveSeconds = 1.5f;

    /// <summary>
    /// Maximum ratio of the reported score to the score of all enemies in the table, as a plausibility check. Some
    /// enemies summon others, which also count.
    /// </summary>
    private const int MaxScoreFactor = 2;

    /// <summary>
    /// Maximum number of seconds by which a reported duration may exceed the time measured by the server. Messages need
    /// time to arrive.
    /// </summary>
    private const int NetworkDelaySeconds = 20;

    public static readonly Money Ticket = new(MoneyType.SurvivalTicket, 1);

    /// <summary>Returns the wave and score that a run begins with. Advanced players skip the first waves.</summary>
    public static SurvivalStartInfo StartOf(PlayerContext player)
    {
        var interval = player.Rules.Get(AssetPaths.SurvivalConfig).CheckpointInterval;
        var skippedWaves = interval > 0 ? player.Account.Get<PlayerSurvival>().HighScoreWave / 2 / interval * interval : 0;
        return new SurvivalStartInfo { MapId = MapId, StartWave = skippedWaves + 1, StartScore = ScoreOf(player.Rules, skippedWaves) };
    }

    public override BattleEntry ReadEntry(ByteBuf body) => new(new(MapId));

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place) => new SurvivalResult(body.GetJson<SurvivalRunMessage>());

    public override bool IsPlausible(PlayerContext player, BattleResultMessage result, long seconds)
    {
        var (run, start) = (((SurvivalResult)result).Run, StartOf(player));
        return run.DurationSeconds <= seconds + NetworkDelaySeconds
            && run.CurrentWave >= start.StartWave && (run.CurrentWave - start.StartWave) * MinWaveSeconds <= run.DurationSeconds
            && run.Score >= 0 && run.Score <= start.StartScore + MaxScoreFactor * (ScoreOf(player.Rules, run.CurrentWave) - start.StartScore);
    }

    public override AccountChange Enter(PlayerContext player, BattleEntry entry) =>
        SeasonOf(player) > 0 ? new AccountChange([Ticket], () => { }) : LogicCode.FEATURE_NOT_IMPLEMENTED;

    /// <param name="variant">The score. It determines the milestone reward, and is also paid as experience for talents.</param>
    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant)
    {
        var milestones = player.Rules.Get(AssetPaths.SurvivalScoreRewards);
        return [
            .. milestones.GetReachedIndex(variant) is >= 0 and var reached ? milestones.Steps[reached].Rewards : [],
            new Resource(ResourceType.Money, (int)MoneyType.SurvivalExp, variant)
        ];
    }

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        var (record, run) = (player.Account.Get<PlayerSurvival>(), ((SurvivalResult)result).Run);
        record.UpdateHighScores(run.Score, run.CurrentWave);
        record.UnfinishedRun = null;
    }

    public override void SaveProgress(PlayerContext player, BattleResultMessage result) =>
        player.Account.Get<PlayerSurvival>().UnfinishedRun = ((SurvivalResult)result).Run;

    public override bool HasSavedProgress(PlayerContext player) => player.Account.Get<PlayerSurvival>().UnfinishedRun is not null;

    public override void RecordDefeat(PlayerContext player) => player.Account.Get<PlayerSurvival>().UnfinishedRun = null;

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) =>
        [new(QuestType.PLAY_SURVIVAL), new(QuestType.SURVIVAL_WAVE_REACH, ((SurvivalResult)result).Run.CurrentWave)];

    public override void WriteStartResponse(ByteBuf response, PlayerContext player, long battleId) =>
        response.PutString(Json.Write(StartOf(player)), isShortString: false);

    public override long SeasonOf(PlayerContext player) => player.Account.Get<PlayerSurvival>().CurrentSeason;

    private static int ScoreOf(RuleBook rules, int wave) =>
        (int)new SurvivalWaveSequence(rules.Get(AssetPaths.SurvivalSpawn, MapId), rules.Get(AssetPaths.SurvivalWaveRules, MapId))
            .GetScore(rules.Get(AssetPaths.SurvivalScoreFactors, MapId), wave);
}

/// <summary>Final or intermediate result of a run.</summary>
public sealed class SurvivalResult : BattleResultMessage
{
    public SurvivalResult(SurvivalRunMessage run)
    {
        Run = run;
        (StageId, RewardVariant, HeroIds, KillsByEnemy, HighestCombo) =
            (SurvivalBattles.MapId, run.Score, [.. run.DamageByHero.Keys], run.KillsByEnemy, run.HighestCombo);
        Statistics = run.Statistics ?? new InGameStatisticsMessage();
    }

    public SurvivalRunMessage Run { get; }
}
