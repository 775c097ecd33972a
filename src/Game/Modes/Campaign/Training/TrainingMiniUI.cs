namespace Eightfold;

/// <summary>Training status beside the campaign map: the hero and the rewards, which can be claimed here, doubled for an ad.</summary>
public sealed class TrainingMiniUI : SceneComponent
{
    /// <summary>Shown while a hero is training.</summary>
    [FromTemplate] private SceneObject TrainingStatus { get; set; } = null!;

    /// <summary>Shown while no hero is training.</summary>
    [FromTemplate] private SceneObject NoTrainingHint { get; set; } = null!;

    [FromTemplate] private Button OpenButton { get; set; } = null!;
    [FromTemplate] private Image IconHero { get; set; } = null!;
    [FromTemplate] private Text StageInTraining { get; set; } = null!;
    [FromTemplate] private TrainingProgress Progress { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private SceneObject TrainingFullBadge { get; set; } = null!;

    /// <summary>Shown while the training event is running, in which training counts as progress.</summary>
    [FromTemplate] private SceneObject TrainingEventBadge { get; set; } = null!;

    private static PlayerTraining? CurrentTraining => DataAccountPlayer.PlayerCampaign?.PlayerTraining;

    protected override void OnCreated()
    {
        Progress.Ticked = () => TrainingFullBadge.ActiveSelf = Progress.IsFull;
        OpenButton.Clicked.Add(_ =>
        {
            if (FindStageId() is > 0 and var stageId) MainMenuCanvas.Open<ModuleUITraining>(PanelType.TrainingPopup)?.ShowStage(stageId);
            else MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show("training_desc".Localize());
        });
        ClaimButton.Clicked.Add(_ => Claim());
        AccountSignals.TrainingChanged.Listen(this, Show);
    }

    protected override void OnActivated() => Show();

    /// <summary>Stage of the current training, or else the last stage with all stars; 0 if there is none.</summary>
    private static int FindStageId() =>
        DataAccountPlayer.PlayerCampaign is not { } campaign ? 0 : campaign.PlayerTraining is { HeroId: >= 0 } training ? training.StageId
            : campaign.QuestMasks.Keys.Where(stage => campaign.GetStarCount(stage) == UtilityGame.MAX_STARS_PER_STAGE).DefaultIfEmpty().Max();

    private static void Claim() => MainMenuCanvas.Open<ModuleUIWatchAdPopUp>(PanelType.WatchAdPopup)?.Show(
        "double_reward".Localize(), "×2", Training.GetEarnedRewards(CurrentTraining!, DataAccountPlayer.Account.Info, DataAccountPlayer.Rules),
        () => AdsManager.Instance.WatchForReward("watch_ads_training", isSkipped => TrainingHandler.Claim(hasWatchedAd: true, isSkipped)),
        () => TrainingHandler.Claim(hasWatchedAd: false, isAdSkipped: false));

    private void Show()
    {
        TrainingEventBadge.ActiveSelf = DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_TRAINING);
        var isTraining = CurrentTraining is { HeroId: >= 0 };
        TrainingStatus.ActiveSelf = isTraining;
        NoTrainingHint.ActiveSelf = !isTraining;
        if (!isTraining) return;
        IconHero.Sprite = HeroProfile.Of(CurrentTraining!.HeroId).SquareIcon;
        var (_, _, map, stage) = CampaignHelper.ExpandFullStageId(CurrentTraining.StageId);
        StageInTraining.Content = UtilityGame.Format("trains_at".Localize(), $"{map}–{stage}");
    }
}
