namespace Eightfold;

/// <summary>A map of the campaign with its ten stages: what was won, what comes next, and what still lies in the dark.</summary>
public sealed class ModuleUICampaign : ModuleNonAnimatorPanel, IReturnedTo
{
    /// <summary>Each map lies in another light.</summary>
    private static readonly Color[] Lights = [Color.White, Color.Hex("#A9C6FF"), Color.Hex("#FFA48C")];

    private const float ToastSeconds = 2;

    private int _mapId = 1;
    private DifficultLevel _difficulty = DifficultLevel.Normal;

    [FromTemplate] private Image Background { get; set; } = null!;
    [FromTemplate] private Text LabelMapName { get; set; } = null!;
    [FromTemplate] private Text StarCount { get; set; } = null!;
    [FromTemplate] private ModuleItemNodeLevel[] Nodes { get; set; } = [];
    [FromTemplate] private ModuleItemStarReward[] StarRewards { get; set; } = [];

    /// <summary>From the easiest on.</summary>
    [FromTemplate] private Toggle[] Difficulties { get; set; } = [];

    [FromTemplate] private SceneObject BackBtn { get; set; } = null!;
    [FromTemplate] private SceneObject NextBtn { get; set; } = null!;

    private static LandProgress Progress => MapLevelManager.Campaign;

    private List<int> Maps => Loaders.CampaignConfig.Get()!.GetMaps(1, _difficulty);

    /// <summary>The stage to play next, if it is on this map.</summary>
    [AliveOrNull]
    public ModuleItemNodeLevel? NodeHighest => Array.Find(Nodes, node => node.FullStageId == Progress.NextStage).OrNull();

    public void LoadMap(int mapId, DifficultLevel difficulty)
    {
        (_mapId, _difficulty) = (mapId, difficulty);
        var stages = Loaders.CampaignConfig.Get()!.GetStages(mapId, difficulty);
        for (var i = 0; i < Difficulties.Length; i++) Difficulties[i].SetSilently(i == (int)difficulty - 1);
        for (var i = 0; i < Nodes.Length; i++) Nodes[i].UpdateInfo(stages[i], Progress);
        Background.Color = Lights[(mapId - 1) % Lights.Length];
        LabelMapName.Content = UtilityGame.GetMapName(mapId).ToUpper();
        var stars = stages.Sum(stage => DataAccountPlayer.PlayerCampaign?.GetNumberStar(stage) ?? 0);
        StarCount.Content = $"{stars}/{stages.Count * UtilityGame.MAX_STAR_OF_STAGE}";
        var fullMapId = stages[0] / 100;
        foreach (var (i, tier) in Loaders.GameStarReward.Get()!.GetMapStarReward(fullMapId).Index()) StarRewards[i].Load(tier, i, fullMapId, stars);
        BackBtn.ActiveSelf = Maps.Contains(mapId - 1);
        NextBtn.ActiveSelf = Maps.Contains(mapId + 1);
    }

    public void ShowPreviousMap() => LoadMap(_mapId - 1, _difficulty);

    public void ShowNextMap() => LoadMap(_mapId + 1, _difficulty);

    /// <summary>After a victory the stage behind it is offered at once, after a defeat the same one again.</summary>
    public void ReturnTo(TypeEventScene request, object? data)
    {
        var (config, played) = (Loaders.CampaignConfig.Get()!, ManagerPVEMode.FullStageId);
        var offered = !config.Has(played) ? CampaignConfig.FirstStage
            : request == TypeEventScene.OpenStage ? config.GetNextStage(played)
            : played;
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(offered);
        if (!config.GetMaps(1, difficulty).Contains(map)) return;
        LoadMap(map, difficulty);
        Array.Find(Nodes, node => node.FullStageId == offered).OrNull()?.Open();
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < Difficulties.Length; i++)
        {
            var difficulty = (DifficultLevel)(i + 1);
            Difficulties[i].Clicked.Add(_ => Choose(difficulty));
        }
        CampaignSignals.CampaignClaimMapStarReward.Listen(this, () => LoadMap(_mapId, _difficulty));
    }

    protected override void OnShow()
    {
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(Progress.NextStage);
        LoadMap(map, difficulty);
    }

    private void Choose(DifficultLevel difficulty)
    {
        var isOpen = Progress.IsDifficultyUnlocked(_mapId, difficulty);
        if (!isOpen) PopupManager_uGUI.Instance.OpenToast("can_not_choose_difficult".Localize(), ToastSeconds);
        LoadMap(_mapId, isOpen ? difficulty : _difficulty);
    }
}
