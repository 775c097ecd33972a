namespace Eightfold;

/// <summary>Battle on a floor of the tower. It's won when all enemies are dead, and lost when time runs out.</summary>
public sealed class ManagerTowerMode : ManagerModeBase
{
    public static int FloorId => HandOver.MapId;

    public static DifficultLevel Difficulty => HandOver.TypeLevelMap;

    public ConfigTowerElementData Floor { get; private set; } = null!;

    /// <summary>Whether the boss warning is shown: only on the final floor.</summary>
    public override bool IsBossAnnounced => FloorId == TowerHelper.FinalFloor;

    public override Money Entry => Floor.Cost;

    protected override StageSpawn Waves => TowerHelper.GetTowerSpawn(FloorId, Difficulty, Season);

    protected override GameEventType? Event => GameEventType.TOWER;

    protected override int TimeToFinish => Floor.TimeOut;

    protected override IEnumerable<Resource> Spoils => Floor.Rewards;

    /// <summary>Backgrounds by height, one for every ten floors.</summary>
    [FromTemplate] private Template[] Heights { get; set; } = [];

    private static string Place => $"{"tower".Localize()}  ·  {UtilityGame.GetLocalizeTypeLevelMap(Difficulty)}";

    private static int Season => (int)HandOver.DataSpawnId;

    private static List<int> Heroes => HandOver.UserPlayData!.HeroIds;

    public static string FloorName(int floorId) => $"{"floor".Localize()} {floorId}";

    /// <summary>Returns to the tower screen, which shows the next floor.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.TowerDifficultLevel) = (TypeEventScene.OpenTower, Difficulty);
        BackMenu();
    }

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(Entry)) TowerHandler.StartTower(FloorId, Difficulty, Heroes, Restart);
        else AndroidUtils.ShowToast(ThingTexts.NotEnough(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (HandOver.Map is null) HandOver.SaveDataTower(1, DifficultLevel.Normal, battleId: 0, season: 1, "Tower_Hall");
        Floor = ConfigTowerFollowModeData.Of(Difficulty).CalculateConfigTowerElementData(FloorId)!;
        base.OnCreated();
        ShowHeight();
        foreach (var (hazard, place) in TowerHelper.GetHazards(FloorId, Difficulty, Season))
            Map.SetHazard(GameLoaders.EffectEnvironmentTower.Get<Template>(hazard.EffectType)!,
                place).GetInChildren<EffectEnvironmentDamageController>(includeInactive: true)!.Opt = hazard.Opt;
        AnalyticsEvents.TowerStart.Note((int)Difficulty, FloorId);
    }

    protected override void Conclude()
    {
        AnalyticsEvents.TowerEnd.Note((int)Difficulty, FloorId, IsWinGame ? 1 : 0);
        if (IsWinGame) TowerHandler.CompleteTower(FloorId, Difficulty, Report(), Heroes, ShowWin, refused: BackMenu);
        else TowerHandler.LoseTower(Report(), Heroes, () => OpenResult().ShowLose(this, Place, FloorId, Entry), refused: BackMenu);
    }

    private void ShowWin(FullReward reward) => OpenResult().ShowWin(this, Place, FloorId, Entry, reward, NextToMap, !Floor.HasAdBonus ? null
        : (isSkipAds, doubled, refused) => TowerHandler.WatchAdsTower(Difficulty, FloorId, isSkipAds, doubled, refused));

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(MainMenuPanelType.DailyDungeonResult)!;
    }

    private TowerEndMessage Report() => new()
    {
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.HighestCombo,
        InGameStatisticsMessage = Statistics.Report(),
    };

    /// <summary>Replaces the map's background by the one for this height. Boss floors keep their own.</summary>
    private void ShowHeight()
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
