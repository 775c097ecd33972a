namespace Eightfold;

/// <summary>Button that opens a hero's land, with the stars that the player has won on the current map there.</summary>
public sealed class HeroLandButton : SceneComponent
{
    public int HeroId { get; set; }

    /// <summary>Features that must all be unlocked.</summary>
    public FeatureType[] Features { get; set; } = [];

    public PanelType Panel { get; set; }

    /// <summary>Campaign stage that has to be completed first; 0 for none.</summary>
    public int RequiredStage { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SlantedImage Background { get; set; } = null!;
    [FromTemplate] private SlantedImage HeroImage { get; set; } = null!;
    [FromTemplate] private Text LandName { get; set; } = null!;
    [FromTemplate] private Text Stars { get; set; } = null!;

    /// <summary>Whether the land is visible. False if the server has closed it, or if its hero can't be bought yet.</summary>
    public bool IsOpen => Array.TrueForAll(Features, AssetPaths.FeatureRequirements.Get()!.IsActivated)
        && HeroPacks.Find(HeroId, DataAccountPlayer.Rules)?.IsUnlockedFor(DataAccountPlayer.Account) != false;

    public void Show()
    {
        Object.ActiveSelf = IsOpen;
        var hero = HeroProfile.Of(HeroId);
        (Background.Sprite, HeroImage.Sprite) = (hero.IconBackground, hero.Banner);
        LandName.Content = UtilityGame.Format("hero_land".Localize(), hero.GetLocalizedName());
        var land = Array.Find(Land.HeroLands, land => land.HeroId == HeroId)!;
        var (config, playerLand) = (land.Config, land.Player ?? new PlayerLand());
        var (world, difficulty, map, _) = CampaignHelper.ExpandFullStageId(new LandProgress(config, playerLand).NextStageId);
        var stars = CampaignHelper.GetTotalStars(playerLand.QuestMasks, CampaignHelper.GetFullMapId(map, difficulty, world));
        Stars.Content = $"{stars}/{config.GetStages(map, difficulty).Count * UtilityGame.MAX_STARS_PER_STAGE}";
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (RequiredStage == 0 || MapLevelManager.Campaign.IsCompletedStage(RequiredStage)) MainMenuCanvas.Open(Panel);
        else Toasts.Show("require_pass_3_10".Localize());
    });
}
