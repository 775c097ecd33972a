namespace Eightfold;

/// <summary>Survival: one run after the other, and each is paid for as far as it came. Nobody wins there.</summary>
public sealed class SurvivalBattles() : BattleMode(TypeMode.SurvivalMode)
{
    /// <summary>The only ground there is.</summary>
    public const int Map = 1;

    /// <summary>Nobody is through with a wave sooner: its enemies have to come first.</summary>
    private const float LeastSecondsOfWave = 1.5f;

    /// <summary>Some call others, who count too.</summary>
    private const int MostTimesScore = 2;

    /// <summary>Until the message is there.</summary>
    private const int Leeway = 20;

    public static readonly Money Ticket = new(MoneyType.SurvivalTicket, 1);

    /// <summary>Who has come far needn't begin with what he does in his sleep.</summary>
    public static PlaySurvivalResultInfo StartOf(Buyer player)
    {
        var step = player.Rules.Get(Loaders.SurvivalConfig).LoopCheckPoint;
        var passed = player.Account.Get<PlayerSurvival>().HighestWave / 2 / step * step;
        return new PlaySurvivalResultInfo { MapId = Map, StartWave = passed + 1, StartScore = ScoreOf(player.Rules, passed) };
    }

    public override BattleWish ReadWish(ByteBuf body) => new(new(Map));

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place) => new SurvivalResult(body.GetJson<SurvivalInfoMessage>());

    public override bool IsPossible(Buyer player, CompleteCampaignMessage result, long seconds)
    {
        var (run, start) = (((SurvivalResult)result).Run, StartOf(player));
        return run.TotalTimePlay <= seconds + Leeway
            && run.CurrentWave >= start.StartWave && (run.CurrentWave - start.StartWave) * LeastSecondsOfWave <= run.TotalTimePlay
            && run.CurrentPoint >= 0 && run.CurrentPoint <= start.StartScore + MostTimesScore * (ScoreOf(player.Rules, run.CurrentWave) - start.StartScore);
    }

    public override Deal Enter(Buyer player, BattleWish wish) => SeasonOf(player) > 0 ? new Deal([Ticket], () => { }) : LogicCode.FEATURE_NOT_IMPLEMENTED;

    /// <param name="variant">The score: it is what the next talents are learned by, and the highest mark that it reaches is paid.</param>
    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant)
    {
        var marks = player.Rules.Get(Loaders.PointRewardsSurvivalData);
        return [
            .. marks.IndexOf(variant) is >= 0 and var reached ? marks.Steps[reached].Rewards : [],
            new Resource(TypeResources.Money, (int)MoneyType.SurvivalExp, variant)
        ];
    }

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var (own, run) = (player.Account.Get<PlayerSurvival>(), ((SurvivalResult)result).Run);
        own.SetHighest(run.CurrentPoint, run.CurrentWave);
        own.SavedLastMatch = null;
    }

    public override void Keep(Buyer player, CompleteCampaignMessage result) =>
        player.Account.Get<PlayerSurvival>().SavedLastMatch = ((SurvivalResult)result).Run;

    public override bool IsKept(Buyer player) => player.Account.Get<PlayerSurvival>().SavedLastMatch is not null;

    public override void Fail(Buyer player) => player.Account.Get<PlayerSurvival>().SavedLastMatch = null;

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) =>
        [new(QuestType.PLAY_SURVIVAL), new(QuestType.SURVIVAL_WAVE_REACH, ((SurvivalResult)result).Run.CurrentWave)];

    public override void TellStart(ByteBuf answer, Buyer player, long battle) => answer.PutString(Json.Write(StartOf(player)), isShortString: false);

    public override long SeasonOf(Buyer player) => player.Account.Get<PlayerSurvival>().CurrentSeason;

    private static int ScoreOf(RuleBook rules, int wave) =>
        (int)new ManageTurnSpawnEnemySurvival(rules.Get(Loaders.SurvivalSpawn, Map), rules.Get(Loaders.SpawnEnemiesConfigSurvivalData, Map))
            .GetScore(rules.Get(Loaders.EnemiesFactorSurvivalData, Map), wave);
}

/// <summary>How a run ended, or how far it is.</summary>
public sealed class SurvivalResult : CompleteCampaignMessage
{
    public SurvivalResult(SurvivalInfoMessage run)
    {
        Run = run;
        (StageId, DataId, ListHero, EnemyKilled, HighestCombo) =
            (SurvivalBattles.Map, run.CurrentPoint, [.. run.HeroesDamage.Keys], run.EnemyKilled, run.HighestCombo);
        InGameStatisticsMessage = run.InGameStatisticsMessage ?? new InGameStatisticsMessage();
    }

    public SurvivalInfoMessage Run { get; }
}
