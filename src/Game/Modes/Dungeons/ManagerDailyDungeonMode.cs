namespace Eightfold;

/// <summary>A dungeon of the day: a minute's work, and each wants something else than strength alone.</summary>
public sealed class ManagerDailyDungeonMode : ManagerModeBase
{
    /// <summary>So many coins in a row, and every skill is ready.</summary>
    private const int CoinsToGreed = 8;

    /// <summary>What rains is as much as what enemies carry, in so many coins.</summary>
    private const int Coins = 30;

    private int _caught;
    private Finds _rain = null!;

    public static int Dungeon => HandOver.MapId;

    public static DifficultLevel Difficulty => HandOver.TypeLevelMap;

    protected override StageSpawn Waves => Loaders.DungeonSpawn.Get(Dungeon, (int)Difficulty)!;

    protected override string TrackingName => "dungeon";

    protected override int TrackedStage => Dungeon + (int)Difficulty * 10;

    protected override IEnumerable<Resource> Spoils =>
        DungeonBattles.RewardsOf(PlayerContext.Local, DungeonBattles.PlaceOf(Dungeon, Difficulty)).Select(spoil => IsRaining ? Half(spoil) : spoil);

    private static bool IsRaining => Dungeon == (int)DungeonTab.Gold;

    private static DailyDungeonData Row => DungeonBattles.Find(Dungeon, PlayerContext.Local)!;

    private static string Place => $"{$"{Row.Name}_title".Localize()}  ·  {UtilityGame.GetLocalizeTypeLevelMap(Difficulty)}";

    /// <summary>A coin was caught out of the air.</summary>
    public void Catch(PlayerController hero)
    {
        if (++_caught <= Coins)
            foreach (var gold in Spoils)
                _rain.Take(new Resource(gold.Type, gold.Id, gold.Value / Coins), hero);
        if (_caught % CoinsToGreed != 0) return;
        hero.PlayerActionController.ResetAllCooldown();
        BattleFx.Instance.ShowWord("greed".Localize(), hero.Head, Ink.Gold);
    }

    /// <summary>Back to where there are tickets.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, ModuleUIDailyDungeonScreen.First) = (TypeEventScene.OpenDailyDungeon, (DungeonTab)Dungeon);
        BackMenu();
    }

    /// <summary>The server has to let him in again; the ticket is still there.</summary>
    public override void ReplayGame() => DailyDungeonHandler.StartDailyDungeon(Dungeon, Difficulty, battleId =>
    {
        if (TryLeave()) MapLevelManager.Instance.StartDungeon(Dungeon, Difficulty, battleId);
    });

    protected override void OnCreated()
    {
        if (HandOver.Map is null) HandOver.SaveDataDungeon(0, DifficultLevel.Normal, battleId: 0);
        base.OnCreated();
        _rain = new Finds(this, [], 0);
        if (Row.Trap.Length > 0)
            for (var arena = 0; arena < Map.SpawnPoints.Count; arena++) Map.SetTrap(Row.Trap, arena);
    }

    private static Resource Half(Resource spoil) => new(spoil.Type, spoil.Id, spoil.Value / 2);

    protected override void Conclude() => DailyDungeonHandler.CompleteDungeon(
        Report(), reward => OpenResult().ShowWin(this, Place, Left() - 1, Row.Cost, reward, NextToMap, askForDouble: null),
        () => OpenResult().ShowLose(this, Place, Left(), Row.Cost), refused: BackMenu);

    private static int Left() => (int)DataAccountPlayer.Own.Info.GetMoney(Row.Cost.MoneyType);

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(MainMenuPanelType.DailyDungeonResult)!;
    }

    private CompleteDungeonMessage Report() => new()
    {
        DungeonId = Dungeon,
        Difficulty = (int)Difficulty,
        IsWin = IsWinGame ? 1 : 0,
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.MaxCombo,
        InGameStatisticsMessage = Statistics.Report(),
        ListHeroUse = UserInGame.DataPlay.HeroIds,
    };
}
