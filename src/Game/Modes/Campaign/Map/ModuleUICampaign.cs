namespace Eightfold;

/// <summary>A map of the campaign, or of a land beside it, with its ten stages: what was won, what comes next, and what still lies in the dark.</summary>
public sealed class ModuleUICampaign : ModuleNonAnimatorPanel, IReturnedTo
{
    private const float ToastSeconds = 2;

    private int _mapId = 1;
    private DifficultLevel _difficulty = DifficultLevel.Normal;

    /// <summary>By the name that developers have for it.</summary>
    public string LandName { get; set; } = Land.Campaign.Name;

    [FromTemplate] private Image Background { get; set; } = null!;

    /// <summary>In the order of the maps.</summary>
    [FromTemplate] private Sprite[] Pictures { get; set; } = [];

    /// <summary>What drifts over them, in the same order.</summary>
    [FromTemplate] private SceneObject[] Airs { get; set; } = [];

    [FromTemplate] private Text Chapter { get; set; } = null!;
    [FromTemplate] private Text LabelMapName { get; set; } = null!;
    [FromTemplate] private ModuleItemNodeLevel[] Nodes { get; set; } = [];
    [FromTemplate] private StarTrack StarRewards { get; set; } = null!;
    [FromTemplate] private DifficultyTab[] Difficulties { get; set; } = [];
    [FromTemplate] private SceneObject BackBtn { get; set; } = null!;
    [FromTemplate] private SceneObject NextBtn { get; set; } = null!;

    /// <summary>Instead of stages, on a map that isn't there yet.</summary>
    [FromTemplate] private SceneObject ComingSoon { get; set; } = null!;

    private Land Land => Land.Named(LandName);

    private LandProgress Progress => Land.Progress;

    private CampaignConfig Config => Land.Config;

    /// <summary>The stage to play next, if it is on this map.</summary>
    [AliveOrNull]
    public ModuleItemNodeLevel? NodeHighest => Array.Find(Nodes, node => node.FullStageId == Progress.NextStage).OrNull();

    private int World => Math.Max(1, Config.GetWorldOfMap(_mapId));

    private List<int> Maps => Config.GetMaps(World, _difficulty);

    /// <summary>A map, or the nearest one of its world.</summary>
    public void LoadMap(int mapId, DifficultLevel difficulty)
    {
        (_mapId, _difficulty) = (mapId, difficulty);
        if (Maps is [var first, .., var last]) _mapId = Math.Clamp(mapId, first, last);
        var stages = Config.GetStages(_mapId, difficulty);
        ComingSoon.ActiveSelf = stages.Count == 0;
        for (var i = 0; i < Nodes.Length; i++)
        {
            Nodes[i].Object.ActiveSelf = i < stages.Count;
            if (i < stages.Count) Nodes[i].UpdateInfo(new(Land, stages[i]), Progress, isBoss: i == stages.Count - 1 || Land.HasDuel(stages[i]));
        }
        Background.Sprite = Pictures[(_mapId - 1) % Pictures.Length];
        Background.TakeSpriteSize();
        for (var i = 0; i < Airs.Length; i++) Airs[i].ActiveSelf = i == _mapId - 1;
        Chapter.Content = Land.TitleOf(World);
        LabelMapName.Content = UtilityGame.GetMapName(_mapId).ToUpper();
        StarRewards.Show(Land, CampaignHelper.GetFullMapId(_mapId, difficulty, World), stages.Count);
        foreach (var tab in Difficulties) tab.Show(Land, _mapId, difficulty);
        BackBtn.ActiveSelf = Maps.Contains(_mapId - 1);
        NextBtn.ActiveSelf = Maps.Contains(_mapId + 1);
    }

    public void ShowPreviousMap() => LoadMap(_mapId - 1, _difficulty);

    public void ShowNextMap() => LoadMap(_mapId + 1, _difficulty);

    public void OpenWorldMap() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.WorldMapScreen);

    public void OpenChallenges() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.ChallengeMapScreen);

    /// <summary>After a victory the stage behind it is offered at once, after a defeat the same one again.</summary>
    public void ReturnTo(TypeEventScene request, object? data)
    {
        var played = ManagerStageMode.FullStageId;
        var offered = !Config.Has(played) ? CampaignConfig.FirstStage
            : request == Land.Return.Won ? Progress.GetStageAfter(played)
            : played;
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(offered);
        LoadMap(map, difficulty);
        Array.Find(Nodes, node => node.FullStageId == offered).OrNull()?.Open();
    }

    protected override void OnCreated()
    {
        foreach (var tab in Difficulties) tab.Chosen.Add(Choose);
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
