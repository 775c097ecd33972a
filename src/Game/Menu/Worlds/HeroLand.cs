namespace Eightfold;

/// <summary>The way into a hero's land, with the stars that were won on the map where the player stands there.</summary>
public sealed class HeroLand : SceneComponent
{
    private const float ToastSeconds = 2;

    public int HeroId { get; set; }

    /// <summary>All of them have to be open.</summary>
    public FeatureType[] Features { get; set; } = [];

    public MainMenuPanelType Panel { get; set; }

    /// <summary>Who hasn't passed this stage is told to; 0 for none.</summary>
    public int RequiredStage { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SlantedPicture Ground { get; set; } = null!;
    [FromTemplate] private SlantedPicture Figure { get; set; } = null!;
    [FromTemplate] private Text LandName { get; set; } = null!;
    [FromTemplate] private Text Stars { get; set; } = null!;

    /// <summary>The lands of heroes who aren't offered yet are hidden with those that the server has closed.</summary>
    public bool IsOpen => Array.TrueForAll(Features, Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay)
        && HeroPacks.Of(HeroId, DataAccountPlayer.Rules)?.IsOpen(DataAccountPlayer.Own) != false;

    public void Show()
    {
        Object.ActiveSelf = IsOpen;
        var hero = HeroBannerInfo.Of(HeroId);
        (Ground.Sprite, Figure.Sprite) = (hero.BgAvatar, hero.Banner);
        LandName.Content = UtilityGame.Format("hero_land".Localize(), hero.GetHeroNameLocalized());
        var land = Array.Find(Land.HeroLands, land => land.HeroId == HeroId)!;
        var (config, player) = (land.Config, land.Player ?? new PlayerLand());
        var (world, difficulty, map, _) = CampaignHelper.ExpandFullStageId(new LandProgress(config, player).NextStage);
        var stars = CampaignHelper.GetTotalStar(player.CampaignProcess, CampaignHelper.GetFullMapId(map, difficulty, world));
        Stars.Content = $"{stars}/{config.GetStages(map, difficulty).Count * UtilityGame.MAX_STAR_OF_STAGE}";
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (RequiredStage == 0 || MapLevelManager.Campaign.IsCompletedStage(RequiredStage)) MainMenuCanvas.Open(Panel);
        else PopupManager_uGUI.Instance.OpenToast("require_pass_3_10".Localize(), ToastSeconds);
    });
}
