namespace Eightfold;

/// <summary>Battle in a daily dungeon. Each dungeon has a hazard or mechanic of its own.</summary>
public sealed class ManagerDailyDungeonMode : ManagerModeBase
{
    /// <summary>Number of caught coins after which all skill cooldowns are reset.</summary>
    private const int CoinsToGreed = 8;

    /// <summary>Number of coins that contain half of the dungeon's rewards. Enemies drop the other half.</summary>
    private const int Coins = 30;

    private int _caught;

    /// <summary>Adds the coins that the hero catches to the battle's loot.</summary>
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

    /// <summary>Called when a hero catches a falling coin.</summary>
    public void Catch(PlayerController hero)
    {
        if (++_caught <= Coins)
            foreach (var gold in Spoils)
                _rain.Take(new Resource(gold.Type, gold.Id, gold.Value / Coins), hero);
        if (_caught % CoinsToGreed != 0) return;
        hero.PlayerActionController.ResetAllCooldown();
        BattleFx.Instance.ShowWord("greed".Localize(), hero.Head, Ink.Gold);
    }

    /// <summary>Returns to the dungeon screen, with this dungeon's tab open.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, ModuleUIDailyDungeonScreen.First) = (TypeEventScene.OpenDailyDungeon, (DungeonTab)Dungeon);
        BackMenu();
    }

    /// <summary>Requests a new entry from the server. A defeat doesn't use up the ticket.</summary>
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
