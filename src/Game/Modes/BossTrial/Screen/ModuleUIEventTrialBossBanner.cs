namespace Eightfold;

/// <summary>Tells who is tried now, and for how long.</summary>
public sealed class ModuleUIEventTrialBossBanner : AnimatorUGUIPanel
{
    private const float Scale = 120, Ceiling = 800;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Skeleton Boss { get; set; } = null!;
    [FromTemplate] private UIModuleTimeDisplay TimeLeft { get; set; } = null!;

    public void OnClickGoToEventTrialBoss()
    {
        Close();
        MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.EventBossTrialMenuScreen);
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (EventBossTrialData.Of(Buyer.Player, DifficultLevel.Normal) is not { } trial) return;
        Title.Content = trial.NameBoss;
        TowerRoom.Show(Boss, Loaders.EnemyInfoConfig.Get()!.GetEnemyInfo(EventBossTrialData.WavesOf(Buyer.Player, DifficultLevel.Normal)!.EnemyIds.Last())!, Scale, Ceiling);
        TimeLeft.Init((int)(DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.EVENT_BOSS_TRIAL)!.EndTime - GameManager.GetCurrentTime()));
        TimeLeft.OnTimeComplete = Close;
    }
}
