namespace Eightfold;

/// <summary>Node of a stage on a land's map.</summary>
public sealed class StageNode : SceneComponent
{
    private LandStage _stage;
    private bool _isUnlocked;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Plate { get; set; } = null!;

    /// <summary>Replaces the plate at a boss stage.</summary>
    [FromTemplate] private SceneObject BossPlate { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    /// <summary>Glow around the next stage to play.</summary>
    [FromTemplate] private SceneObject NextStageGlow { get; set; } = null!;

    /// <summary>Marks the next stage with the first hero of the player's team.</summary>
    [FromTemplate] private SceneObject NextStageMarker { get; set; } = null!;

    [FromTemplate] private SceneObject TrainingMarker { get; set; } = null!;
    [FromTemplate] private Image[] Stars { get; set; } = [];

    public int FullStageId => _stage.Id;

    /// <param name="progress">The player's progress in the land.</param>
    public void Show(LandStage landStage, LandProgress progress, bool isBoss)
    {
        _stage = landStage;
        var (land, fullStageId) = landStage;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        var (isWon, isNext) = (progress.IsCompletedStage(fullStageId), progress.NextStageId == fullStageId);
        _isUnlocked = progress.IsUnlocked(map, stage, difficulty);
        BossPlate.ActiveSelf = isBoss;
        Plate.Object.ActiveSelf = !isBoss;
        Plate.Sprite = World.Assets.Sprite(isNext ? "map/node_next" : isWon ? "map/node_won" : "map/node_locked");
        Label.Content = $"{stage}";
        Label.Color = isNext ? TextColors.OnGold : TextColors.Primary;
        Label.Object.ActiveSelf = _isUnlocked && !isBoss;
        Lock.ActiveSelf = !_isUnlocked && !isBoss;
        NextStageGlow.ActiveSelf = NextStageMarker.ActiveSelf = Button.IsDefault = isNext;
        if (isNext)
        {
            ShowHero(NextStageMarker, "hero", DataAccountPlayer.PlayerHeroes?.GetFormation(land.TeamMode).FirstOrDefault()?.HeroId ?? 0);
            // Drawn last, because the neighbouring boss node would cover the hero's marker.
            Transform.SetAsLastSibling();
        }
        var training = DataAccountPlayer.PlayerCampaign?.PlayerTraining;
        TrainingMarker.ActiveSelf = land == Land.Campaign && training?.StageId == fullStageId && training.HeroId >= 0;
        if (TrainingMarker.ActiveSelf) ShowHero(TrainingMarker, "iconHeroTrain", training!.HeroId);
        var earnedStars = land.StarProgress?.QuestMasks.GetStarCount(fullStageId) ?? 0;
        for (var i = 0; i < Stars.Length; i++)
        {
            Stars[i].Object.ActiveSelf = _isUnlocked;
            Stars[i].Sprite = IconHelper.GetStageStar(i < earnedStars);
        }
    }

    /// <summary>Opens the stage's info popup, or a message if the stage can't be played yet.</summary>
    public void Open()
    {
        if (FullStageId > _stage.Land.Config.LastReleasedStageId || !MapLevelManager.HasAllData(_stage))
            Toasts.Show(TextKeys.FEATURE_IS_COMING_SOON.Localize());
        else if (_isUnlocked || GameManager.Instance.IsTestModeOn) MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)?.Show(_stage);
        else Toasts.Show("you_have_not_completed_this_stage".Localize());
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Open());

    private static void ShowHero(SceneObject marker, string imageName, int heroId) =>
        marker.Child(imageName)!.Get<Image>()!.Sprite = HeroProfile.Of(heroId).Icon;
}
