namespace Eightfold;

/// <summary>Battle in a daily dungeon. Each dungeon has a hazard or mechanic of its own.</summary>
public sealed class ManagerDailyDungeonMode : ManagerModeBase
{
    /// <summary>Number of caught coins after which all skill cooldowns are reset.</summary>
    private const int CoinsToCooldownReset = 8;

    /// <summary>Number of coins that contain half of the dungeon's rewards. Enemies drop the other half.</summary>
    private const int RewardCoins = 30;

    private int _caughtCoins;

    /// <summary>Adds the coins that the hero catches to the battle's loot.</summary>
    private LootDrops _coinLoot = null!;

    public static int Dungeon => BattleParameters.MapId;

    public static DifficultLevel Difficulty => BattleParameters.TypeLevelMap;

    protected override StageSpawn Waves => Loaders.DungeonSpawn.Get(Dungeon, (int)Difficulty)!;

    protected override string TrackingName => "dungeon";

    protected override int TrackedStage => Dungeon + (int)Difficulty * 10;

    protected override IEnumerable<Resource> GuaranteedRewards =>
        DungeonBattles.RewardsOf(PlayerContext.Local, DungeonBattles.PlaceOf(Dungeon, Difficulty)).Select(reward => HasCoinRain ? Half(reward) : reward);

    private static bool HasCoinRain => Dungeon == (int)DungeonTab.Gold;

    private static DailyDungeonData DungeonData => DungeonBattles.Find(Dungeon, PlayerContext.Local)!;

    private static string Title => $"{$"{DungeonData.Name}_title".Localize()}  ·  {UtilityGame.GetDifficultyName(Difficulty)}";

    /// <summary>Called when a hero catches a falling coin.</summary>
    public void CatchCoin(PlayerController hero)
    {
        if (++_caughtCoins <= RewardCoins)
            foreach (var gold in GuaranteedRewards)
                _coinLoot.ShowCollected(new Resource(gold.Type, gold.Id, gold.Value / RewardCoins), hero);
        if (_caughtCoins % CoinsToCooldownReset != 0) return;
        hero.PlayerActionController.ResetAllCooldown();
        BattleFx.Instance.ShowWord("greed".Localize(), hero.HeadPosition, TextColors.Gold);
    }

    /// <summary>Returns to the dungeon screen, with this dungeon's tab open.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, ModuleUIDailyDungeonScreen.InitialTab) = (HubRequest.OpenDailyDungeon, (DungeonTab)Dungeon);
        BackMenu();
    }

    /// <summary>Requests a new entry from the server. A defeat doesn't use up the ticket.</summary>
    public override void ReplayGame() => DailyDungeonHandler.StartDailyDungeon(Dungeon, Difficulty, battleId =>
    {
        if (TryLeave()) MapLevelManager.Instance.StartDungeon(Dungeon, Difficulty, battleId);
    });

    protected override void OnCreated()
    {
        if (BattleParameters.Map is null) BattleParameters.SaveDataDungeon(0, DifficultLevel.Normal, battleId: 0);
        base.OnCreated();
        _coinLoot = new LootDrops(this, [], 0);
        if (DungeonData.Trap.Length > 0)
            for (var arena = 0; arena < Map.SpawnPoints.Count; arena++) Map.SetTrap(DungeonData.Trap, arena);
    }

    private static Resource Half(Resource reward) => new(reward.Type, reward.Id, reward.Value / 2);

    protected override void ShowResult() => DailyDungeonHandler.CompleteDungeon(
        Report(), reward => OpenResult().ShowWin(this, Title, GetTicketsLeft() - 1, DungeonData.Cost, reward, NextToMap, requestDouble: null),
        () => OpenResult().ShowLose(this, Title, GetTicketsLeft(), DungeonData.Cost), refused: BackMenu);

    private static int GetTicketsLeft() => (int)DataAccountPlayer.Account.Info.GetMoney(DungeonData.Cost.MoneyType);

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(MainMenuPanelType.DailyDungeonResult)!;
    }

    private CompleteDungeonMessage Report() => new()
    {
        DungeonId = Dungeon,
        Difficulty = (int)Difficulty,
        IsWin = IsWinGame ? 1 : 0,
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.MaxCombo,
        InGameStatisticsMessage = Statistics.CreateReport(),
        ListHeroUse = UserInGame.DataPlay.HeroIds,
    };
}
