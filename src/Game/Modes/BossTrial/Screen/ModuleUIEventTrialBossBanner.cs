namespace Eightfold;

/// <summary>Popup that announces the current boss trial and its remaining time.</summary>
public sealed class ModuleUIEventTrialBossBanner : AnimatedPanel
{
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private EnemyLineup Boss { get; set; } = null!;
    [FromTemplate] private CountdownText TimeLeft { get; set; } = null!;

    public void OnClickGoToEventTrialBoss()
    {
        Close();
        MainMenuCanvas.Open(PanelType.EventBossTrialMenuScreen);
    }

    /// <summary>Closes the popup. On the home screen, the offer for the hero Dera Zududed follows if the player can buy her.</summary>
    public void Dismiss()
    {
        Close();
        if (MainMenuCanvas.Instance?.Panels.CurrentPanel != PanelType.MainScreen
            || DataAccountPlayer.Account.Heroes.IsUnlocked(PlayerHeroes.DeraZududedId))
            return;
        if (HeroPacks.Find(PlayerHeroes.DeraZududedId, DataAccountPlayer.Rules)?.IsUnlockedFor(DataAccountPlayer.Account) == true
            && DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.HERO_EIGHT))
            MainMenuCanvas.Open(PanelType.DeraZududedLandBannerPopup);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (EventBossTrialData.FindLatest(PlayerContext.Local, DifficultyLevel.Normal) is not { } trial) return;
        Title.Content = trial.BossName;
        Boss.Show([EventBossTrialData.WavesOf(PlayerContext.Local, DifficultyLevel.Normal)!.EnemyIds.Last()]);
        TimeLeft.OnEnded = CloseThis;
        TimeLeft.Init((int)(DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_BOSS_TRIAL)!.EndTime - GameManager.GetCurrentTime()));
    }
}
