namespace Eightfold;

/// <summary>The battle of a stage, in whatever land: what it gives its stars for, and what a victory and a defeat lead to.</summary>
public abstract class ManagerStageMode : ManagerModeBase
{
    public override Money Entry => Land.EntryCostOf(Stage, DataAccountPlayer.Own);

    /// <summary>What the stage asks and gives.</summary>
    public StageReward Stage { get; private set; } = null!;

    public StageQuests Quests { get; private set; } = null!;

    public static int FullStageId => HandOver.FullStageId;

    public static Land Land => HandOver.Land;

    protected override StageSpawn Waves => Place.Waves!;

    protected override IEnumerable<Resource> Spoils => Land.GetRewards(PlayerContext.Local, new(FullStageId), Trials.StageRewards);

    protected override GameEventType? Event => Land.Event?.Type;

    protected override string TrackingName => "story";

    /// <summary>Where it is fought when the scene is tried by itself.</summary>
    protected virtual LandStage Trial => CampaignConfig.FirstStage;

    /// <summary>What the stage hides was found before.</summary>
    protected virtual bool IsBoxFound => false;

    private static LandStage Place => new(Land, FullStageId);

    private static ReviveConfig Rules => Land.Config.ReviveConfig;

    /// <summary>Back to the hub, which opens what comes next.</summary>
    public void NextToMap()
    {
        if (!TutorialManagerNew.IsAwaitedAtHome) SceneManager.Instance.EventChangeScene = IsWinGame ? Land.ReturnScreens.Won : Land.ReturnScreens.Lost;
        BackMenu();
    }

    /// <summary>The server has to let him in again: that costs stamina.</summary>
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

    /// <summary>Beginners get up again as often as they need to; later it has its price, and its limit.</summary>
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

    /// <summary>How often one fails elsewhere is nobody's question.</summary>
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
