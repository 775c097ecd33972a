namespace Eightfold;

/// <summary>Battle in a daily dungeon. Each dungeon has a hazard or mechanic of its own.</summary>
public sealed class ManagerDailyDungeonMode : ManagerModeBase
{
    /// <summary>Number of caught coins after which all skill cooldowns are reset.</summary>
    private const int CoinsToCooldownReset = 8;

    /// <summary>Number of coins that contain half of the dungeon's rewards. Enemies drop the other half.</summary>
    private const int RewardCoinCount = 30;

    private int _caughtCoins;

    /// <summary>Adds the coins that the hero catches to the battle's loot.</summary>
    private LootDrops _coinLoot = null!;

    public static int DungeonId => BattleParameters.MapOrFloorId;

    public static DifficultyLevel Difficulty => BattleParameters.Difficulty;

    protected override StageSpawn Waves => AssetPaths.DungeonSpawn.Get(DungeonId, (int)Difficulty)!;

    protected override string AnalyticsName => "dungeon";

    protected override int AnalyticsStageId => DungeonId + (int)Difficulty * 10;

    protected override IEnumerable<Resource> GuaranteedRewards =>
        DungeonBattles.RewardsOf(PlayerContext.Local, DungeonBattles.PlaceOf(DungeonId, Difficulty)).Select(reward => HasCoinRain ? Half(reward) : reward);

    private static bool HasCoinRain => DungeonId == (int)DungeonType.Gold;

    private static DailyDungeonData DungeonData => DungeonBattles.Find(DungeonId, PlayerContext.Local)!;

    private static string Title => $"{$"{DungeonData.Name}_title".Localize()}  ·  {UtilityGame.GetDifficultyName(Difficulty)}";

    /// <summary>Called when a hero catches a falling coin.</summary>
    public void CatchCoin(PlayerController hero)
    {
        if (++_caughtCoins <= RewardCoinCount)
            foreach (var gold in GuaranteedRewards)
                _coinLoot.ShowCollected(new Resource(gold.Type, gold.Id, gold.Value / RewardCoinCount), hero);
        if (_caughtCoins % CoinsToCooldownReset != 0) return;
        hero.PlayerActionController.EndCooldowns();
        BattleFx.Instance.ShowWord("greed".Localize(), hero.HeadPosition, TextColors.Gold);
    }

    /// <summary>Returns to the dungeon screen, with this dungeon's tab open.</summary>
    public void ReturnToDungeons()
    {
        (SceneManager.Instance.PendingHubScreen, ModuleUIDailyDungeonScreen.InitialTab) = (HubRequest.OpenDailyDungeon, (DungeonType)DungeonId);
        ReturnToHub();
    }

    /// <summary>Requests a new entry from the server. A defeat doesn't use up the ticket.</summary>
    public override void Restart() => DailyDungeonHandler.StartDailyDungeon(DungeonId, Difficulty, battleId =>
    {
        if (TryBeginLeaving()) MapLevelManager.Instance.StartDungeon(DungeonId, Difficulty, battleId);
    });

    protected override void OnCreated()
    {
        if (BattleParameters.Map is null) BattleParameters.PrepareDungeon(0, DifficultyLevel.Normal, battleId: 0);
        base.OnCreated();
        _coinLoot = new LootDrops(this, [], 0);
        if (DungeonData.TrapName.Length > 0)
            for (var arena = 0; arena < Map.Arenas.Count; arena++) Map.PlaceTrap(DungeonData.TrapName, arena);
    }

    private static Resource Half(Resource reward) => new(reward.Type, reward.Id, reward.Value / 2);

    protected override void ShowResult() => DailyDungeonHandler.ReportResult(
        CreateReport(), reward => OpenResult().ShowWin(this, Title, GetTicketsLeft() - 1, DungeonData.Cost, reward, ReturnToDungeons, requestDouble: null),
        () => OpenResult().ShowLose(this, Title, GetTicketsLeft(), DungeonData.Cost), refused: ReturnToHub);

    private static int GetTicketsLeft() => (int)DataAccountPlayer.Account.Info.GetMoney(DungeonData.Cost.MoneyType);

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(PanelType.DungeonOrTowerResult)!;
    }

    private DungeonResultMessage CreateReport() => new()
    {
        DungeonId = DungeonId,
        Difficulty = (int)Difficulty,
        IsWin = HasWon ? 1 : 0,
        KillsByEnemy = Statistics.KillsByEnemyId,
        HighestCombo = Statistics.MaxCombo,
        Statistics = Statistics.CreateReport(),
        HeroIds = PlayerTeam.Data.HeroIds,
    };
}
