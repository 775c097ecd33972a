namespace Eightfold;

/// <summary>Battle of a stage in any land, with star quests, revival and result screen.</summary>
public abstract class ManagerStageMode : ManagerModeBase
{
    public override Money Entry => Land.EntryCostOf(Stage, DataAccountPlayer.Own);

    /// <summary>Requirements, quests and rewards of the stage.</summary>
    public StageReward Stage { get; private set; } = null!;

    public StageQuests Quests { get; private set; } = null!;

    public static int FullStageId => HandOver.FullStageId;

    public static Land Land => HandOver.Land;

    protected override StageSpawn Waves => Place.Waves!;

    protected override IEnumerable<Resource> Spoils => Land.GetRewards(PlayerContext.Local, new(FullStageId), Trials.StageRewards);

    protected override GameEventType? Event => Land.Event?.Type;

    protected override string TrackingName => "story";

    /// <summary>Stage that is used if developers start the scene directly.</summary>
    protected virtual LandStage Trial => CampaignConfig.FirstStage;

    /// <summary>Whether the player has found the stage's hidden item in an earlier battle.</summary>
    protected virtual bool IsBoxFound => false;

    private static LandStage Place => new(Land, FullStageId);

    private static ReviveConfig Rules => Land.Config.ReviveConfig;

    /// <summary>Returns to the hub and opens the land's map, with the next stage after a victory.</summary>
    public void NextToMap()
    {
        if (!TutorialManagerNew.IsAwaitedAtHome) SceneManager.Instance.EventChangeScene = IsWinGame ? Land.ReturnScreens.Won : Land.ReturnScreens.Lost;
        BackMenu();
    }

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(Entry)) CampaignHandler.StartCampaign(Place, isWatchAds: false, Restart);
        else AndroidUtils.ShowToast(ThingTexts.NotEnough(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        if (HandOver.Map is null) Trial.HandOver(battleId: 0);
        Stage = Place.Rules!;
        base.OnCreated();
        foreach (var (trap, arena) in Stage.Traps) Map.SetTrap(trap, arena);
        Quests = new StageQuests(this, Stage.QuestData, IsBoxFound);
    }

    protected override void Conclude() => CampaignHandler.CompleteCampaign(Report(), OnCompleteCampaign, refused: BackMenu);

    /// <summary>Offers a revival. It is free and unlimited in the tutorial, otherwise paid and limited.</summary>
    protected override void LoseGame()
    {
        TutorialManager.EndFight(isWon: false);
        var isFree = TutorialManager.IsReviveFree;
        if (!isFree && ReviveNumber >= Rules.ReviveLimit) GiveUp();
        else MainMenuCanvas.Open<ModuleUIRevive>(MainMenuPanelType.RevivePopup)!.Show(
            Rules, isFree, accept: isFree ? StandUp : () => Revive(isWatchAds: false),
            acceptForAdvert: isSkipAds => Revive(isWatchAds: true, isSkipAds), decline: GiveUp);
    }

    private void GiveUp()
    {
        SendTracking();
        Note(AnalyticsEvents.StageFail);
        CampaignHandler.LoseCampaign(Report(), () => OpenResult().ShowLose(this), refused: BackMenu);
    }

    private void Revive(bool isWatchAds, bool isSkipAds = false) => CampaignHandler.ReviveCampaign(Place, isWatchAds, isSkipAds, () =>
    {
        Note(AnalyticsEvents.StageRestart);
        StandUp();
    }, refused: GiveUp);

    private void StandUp()
    {
        TutorialManager.StandUp();
        RevivePlayer(Rules.HealthFraction);
    }

    private void OnCompleteCampaign(FullReward reward)
    {
        var isFirst = Land.Collected?.CampaignProcess.IsPassed(FullStageId) == false;
        OpenResult().ShowWin(this, isFirst, reward);
        if (isFirst) StageNotes.Unlock(FullStageId, Land.Config.GetNextStage(FullStageId));
    }

    private ModuleUIBattleResult OpenResult()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUIBattleResult>(MainMenuPanelType.BattleResultPopup)!;
    }

    private void Restart(long battleId)
    {
        if (!TryLeave()) return;
        Note(AnalyticsEvents.StageRestart);
        MapLevelManager.Instance.StartStage(Place, battleId);
    }

    /// <summary>Sends the event for stages of the campaign only.</summary>
    private void Note(AnalyticsEvent happening)
    {
        if (Land == Land.Campaign) StageNotes.Note(happening, FullStageId);
    }

    private CompleteCampaignMessage Report() => new()
    {
        Land = Land,
        StageId = FullStageId,
        StarBitMask = IsWinGame ? Quests.StarBitMask : 0,
        ListHero = UserInGame.DataPlay.HeroIds,
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Statistics.HighestCombo,
        InGameStatisticsMessage = Statistics.Report(),
        DataId = IsWinGame ? Trials.StageRewards : 0,
    };
}
