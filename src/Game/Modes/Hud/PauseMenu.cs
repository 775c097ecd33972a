namespace Eightfold;

/// <summary>Pause menu of a battle: progress of the star quests, controls, and buttons to continue, restart or leave.</summary>
public sealed class PauseMenu : AnimatedPanel
{
    /// <summary>Camera zoom during the pause, and the durations of zooming in and out.</summary>
    private const float PauseZoom = 1.3f, ZoomInSeconds = 0.2f, ZoomOutSeconds = 0.1f;

    /// <summary>Modes in which a battle can't be restarted from this menu.</summary>
    private static readonly HashSet<TypeMode> ModesWithoutRetry =
        [TypeMode.TutorialMode, TypeMode.SurvivalMode, TypeMode.Survival2Mode, TypeMode.GuildMode, TypeMode.EventExpedition, TypeMode.TryCostumeMode];

    [FromTemplate] private SceneObject HomeButton { get; set; } = null!;

    [FromTemplate] private SceneObject RetryButton { get; set; } = null!;

    /// <summary>Price of a restart.</summary>
    [FromTemplate] private Text RetryCost { get; set; } = null!;

    [FromTemplate] private Text StageName { get; set; } = null!;

    /// <summary>Star quests of the stage.</summary>
    [FromTemplate] private StageQuestProgress[] QuestRows { get; set; } = [];

    /// <summary>Opens the editor for the positions of the touch controls.</summary>
    [FromTemplate] private SceneObject LayoutButton { get; set; } = null!;

    /// <summary>
    /// Leaves the battle, after confirmation if the player would lose something. After a campaign stage, the home
    /// screen offers the starter pack again.
    /// </summary>
    public void OnClickHome()
    {
        if (ManagerModeBase.Instance is not { } battle) return;
        if (ModeManager.Instance.CurrentMode == TypeMode.PVEMode) DataAccountPlayer.PlayerStarterPack?.IsSeen = false;
        if (battle.LeaveWarning is { } question) PopupManager.Instance.OpenNotification(question, battle.ReturnToHub, isYesNo: true);
        else battle.ReturnToHub();
    }

    public void OnClickRetry() => ManagerModeBase.Instance?.Restart();

    public void OnClickLayout() => MainMenuCanvas.Open(PanelType.TouchControlLayout);

    /// <summary>Leaving is disabled during the first battles of the tutorial, and changing the controls in the very first one.</summary>
    protected override void OnShow()
    {
        GameApp.PauseGame(Object);
        ManagerModeBase.Instance?.ShowHud(false, this);
        ZoomTo(PauseZoom, ZoomInSeconds);
        var mode = ModeManager.Instance.CurrentMode;
        LayoutButton.ActiveSelf = mode != TypeMode.TutorialMode;
        HomeButton.ActiveSelf = TutorialManager.CanLeaveScreens || GameManager.Instance.IsTestModeOn;
        ShowRetryButton();
        var entryPrice = ManagerModeBase.Instance.OrNull()?.EntryPrice ?? Money.FREE;
        RetryCost.Object.ActiveSelf = entryPrice.Value > 0;
        RetryCost.Content = $"−{entryPrice.Value}";
        ShowQuests(ManagerModeBase.Instance switch { StageBattle stage => stage.Quests, ManagerBossTrial trial => trial.Quests, _ => null });
    }

    protected override void OnHide()
    {
        ManagerModeBase.Instance?.ShowHud(true, this);
        ZoomTo(1, ZoomOutSeconds);
    }

    /// <summary>The season or event can end during the pause.</summary>
    protected override void OnEveryFrame() => ShowRetryButton();

    /// <summary>
    /// Hides the button after the end of the season or event: a restart would be refused, and the current battle would
    /// be lost as well.
    /// </summary>
    private void ShowRetryButton() =>
        RetryButton.ActiveSelf = !ModesWithoutRetry.Contains(ModeManager.Instance.CurrentMode) && ManagerModeBase.Instance?.HasEventEnded != true;

    private static void ZoomTo(float zoom, float seconds) =>
        World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull()?.CloseUpTo(zoom, seconds);

    private void ShowQuests(StageQuests? quests)
    {
        StageName.Content = ManagerModeBase.Instance is StageBattle ? DescribeStage(StageBattle.FullStageId) : "stage_task".Localize();
        for (var i = 0; i < QuestRows.Length; i++)
        {
            QuestRows[i].Object.ActiveSelf = i < (quests?.Quests.Count ?? 1);
            if (quests is null) QuestRows[i].ShowInstruction(ModeManager.Instance.CurrentMode == TypeMode.SurvivalMode ? "survival_task" : "kill_all_enemy");
            else if (QuestRows[i].Object.ActiveSelf) QuestRows[i].Show(quests, i);
        }
    }

    private static string DescribeStage(int fullStageId)
    {
        var (_, _, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        return $"{"stage".Localize()} {map}–{stage}  {StageBattle.Land.GetMapName(map)}";
    }
}
