namespace Eightfold;

/// <summary>Battle of the boss trial: some enemies, then the boss, with a time limit and tasks.</summary>
public sealed class ManagerBossTrial : ManagerModeBase
{
    private EventBossTrialData _trial = null!;

    public static DifficultLevel Difficulty => HandOver.TypeLevelMap;

    public StageQuests Tasks { get; private set; } = null!;

    public override Money Entry => _trial.Cost;

    protected override StageSpawn? Waves => EventBossTrialData.WavesOf(PlayerContext.Local, Difficulty);

    protected override int TimeToFinish => _trial.Duration;

    protected override GameEventType? Event => GameEventType.EVENT_BOSS_TRIAL;

    protected override TypeEventScene WayBack => TypeEventScene.EventBossTrialLose;

    protected override IEnumerable<Resource> Spoils => _trial.Rewards;

    private string Place => $"{_trial.NameBoss}  ·  {UtilityGame.GetLocalizeTypeLevelMap(Difficulty)}";

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(Entry)) BossTrialHandler.StartBossTrial(Difficulty, battleId =>
        {
            if (TryLeave()) MapLevelManager.Instance.StartMapTrialBoss(Difficulty, battleId);
        });
        else AndroidUtils.ShowToast(ThingTexts.NotEnough(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        if (HandOver.Map is null) HandOver.SaveDataTrialBoss(DifficultLevel.Normal, battleId: 0);
        _trial = EventBossTrialData.Of(PlayerContext.Local, Difficulty)!;
        base.OnCreated();
        Tasks = new StageQuests(this, BossTrialTasks.Of(Difficulty), isBoxFound: false);
    }

    protected override void Conclude()
    {
        var (team, end) = (UserInGame.DataPlay.ListPlayerHero, new CompleteTrialBoss
        {
            Difficult = (int)Difficulty, BattleTime = Math.Max(1, TotalTimePlay), CompletePercent = IsWinGame ? 1 : Harm()
        });
        (end.FirstHeroId, end.PowerHero1) = (team[0].HeroId, UnitStatsDisplay.GetCombatPower(team[0]));
        if (team.Count > 1) (end.SecondHeroId, end.PowerHero2) = (team[1].HeroId, UnitStatsDisplay.GetCombatPower(team[1]));
        if (IsWinGame) end.StarComplete = [.. Enumerable.Range(1, Tasks.Quests.Count).Where(task => Tasks.IsComplete(task - 1))];
        BossTrialHandler.CompleteTrialBoss(end, reward => Open().Show(this, Place, _trial, end, reward), refused: BackMenu);
    }

    /// <summary>Fraction of the boss's health that the player has removed.</summary>
    private float Harm() => Statistics.Boss is { } boss ? 1 - boss.Stat.Health.Percent : 0;

    private ModuleUIEventTrialBossBattleResult Open()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUIEventTrialBossBattleResult>(MainMenuPanelType.EventTrialBossBattleResult)!;
    }
}
