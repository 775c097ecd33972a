namespace Eightfold;

/// <summary>A map of the campaign with its ten stages: what was won, what comes next, and what still lies in the dark.</summary>
public sealed class ModuleUICampaign : ModuleNonAnimatorPanel, IReturnedTo
{
    /// <summary>Each map lies in another light.</summary>
    private static readonly Color[] Lights = [Color.White, Color.Hex("#A9C6FF"), Color.Hex("#FFA48C")];

    private int _mapId = 1;

    [FromTemplate] private Image Background { get; set; } = null!;
    [FromTemplate] private Text LabelMapName { get; set; } = null!;
    [FromTemplate] private Text StarCount { get; set; } = null!;
    [FromTemplate] private ModuleItemNodeLevel[] Nodes { get; set; } = [];
    [FromTemplate] private SceneObject BackBtn { get; set; } = null!;
    [FromTemplate] private SceneObject NextBtn { get; set; } = null!;

    private static LandProgress Progress => MapLevelManager.Campaign;

    private static List<int> Maps => Loaders.CampaignConfig.Get()!.GetMaps(1, DifficultLevel.Normal);

    /// <summary>The stage to play next, if it is on this map.</summary>
    [AliveOrNull]
    public ModuleItemNodeLevel? NodeHighest => Array.Find(Nodes, node => node.FullStageId == Progress.NextStage).OrNull();

    public void LoadMap(int mapId)
    {
        _mapId = mapId;
        var stages = Loaders.CampaignConfig.Get()!.GetStages(mapId, DifficultLevel.Normal);
        for (var i = 0; i < Nodes.Length; i++) Nodes[i].UpdateInfo(stages[i], Progress);
        Background.Color = Lights[(mapId - 1) % Lights.Length];
        LabelMapName.Content = UtilityGame.GetMapName(mapId).ToUpper();
        StarCount.Content = $"{stages.Sum(stage => DataAccountPlayer.PlayerCampaign?.GetNumberStar(stage) ?? 0)}/{stages.Count * UtilityGame.MAX_STAR_OF_STAGE}";
        BackBtn.ActiveSelf = Maps.Contains(mapId - 1);
        NextBtn.ActiveSelf = Maps.Contains(mapId + 1);
    }

    public void ShowPreviousMap() => LoadMap(_mapId - 1);

    public void ShowNextMap() => LoadMap(_mapId + 1);

    /// <summary>After a victory the next stage is offered at once.</summary>
    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (request == TypeEventScene.OpenStage && NodeHighest is { } next) next.Open();
    }

    protected override void OnShow() => LoadMap(CampaignHelper.ExpandFullStageId(Progress.NextStage).MapId);
}
