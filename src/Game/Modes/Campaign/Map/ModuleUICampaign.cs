namespace Eightfold;

/// <summary>Campaign screen: a map with its ten stages.</summary>
public sealed class ModuleUICampaign : StageMapScreen
{
    public override Land Land => Land.Campaign;

    [FromTemplate] protected override StageNode[] Nodes { get; set; } = [];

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
        foreach (var image in MapImages) image.Sprite = CampaignMapImage.Of(MapId);
        // Loads the other maps after everything else. On a slow machine, their stages would otherwise float in front of the sky at first.
        After(Wait.For(static () => World.Assets.Atlas.IsComplete), () => Maps.ForEach(static map => _ = CampaignMapImage.Of(map).IsReady));
        for (var i = 0; i < WeatherEffects.Length; i++) WeatherEffects[i].ActiveSelf = i == MapId - 1;
        Chapter.Content = UtilityGame.Format("chapter".Localize(), MapId);
        LabelMapName.Content = UtilityGame.GetMapName(MapId).ToUpper();
    }
}
