/*
 * Shows the boss trial at the selected difficulty and starts its battle. _difficulty drives the
 * tab: SelectDifficulty changes it, and Show redraws everything except the lineup from it.
 * Activation requests quests and progress and draws what is known so far; the listeners from
 * OnCreated draw again when answers arrive. OnClickFight checks the season and the stamina before
 * it asks the server for an entry.
 */
namespace Eightfold;

/// <summary>Main tab of the boss trial: difficulties, quests, rewards, team and the fight button.</summary>
public sealed class ModuleTabEventBossTrial : SceneComponent
{
    private DifficultyLevel _difficulty = DifficultyLevel.Normal;

    /// <summary>Whether a request to start the battle is pending.</summary>
    private bool _isRequestPending;

    [FromTemplate] private BossTrialDifficultyTab[] DifficultyTabs { get; set; } = [];
    [FromTemplate] private TeamLineup Lineup { get; set; } = null!;
    [FromTemplate] private Text Headline { get; set; } = null!;

    /// <summary>Number of completed quests.</summary>
    [FromTemplate] private Text CompletedCount { get; set; } = null!;

    [FromTemplate] private EventBossTrialQuestInfo[] Quests { get; set; } = [];
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Recommended combat power, and that of the team.</summary>
    [FromTemplate] private Text Power { get; set; } = null!;

    [FromTemplate] private Text StaminaCost { get; set; } = null!;

    /// <summary>
    /// Empty while the account's heroes aren't loaded, so the lineup and the power text need no
    /// null check.
    /// </summary>
    private static List<PlayerHero> Team => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.EventBossTrialMode) ?? [];

    /// <summary>
    /// Looked up at each access, so it follows _difficulty without being reset.
    /// </summary>
    private EventBossTrialData? Trial => EventBossTrialData.FindLatest(PlayerContext.Local, _difficulty);

    /// <summary>Opens the selection of the team.</summary>
    public void OnSwitchBTClick() => ModuleUISwitchHero.Open(TypeMode.EventBossTrialMode, (Action)ShowHeroes + Show);

    public void OnClickFight()
    {
        // Further clicks are ignored while a request is pending, so that one battle isn't
        // requested twice.
        if (_isRequestPending || Trial is not { } trial) return;
        // Having trial data isn't enough to fight: the event must be running too.
        if (!BossTrialBattles.IsRunning(PlayerContext.Local))
        {
            Toasts.Show("not_have_any_event_active".Localize());
            return;
        }
        if (!ResourcesUtil.Instance.CanAfford(trial.Cost))
        {
            Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
            return;
        }
        _isRequestPending = true;
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        // The answer comes later, when another difficulty may be selected. The copy makes the
        // battle start at the one that was requested.
        var difficulty = _difficulty;
        // Only a refusal clears the pending flag here. After an accepted entry it stays set while
        // the battle starts, and OnActivated clears it on the next visit.
        BossTrialHandler.StartBossTrial(difficulty, battleId => MapLevelManager.Instance.StartBossTrial(difficulty, battleId),
            refused: () => _isRequestPending = false);
    }

    protected override void OnCreated()
    {
        foreach (var tab in DifficultyTabs) tab.Toggle.Changed.Add(isOn => SelectDifficulty(tab, isOn));
        EventBossTrialHandler.QuestsReceived.Listen(this, Show);
        LiveEventSignals.ProgressReceived.Listen(this, _ => Show());
    }

    protected override void OnActivated()
    {
        _isRequestPending = false;
        // Quests belong to a season, so they are requested only if the event's run is known.
        // Progress is requested in either case.
        if (DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_BOSS_TRIAL) is { } season) EventBossTrialHandler.RequestQuests(season.Season);
        LiveEventRequests.RequestProgress(GameEventType.EVENT_BOSS_TRIAL);
        // Drawn separately, because Show doesn't touch the lineup and returns early without trial
        // data.
        ShowHeroes();
        Show();
    }

    /// <summary>After a battle, its difficulty is still selected.</summary>
    protected override void OnFirstFrame()
    {
        // Setting On, unlike SetSilently, notifies SelectDifficulty, which takes over the
        // difficulty and redraws the tab. The listener from OnCreated must therefore be in place
        // already.
        if (SceneManager.Instance.LastScene == SceneName.gameplayBossTrialMode)
            Array.Find(DifficultyTabs, tab => tab.Difficulty == BattleParameters.Instance.Difficulty)!.Toggle.On = true;
    }

    private void SelectDifficulty(BossTrialDifficultyTab tab, bool isOn)
    {
        // Reacts neither to a tab being turned off nor to the one already selected, so a switch
        // between two tabs is handled once.
        if (!isOn || tab.Difficulty == _difficulty) return;
        if (BossTrialBattles.IsDifficultyUnlocked(PlayerContext.Local, tab.Difficulty)) _difficulty = tab.Difficulty;
        else
        {
            Toasts.Show($"{"need_to_reach_level".Localize()} {AssetPaths.BossTrialLevels.Get()!.GetMinLevel(tab.Difficulty)}");
            // The tapped tab is locked and _difficulty is unchanged, so the toggle goes back to
            // the tab that is still selected.
            Array.Find(DifficultyTabs, other => other.Difficulty == _difficulty)!.Toggle.SetSilently(true);
        }
        Show();
    }

    private void Show()
    {
        // Without trial data for this difficulty, the texts and rows keep their former content.
        if (Trial is not { } trial) return;
        foreach (var tab in DifficultyTabs) tab.Show();
        var completedQuestNumbers = BossTrialBattles.GetCompletedQuests(PlayerContext.Local.Account, _difficulty);
        var quests = SeasonBossTrialQuests.Of(_difficulty);
        Headline.Content = UtilityGame.GetDifficultyName(_difficulty);
        CompletedCount.Content = $"{completedQuestNumbers.Count}/{BossTrialBattles.QuestCount}";
        for (var i = 0; i < Quests.Length; i++)
        {
            // Rows beyond the number of quests are hidden: with four quests, a fifth row would
            // disappear.
            Quests[i].Object.ActiveSelf = i < quests.Count;
            // Completed quests are numbered from 1, so row 0 looks for number 1. Rewards are
            // matched by position, so QuestRewards needs an entry for each quest shown and must
            // keep the order of the quests.
            if (i < quests.Count) Quests[i].Show(quests[i], trial.QuestRewards[i], completedQuestNumbers.Contains(i + 1));
        }
        Rewards.ShowRewards(Resource.Combine([.. trial.Rewards]), "×{0}");
        // The recommended power depends on the mode and the difficulty, the team's power on the
        // current formation. That is why a change of team has to call Show as well as ShowHeroes.
        Power.Content = StagePower.Describe(AssetPaths.PowerTable.Get()!.GetPower(TypeMode.EventBossTrialMode, (int)_difficulty),
            StagePower.GetTeamPower(Team));
        StaminaCost.Content = $"{trial.Cost.Value}";
    }

    private void ShowHeroes() => Lineup.Show(Team);
}
