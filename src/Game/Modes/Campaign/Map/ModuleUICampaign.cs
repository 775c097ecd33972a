namespace Eightfold;

/// <summary>Campaign screen: a map with its ten stages.</summary>
public sealed class ModuleUICampaign : StageMapScreen
{
    private Routine? _imageLoading;

    public override Land Land => Land.Campaign;

    [FromTemplate] protected override StageNode[] Nodes { get; set; } = [];

    [FromTemplate] private SceneObject Map { get; set; } = null!;

    [FromTemplate] private Image[] MapImages { get; set; } = [];

    /// <summary>Weather effects over the maps, in the order of the maps.</summary>
    [FromTemplate] private SceneObject[] WeatherEffects { get; set; } = [];

    [FromTemplate] private Text Chapter { get; set; } = null!;
    [FromTemplate] private Text LabelMapName { get; set; } = null!;

    public override UiTransform? FindTutorialTarget(string target) => target == "next" ? NextStageNode?.Rect : base.FindTutorialTarget(target);

    public void OpenWorldMap() => MainMenuCanvas.Open(PanelType.WorldMapScreen);

    public void OpenChallenges() => MainMenuCanvas.Open(PanelType.ChallengeMapScreen);

    protected override void OnCreated()
    {
        base.OnCreated();
        AccountSignals.TrainingChanged.Listen(this, Refresh);
    }

    protected override void ShowMapDetails(List<int> stages)
    {
        var sprite = CampaignMapImage.Of(MapId);
        foreach (var image in MapImages) image.Sprite = sprite;
        // The map is hidden until its image is loaded, because its stages would float in front of the sky.
        _imageLoading?.Stop();
        Map.ActiveSelf = sprite.IsReady;
        if (!sprite.IsReady) _imageLoading = After(Wait.For(() => sprite.IsReady), () => Map.ActiveSelf = true);
        for (var i = 0; i < WeatherEffects.Length; i++) WeatherEffects[i].ActiveSelf = i == MapId - 1;
        Chapter.Content = UtilityGame.Format("chapter".Localize(), MapId);
        LabelMapName.Content = UtilityGame.GetMapName(MapId).ToUpper();
    }
}
