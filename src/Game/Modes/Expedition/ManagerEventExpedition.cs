namespace Eightfold;

/// <summary>Battle of an expedition, started with a map item. The heroes can't be revived.</summary>
public sealed class ManagerEventExpedition : ManagerModeBase
{
    /// <summary>Price of 0: the result screen then offers no retry.</summary>
    private static readonly Money NoRetry = new(MoneyType.Stamina, 0);

    public override string LeaveWarning => "expedition_leave".Localize();

    protected override StageSpawn Waves => AssetPaths.ExpeditionSpawn.Get(BattleParameters.ConfigurationId, BattleParameters.ExpeditionMapRarity)!;

    protected override GameEventType? Event => GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE;

    protected override string AnalyticsName => "story";

    /// <summary>Expeditions have no stages, so analytics get a constant.</summary>
    protected override int AnalyticsStageId => 1;

    protected override IEnumerable<Resource> GuaranteedRewards =>
        ExpeditionBattles.DestinationOf(PlayerContext.Local, BattleParameters.ExpeditionMapRarity)?.Rewards ?? [];

    /// <summary>Localized destination and number of attempts left, for the result screen.</summary>
    private static string Title =>
        ItemRecords.Find(ResourceType.EventExpeditionMap, BattleParameters.ExpeditionMapRarity)!.Name
        + $"   <color=#FFE3A0>{UtilityGame.Format("expedition_tries".Localize(), TriesLeft)}</color>";

    private static int TriesLeft =>
        PlayerContext.Local.Account.Bag.ExpeditionMaps.Find(map => map.UId == BattleParameters.ExpeditionMapUid)?.TriesLeft ?? 0;

    /// <summary>Does nothing: an expedition can only be started from a map item.</summary>
    public override void Restart() { }

    /// <summary>Returns to the expedition screen.</summary>
    public void ReturnToExpeditions()
    {
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (HubRequest.OpenExpedition, GameEventType.EVENT_EXPEDITION);
        ReturnToHub();
    }

    protected override void OnCreated()
    {
        if (BattleParameters.Map is null) BattleParameters.PrepareExpedition(mapUid: 0, mapRarity: 1, configurationId: 1, battleId: 0);
        base.OnCreated();
    }

    protected override void ShowResult()
    {
        var report = new ExpeditionResultMessage
        {
            MapUid = BattleParameters.ExpeditionMapUid,
            MapRarity = BattleParameters.ExpeditionMapRarity,
            HeroIds = PlayerTeam.Data.HeroIds,
            KillsByEnemy = Statistics.KillsByEnemyId,
            HighestCombo = Statistics.AllTimeHighestCombo,
            Statistics = Statistics.CreateReport(),
        };
        if (HasWon)
            ExpeditionHandler.ReportVictory(report,
                reward => OpenResult().ShowWin(this, Title, TriesLeft, NoRetry, reward, ReturnToExpeditions, requestDouble: null), refused: ReturnToHub);
        else ExpeditionHandler.ReportDefeat(report, () => OpenResult().ShowLose(this, Title, TriesLeft, NoRetry, ReturnToExpeditions), refused: ReturnToHub);
    }

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(PanelType.ExpeditionBattleResult)!;
    }
}
