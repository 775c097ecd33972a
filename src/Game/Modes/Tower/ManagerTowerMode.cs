namespace Eightfold;

/// <summary>Battle on a floor of the tower. It's won when all enemies are dead, and lost when time runs out.</summary>
public sealed class ManagerTowerMode : ManagerModeBase
{
    public static int FloorId => BattleParameters.MapId;

    public static DifficultLevel Difficulty => BattleParameters.TypeLevelMap;

    public TowerFloor Floor { get; private set; } = null!;

    /// <summary>Whether the boss warning is shown: only on the final floor.</summary>
    public override bool HasBossWarning => FloorId == TowerHelper.FinalFloor;

    public override Money EntryPrice => Floor.Cost;

    protected override StageSpawn Waves => TowerHelper.GetTowerSpawn(FloorId, Difficulty, Season);

    protected override GameEventType? Event => GameEventType.TOWER;

    protected override int TimeToFinish => Floor.TimeLimit;

    protected override IEnumerable<Resource> GuaranteedRewards => Floor.Rewards;

    /// <summary>Backgrounds, one for every ten floors, from the bottom up.</summary>
    [FromTemplate] private Template[] Heights { get; set; } = [];

    private static string Title => $"{"tower".Localize()}  ·  {UtilityGame.GetDifficultyName(Difficulty)}";

    private static int Season => (int)BattleParameters.DataSpawnId;

    private static List<int> Heroes => BattleParameters.UserPlayData!.HeroIds;

    public static string FloorName(int floorId) => $"{"floor".Localize()} {floorId}";

    /// <summary>Returns to the tower screen, which shows the next floor.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.TowerDifficultLevel) = (HubRequest.OpenTower, Difficulty);
        BackMenu();
    }

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(EntryPrice)) TowerHandler.StartTower(FloorId, Difficulty, Heroes, Restart);
        else AndroidUtils.ShowToast(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.SaveDataTower(1, DifficultLevel.Normal, battleId: 0, season: 1, "Tower_Hall");
        Floor = TowerFloors.Of(Difficulty).GetFloor(FloorId)!;
        base.OnCreated();
        ShowBackground();
        foreach (var (hazard, position) in TowerHelper.GetHazards(FloorId, Difficulty, Season))
            Map.SetHazard(GameLoaders.EffectEnvironmentTower.Get<Template>(hazard.EffectType)!,
                position).GetInChildren<EffectEnvironmentDamageController>(includeInactive: true)!.Opt = hazard.Opt;
        AnalyticsEvents.TowerStart.LogEvent((int)Difficulty, FloorId);
    }

    protected override void ShowResult()
    {
        AnalyticsEvents.TowerEnd.LogEvent((int)Difficulty, FloorId, IsWinGame ? 1 : 0);
        if (IsWinGame) TowerHandler.CompleteTower(FloorId, Difficulty, Report(), Heroes, ShowWin, refused: BackMenu);
        else TowerHandler.LoseTower(Report(), Heroes, () => OpenResult().ShowLose(this, Title, FloorId, EntryPrice), refused: BackMenu);
    }

    private void ShowWin(FullReward reward) => OpenResult().ShowWin(this, Title, FloorId, EntryPrice, reward, NextToMap, !Floor.HasAdBonus ? null
        : (isSkipAds, doubled, refused) => TowerHandler.WatchAdsTower(Difficulty, FloorId, isSkipAds, doubled, refused));

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(MainMenuPanelType.DailyDungeonResult)!;
    }

    private TowerEndMessage Report() => new()
    {
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.HighestCombo,
        InGameStatisticsMessage = Statistics.CreateReport(),
    };

    /// <summary>Replaces the map's background by the one for this height. Boss floors keep their own.</summary>
    private void ShowBackground()
    {
        if (FloorId % TowerHelper.FloorsToBoss == 0) return;
        Map.Object.Child("background")!.DestroyNow();
        Heights[FloorId / TowerHelper.FloorsToBoss].Create(Map.Transform);
    }

    private void Restart(long battleId)
    {
        if (TryLeave()) MapLevelManager.Instance.StartTowerFloor(FloorId, Difficulty, battleId);
    }
}
