namespace Eightfold;

/// <summary>Battle of an expedition, started with a map item. The heroes can't be revived.</summary>
public sealed class ManagerEventExpedition : ManagerModeBase
{
    /// <summary>Price of 0: the result screen then offers no retry.</summary>
    private static readonly Money NoWayBack = new(MoneyType.Stamina, 0);

    public override string Farewell => "expedition_leave".Localize();

    protected override StageSpawn Waves => Loaders.ExpeditionSpawn.Get(HandOver.DataId, HandOver.MapRarity)!;

    protected override GameEventType? Event => GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE;

    protected override string TrackingName => "story";

    /// <summary>Expeditions have no stages, so analytics get a constant.</summary>
    protected override int TrackedStage => 1;

    protected override IEnumerable<Resource> Spoils => ExpeditionBattles.DestinationOf(PlayerContext.Local, HandOver.MapRarity)?.Rewards ?? [];

    /// <summary>Localized destination and number of attempts left, for the result screen.</summary>
    private static string Place =>
        $"{ItemRecords.Find(TypeResources.EventExpeditionMap, HandOver.MapRarity)!.Name}   <color=#FFE3A0>{UtilityGame.Format("expedition_tries".Localize(), Left)}</color>";

    private static int Left => PlayerContext.Local.Account.Bag.ItemMapExpeditions.Find(map => map.UId == HandOver.MapUid)?.TriesLeft ?? 0;

    /// <summary>Does nothing: an expedition can only be started from a map item.</summary>
    public override void ReplayGame() { }

    /// <summary>Returns to the expedition screen.</summary>
    public void NextToMap()
    {
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (TypeEventScene.OpenExpedition, GameEventType.EVENT_EXPEDITION);
        BackMenu();
    }

    protected override void OnCreated()
    {
        if (HandOver.Map is null) HandOver.SaveDataEventExpedition(mapUid: 0, mapRarity: 1, dataId: 1, battleId: 0);
        base.OnCreated();
    }

    protected override void Conclude()
    {
        var end = new CompletePlayEventExpeditionMessage
        {
            ItemMapUid = HandOver.MapUid,
            Rarity = HandOver.MapRarity,
            ListHero = UserInGame.DataPlay.HeroIds,
            EnemyKilled = Statistics.EnemyKilled,
            HighestCombo = Statistics.HighestCombo,
            InGameStatisticsMessage = Statistics.Report(),
        };
        if (IsWinGame)
            ExpeditionHandler.CompletePlayEventExpedition(end,
                reward => OpenResult().ShowWin(this, Place, Left, NoWayBack, reward, NextToMap, askForDouble: null), refused: BackMenu);
        else ExpeditionHandler.LosePlayEventExpedition(end, () => OpenResult().ShowLose(this, Place, Left, NoWayBack, NextToMap), refused: BackMenu);
    }

    private ModuleUIDailyDungeonResult OpenResult()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUIDailyDungeonResult>(MainMenuPanelType.BattleResultPopupEventExpedition)!;
    }
}
