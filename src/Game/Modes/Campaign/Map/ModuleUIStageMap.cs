namespace Eightfold;

/// <summary>A map with its stages: what was won, what comes next, and what still lies in the dark.</summary>
public abstract class ModuleUIStageMap : ModuleNonAnimatorPanel, IReturnedTo
{
    private const float ToastSeconds = 2;

    public abstract Land Land { get; }

    /// <summary>The stage to play next, if it is on this map.</summary>
    [AliveOrNull]
    public ModuleItemNodeLevel? NodeHighest => Array.Find(Nodes, node => node.FullStageId == Progress.NextStage).OrNull();

    protected int MapId { get; private set; } = 1;

    protected DifficultLevel Difficulty { get; private set; } = DifficultLevel.Normal;

    /// <summary>In the order of the stages.</summary>
    protected abstract ModuleItemNodeLevel[] Nodes { get; set; }

    protected LandProgress Progress => Land.Progress;

    protected CampaignConfig Config => Land.Config;

    protected int WorldId => Math.Max(1, Config.GetWorldOfMap(MapId));

    [FromTemplate] private StarTrack StarRewards { get; set; } = null!;
    [FromTemplate] private DifficultyTab[] Difficulties { get; set; } = [];
    [FromTemplate] private SceneObject BackBtn { get; set; } = null!;
    [FromTemplate] private SceneObject NextBtn { get; set; } = null!;

    /// <summary>Instead of stages, on a map that isn't there yet.</summary>
    [FromTemplate] private SceneObject ComingSoon { get; set; } = null!;

    private List<int> Maps => Config.GetMaps(WorldId, Difficulty);

    /// <summary>A map, or the nearest one of its world.</summary>
    public void LoadMap(int mapId, DifficultLevel difficulty)
    {
        (MapId, Difficulty) = (mapId, difficulty);
        if (Maps is [var first, .., var last]) MapId = Math.Clamp(mapId, first, last);
        var stages = Config.GetStages(MapId, difficulty);
        ComingSoon.ActiveSelf = stages.Count == 0;
        for (var i = 0; i < Nodes.Length; i++)
        {
            Nodes[i].Object.ActiveSelf = i < stages.Count;
            if (i < stages.Count) Nodes[i].UpdateInfo(new(Land, stages[i]), Progress, isBoss: i == stages.Count - 1 || Land.HasRival(stages[i]));
        }
        ShowMap(stages);
        StarRewards.Show(Land, CampaignHelper.GetFullMapId(MapId, difficulty, WorldId), stages.Count);
        foreach (var tab in Difficulties) tab.Show(Land, MapId, difficulty);
        ShowWay(BackBtn, Maps.FindAll(map => map < MapId));
        ShowWay(NextBtn, Maps.FindAll(map => map > MapId));
    }

    public void ShowPreviousMap() => LoadMap(MapId - 1, Difficulty);

    public void ShowNextMap() => LoadMap(MapId + 1, Difficulty);

    /// <summary>After a victory the stage behind it is offered at once, after a defeat the same one again.</summary>
    public void ReturnTo(TypeEventScene request, object? data)
    {
        var played = ManagerStageMode.FullStageId;
        var offered = !Config.Has(played) ? CampaignConfig.FirstStage
            : request == Land.ReturnScreens.Won ? Progress.GetStageAfter(played)
            : played;
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(offered);
        LoadMap(map, difficulty);
        Array.Find(Nodes, node => node.FullStageId == offered).OrNull()?.Open();
    }

    /// <summary>What belongs to the map beside its stages.</summary>
    protected abstract void ShowMap(List<int> stages);

    protected override void OnCreated()
    {
        foreach (var tab in Difficulties) tab.Chosen.Add(Choose);
        CampaignSignals.CampaignClaimMapStarReward.Listen(this, () => LoadMap(MapId, Difficulty));
        CampaignSignals.TeamChanged.Listen(this, () => LoadMap(MapId, Difficulty));
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(Progress.NextStage);
        if (IsBack) (map, difficulty) = (MapId, Difficulty);
        LoadMap(map, difficulty);
    }

    /// <summary>To the maps on one side, marked while stars have earned something there.</summary>
    private void ShowWay(SceneObject way, List<int> maps)
    {
        way.ActiveSelf = maps.Count > 0;
        way.Child("badge")!.ActiveSelf =
            maps.Exists(map => Array.Exists(Difficulties, tab => Land.IsHaveUnClaimMapStarReward(CampaignHelper.GetFullMapId(map, tab.Difficulty, WorldId))));
    }

    private void Choose(DifficultLevel difficulty)
    {
        var isOpen = GameManager.Instance.IsTest || Progress.IsDifficultyUnlocked(MapId, difficulty);
        if (!isOpen) PopupManager_uGUI.Instance.OpenToast("can_not_choose_difficult".Localize(), ToastSeconds);
        LoadMap(MapId, isOpen ? difficulty : Difficulty);
    }
}
