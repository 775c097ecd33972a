namespace Eightfold;

/// <summary>A map of the campaign with its ten stages.</summary>
public sealed class ModuleUICampaign : ModuleUIStageMap
{
    public override Land Land => Land.Campaign;

    [FromTemplate] protected override ModuleItemNodeLevel[] Nodes { get; set; } = [];

    [FromTemplate] private Image Background { get; set; } = null!;

    /// <summary>In the order of the maps.</summary>
    [FromTemplate] private Sprite[] Pictures { get; set; } = [];

    /// <summary>What drifts over them, in the same order.</summary>
    [FromTemplate] private SceneObject[] Airs { get; set; } = [];

    [FromTemplate] private Text Chapter { get; set; } = null!;
    [FromTemplate] private Text LabelMapName { get; set; } = null!;

    public void OpenWorldMap() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.WorldMapScreen);

    public void OpenChallenges() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.ChallengeMapScreen);

    protected override void ShowMap(List<int> stages)
    {
        Background.Sprite = Pictures[(MapId - 1) % Pictures.Length];
        Background.TakeSpriteSize();
        for (var i = 0; i < Airs.Length; i++) Airs[i].ActiveSelf = i == MapId - 1;
        Chapter.Content = UtilityGame.Format("chapter".Localize(), MapId);
        LabelMapName.Content = UtilityGame.GetMapName(MapId).ToUpper();
    }
}
