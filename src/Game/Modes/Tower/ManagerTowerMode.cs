namespace Eightfold;

/// <summary>Battle on a floor of the tower. It's won when all enemies are dead, and lost when time runs out.</summary>
public sealed class ManagerTowerMode : ManagerModeBase
{
    public static int FloorId => BattleParameters.MapOrFloorId;

    public static DifficultyLevel Difficulty => BattleParameters.Difficulty;

    public TowerFloor Floor { get; private set; } = null!;

    /// <summary>Whether the boss warning is shown: only on the final floor.</summary>
    public override bool HasBossWarning => FloorId == TowerHelper.FinalFloor;

    public override Money EntryPrice => Floor.Cost;

    protected override StageSpawn Waves => TowerHelper.GetTowerSpawn(FloorId, Difficulty, SeasonVariant);

    protected override GameEventType? Event => GameEventType.TOWER;

    protected override int TimeLimitSeconds => Floor.TimeLimit;

    protected override IEnumerable<Resource> GuaranteedRewards => Floor.Rewards;

    /// <summary>Backgrounds, one for every ten floors, from the bottom up.</summary>
    [FromTemplate] private Template[] Backgrounds { get; set; } = [];

    private static string Title => $"{"tower".Localize()}  ·  {UtilityGame.GetDifficultyName(Difficulty)}";

    private static int SeasonVariant => (int)BattleParameters.TowerSeason;

    private static List<int> HeroIds => BattleParameters.PlayerTeam!.HeroIds;

    public static string GetFloorName(int floorId) => $"{"floor".Localize()} {floorId}";

    /// <summary>Returns to the tower screen, which shows the next floor.</summary>
    public void ReturnToTower()
    {
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingTowerDifficulty) = (HubRequest.OpenTower, Difficulty);
        ReturnToHub();
    }

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void Restart()
    {
        if (ResourcesUtil.Instance.CanAfford(EntryPrice)) TowerHandler.StartTower(FloorId, Difficulty, HeroIds, Restart);
        else Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        // Default battle for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.PrepareTower(1, DifficultyLevel.Normal, battleId: 0, season: 1, "Tower_Hall");
        Floor = TowerFloors.Of(Difficulty).GetFloor(FloorId)!;
        base.OnCreated();
        ShowBackground();
        foreach (var (hazard, position) in TowerHelper.GetHazards(FloorId, Difficulty, SeasonVariant))
            Map.PlaceHazard(GameAssetPaths.TowerHazard.Get<Template>(hazard.EffectType)!, position)
                .GetInChildren<TowerHazardDamage>(includeInactive: true)!.DamageDefinition = hazard.DamageDefinition;
        AnalyticsEvents.TowerStart.LogEvent((int)Difficulty, FloorId);
    }

    protected override void ShowResult()
    {
        AnalyticsEvents.TowerEnd.LogEvent((int)Difficulty, FloorId, HasWon ? 1 : 0);
        if (HasWon) TowerHandler.ReportVictory(FloorId, Difficulty, CreateReport(), HeroIds, ShowWin, refused: ReturnToHub);
        else TowerHandler.ReportDefeat(CreateReport(), HeroIds, () => OpenResult().ShowLose(this, Title, FloorId, EntryPrice), refused: ReturnToHub);
    }

    private void ShowWin(FullReward reward) => OpenResult().ShowWin(this, Title, FloorId, EntryPrice, reward, ReturnToTower, !Floor.HasAdBonus ? null
        : (isAdSkipped, doubled, refused) => TowerHandler.DoubleReward(Difficulty, FloorId, isAdSkipped, doubled, refused));

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(PanelType.DungeonOrTowerResult)!;
    }

    private TowerResultMessage CreateReport() => new()
    {
        KillsByEnemy = Statistics.KillsByEnemyId,
        HighestCombo = Statistics.AllTimeHighestCombo,
        Statistics = Statistics.CreateReport(),
    };

    /// <summary>Replaces the map's background by the one for this height. Boss floors keep their own.</summary>
    private void ShowBackground()
    {
        if (FloorId % TowerHelper.FloorsToBoss == 0) return;
        Map.Object.Child("background")!.DestroyNow();
        Backgrounds[FloorId / TowerHelper.FloorsToBoss].Create(Map.Transform);
    }

    private void Restart(long battleId)
    {
        if (TryBeginLeaving()) MapLevelManager.Instance.StartTowerFloor(FloorId, Difficulty, battleId);
    }
}
