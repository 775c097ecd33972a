namespace Eightfold;

/// <summary>Base class of screens that show a map with its stages, difficulties and star rewards.</summary>
public abstract class StageMapScreen : UnanimatedPanel, IHubDestination
{
    public abstract Land Land { get; }

    /// <summary>Node of the next stage to play; null if it's on another map.</summary>
    [AliveOrNull]
    public StageNode? NextStageNode => Array.Find(Nodes, node => node.FullStageId == Progress.NextStageId).OrNull();

    protected int MapId { get; private set; } = 1;

    protected DifficultyLevel Difficulty { get; private set; } = DifficultyLevel.Normal;

    protected abstract StageNode[] Nodes { get; set; }

    protected LandProgress Progress => Land.Progress;

    protected CampaignConfig Config => Land.Config;

    protected int WorldId => Math.Max(1, Config.GetWorldOfMap(MapId));

    /// <summary>Maps of this world and difficulty, in ascending order.</summary>
    protected List<int> Maps => Config.GetMaps(WorldId, Difficulty);

    [FromTemplate] private StarProgressBar StarRewards { get; set; } = null!;
    [FromTemplate] private DifficultyTab[] Difficulties { get; set; } = [];
    [FromTemplate] private SceneObject PreviousMapButton { get; set; } = null!;
    [FromTemplate] private SceneObject NextMapButton { get; set; } = null!;

    /// <summary>Shown instead of stages on a map that isn't released yet.</summary>
    [FromTemplate] private SceneObject ComingSoon { get; set; } = null!;

    /// <summary>Shows a map. The id is clamped to the maps that its world has at this difficulty.</summary>
    public void ShowMap(int mapId, DifficultyLevel difficulty)
    {
        (MapId, Difficulty) = (mapId, difficulty);
        if (Maps is [var first, .., var last]) MapId = Math.Clamp(mapId, first, last);
        var stages = Config.GetStages(MapId, difficulty);
        ComingSoon.ActiveSelf = stages.Count == 0;
        for (var i = 0; i < Nodes.Length; i++)
        {
            Nodes[i].Object.ActiveSelf = i < stages.Count;
            if (i < stages.Count) Nodes[i].Show(new(Land, stages[i]), Progress, isBoss: i == stages.Count - 1 || Land.HasRival(stages[i]));
        }
        ShowMapDetails(stages);
        StarRewards.Show(Land, CampaignHelper.GetFullMapId(MapId, difficulty, WorldId), stages.Count);
        foreach (var tab in Difficulties) tab.Show(Land, MapId, difficulty);
        ShowArrow(PreviousMapButton, Maps.FindAll(map => map < MapId));
        ShowArrow(NextMapButton, Maps.FindAll(map => map > MapId));
    }

    public void ShowPreviousMap() => ShowMap(MapId - 1, Difficulty);

    public void ShowNextMap() => ShowMap(MapId + 1, Difficulty);

    /// <summary>Opens the popup of the next stage after a victory, or of the same stage after a defeat.</summary>
    public void OnOpened(HubRequest request, object? data)
    {
        var playedStage = StageBattle.FullStageId;
        var offeredStage = !Config.HasStage(playedStage) ? CampaignConfig.FirstStageId
            : request == Land.ReturnScreens.Won ? Progress.GetStageAfter(playedStage)
            : playedStage;
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(offeredStage);
        ShowMap(map, difficulty);
        Array.Find(Nodes, node => node.FullStageId == offeredStage).OrNull()?.Open();
    }

    /// <summary>Shows the parts of the map other than its stages.</summary>
    protected abstract void ShowMapDetails(List<int> stages);

    protected override void OnCreated()
    {
        foreach (var tab in Difficulties) tab.Selected.Add(SelectDifficulty);
        SignalBase.Listen(this, Refresh, CampaignSignals.StarRewardClaimed, CampaignSignals.TeamChanged);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(Progress.NextStageId);
        if (IsReturning) (map, difficulty) = (MapId, Difficulty);
        ShowMap(map, difficulty);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    protected void Refresh() => ShowMap(MapId, Difficulty);

    /// <summary>Shows an arrow if there are maps in its direction, with a badge if a star reward can be claimed on one of them.</summary>
    private void ShowArrow(SceneObject arrow, List<int> maps)
    {
        arrow.ActiveSelf = maps.Count > 0;
        arrow.Child("badge")!.ActiveSelf =
            maps.Exists(map => Array.Exists(Difficulties, tab => Land.HasUnclaimedStarReward(CampaignHelper.GetFullMapId(map, tab.Difficulty, WorldId))));
    }

    private void SelectDifficulty(DifficultyLevel difficulty)
    {
        var isOpen = GameManager.Instance.IsTestModeOn || Progress.IsDifficultyUnlocked(MapId, difficulty);
        if (!isOpen) Toasts.Show("can_not_choose_difficult".Localize());
        ShowMap(MapId, isOpen ? difficulty : Difficulty);
    }
}
