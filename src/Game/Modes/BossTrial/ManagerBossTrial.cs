/*
 * Runs one boss trial battle on top of ManagerModeBase, which gets the waves, time limit, entry
 * price and rewards through the overrides below. OnCreated loads the trial data that the price,
 * time limit, rewards and title read, so these can't be used before it. At the end, ShowResult
 * sends the outcome to the server, and the result screen opens only when the rewards come back.
 */
namespace Eightfold;

/// <summary>Battle of the boss trial: some enemies, then the boss, with a time limit and quests.</summary>
public sealed class ManagerBossTrial : ManagerModeBase
{
    private EventBossTrialData _trial = null!;

    public static DifficultyLevel Difficulty => BattleParameters.Difficulty;

    public StageQuests Quests { get; private set; } = null!;

    public override Money EntryPrice => _trial.Cost;

    protected override StageSpawn? Waves => EventBossTrialData.WavesOf(PlayerContext.Local, Difficulty);

    protected override int TimeLimitSeconds => _trial.TimeLimitSeconds;

    protected override GameEventType? Event => GameEventType.EVENT_BOSS_TRIAL;

    protected override HubRequest ReturnScreen => HubRequest.OpenBossTrial;

    protected override IEnumerable<Resource> GuaranteedRewards => _trial.Rewards;

    private string Title => $"{_trial.BossName}  ·  {UtilityGame.GetDifficultyName(Difficulty)}";

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void Restart()
    {
        // Checks the price locally first, so that no entry is requested when stamina is short.
        if (ResourcesUtil.Instance.CanAfford(EntryPrice)) BossTrialHandler.StartBossTrial(Difficulty, battleId =>
        {
            if (TryBeginLeaving()) MapLevelManager.Instance.StartBossTrial(Difficulty, battleId);
        });
        else Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        // If no map was prepared, a Normal battle with id 0 is set up. This has to come before the
        // lookup below, because Difficulty reads the same parameters.
        if (BattleParameters.Map is null) BattleParameters.PrepareBossTrial(DifficultyLevel.Normal, battleId: 0);
        _trial = EventBossTrialData.FindLatest(PlayerContext.Local, Difficulty)!;
        // The overrides above dereference _trial, so it is set before the base class can ask for
        // them.
        base.OnCreated();
        Quests = new StageQuests(this, SeasonBossTrialQuests.Of(Difficulty), isHiddenRewardFound: false);
    }

    protected override void ShowResult()
    {
        // The reported duration is at least 1 second. A victory is reported as full damage,
        // without a look at the boss's health.
        var (team, report) = (PlayerTeam.Data.Heroes, new BossTrialResultMessage
        {
            Difficulty = (int)Difficulty, DurationSeconds = Math.Max(1, FightSeconds), BossDamageFraction = HasWon ? 1 : GetDamageFraction()
        });
        (report.FirstHeroId, report.FirstHeroPower) = (team[0].HeroId, HeroStatCalculator.GetCombatPower(team[0]));
        if (team.Count > 1) (report.SecondHeroId, report.SecondHeroPower) = (team[1].HeroId, HeroStatCalculator.GetCombatPower(team[1]));
        // Quest numbers in the report start at 1, while IsComplete takes an index from 0. With
        // three quests of which the first and the last are complete, this gives 1 and 3. After a
        // defeat the list isn't filled, even if single quests were fulfilled.
        if (HasWon) report.CompletedQuests = [.. Enumerable.Range(1, Quests.Quests.Count).Where(questNumber => Quests.IsComplete(questNumber - 1))];
        BossTrialHandler.ReportResult(report, reward => OpenResult().Show(this, Title, _trial, report, reward), refused: ReturnToHub);
    }

    /// <summary>Fraction of its health that the boss has lost. After a change of form, only the new form counts.</summary>
    private float GetDamageFraction() => Statistics.Boss is { } boss ? 1 - boss.Stats.Health.Fraction : 0;

    private ModuleUIEventTrialBossBattleResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIEventTrialBossBattleResult>(PanelType.EventBossTrialBattleResult)!;
    }
}
