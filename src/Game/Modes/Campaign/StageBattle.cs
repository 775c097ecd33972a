namespace Eightfold;

/// <summary>Battle of a stage in any land, with star quests, revival and result screen.</summary>
public abstract class StageBattle : ManagerModeBase
{
    public override Money EntryPrice => Land.EntryCostOf(StageRules, DataAccountPlayer.Account);

    /// <summary>Requirements, quests and rewards of the stage.</summary>
    public StageDefinition StageRules { get; private set; } = null!;

    public StageQuests Quests { get; private set; } = null!;

    public static int FullStageId => BattleParameters.FullStageId;

    public static Land Land => BattleParameters.Land;

    protected override StageSpawn Waves => CurrentStage.Waves!;

    protected override IEnumerable<Resource> GuaranteedRewards => Land.GetRewards(PlayerContext.Local, new(FullStageId), AbTests.StageRewardVariant);

    protected override GameEventType? Event => Land.Event?.Type;

    protected override string AnalyticsName => "story";

    /// <summary>Stage that is used if developers start the scene directly.</summary>
    protected virtual LandStage TestStage => CampaignConfig.FirstStageId;

    /// <summary>Whether the player has found the stage's hidden item in an earlier battle.</summary>
    protected virtual bool IsHiddenRewardFound => false;

    private static LandStage CurrentStage => new(Land, FullStageId);

    private static ReviveConfig ReviveRules => Land.Config.ReviveConfig;

    /// <summary>Returns to the hub and opens the land's map, with the next stage after a victory.</summary>
    public void ReturnToMap()
    {
        if (!TutorialManagerNew.IsStepInBag) SceneManager.Instance.PendingHubScreen = HasWon ? Land.ReturnScreens.Won : Land.ReturnScreens.Lost;
        ReturnToHub();
    }

    /// <summary>Requests a new entry from the server, which costs stamina again.</summary>
    public override void Restart()
    {
        if (ResourcesUtil.Instance.CanAfford(EntryPrice)) CampaignHandler.StartStage(CurrentStage, hasWatchedAd: false, Restart);
        else Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        if (BattleParameters.Map is null) TestStage.SelectForBattle(battleId: 0);
        StageRules = CurrentStage.Rules!;
        base.OnCreated();
        foreach (var (trap, arena) in StageRules.Traps) Map.PlaceTrap(trap, arena);
        Quests = new StageQuests(this, StageRules.Quests, IsHiddenRewardFound);
    }

    protected override void ShowResult() => CampaignHandler.ReportVictory(CreateReport(), ShowVictory, refused: ReturnToHub);

    /// <summary>Offers a revival. It is free and unlimited in the tutorial, otherwise paid and limited.</summary>
    protected override void OnLost()
    {
        TutorialManager.OnFightEnded(isWon: false);
        var isFree = TutorialManager.AreRevivalsFree;
        if (!isFree && ReviveCount >= ReviveRules.MaxRevivals) GiveUp();
        else MainMenuCanvas.Open<ReviveOfferPopup>(PanelType.RevivePopup)!.Show(
            ReviveRules, isFree, accept: isFree ? ReviveHeroes : () => Revive(hasWatchedAd: false),
            acceptForAd: isAdSkipped => Revive(hasWatchedAd: true, isAdSkipped), decline: GiveUp);
    }

    private void GiveUp()
    {
        LogBattleEnd();
        Track(AnalyticsEvents.StageFail);
        CampaignHandler.ReportDefeat(CreateReport(), () => OpenResult().ShowLose(this), refused: ReturnToHub);
    }

    private void Revive(bool hasWatchedAd, bool isAdSkipped = false) => CampaignHandler.PayForRevival(CurrentStage, hasWatchedAd, isAdSkipped, () =>
    {
        Track(AnalyticsEvents.StageRestart);
        ReviveHeroes();
    }, refused: GiveUp);

    private void ReviveHeroes()
    {
        TutorialManager.OnRevived();
        ReviveHeroes(ReviveRules.HealthFraction);
    }

    private void ShowVictory(FullReward reward)
    {
        var isFirstVictory = Land.StarProgress?.QuestMasks.IsCleared(FullStageId) == false;
        OpenResult().ShowWin(this, isFirstVictory, reward);
        if (isFirstVictory) StageAnalytics.TrackFirstVictory(FullStageId, Land.Config.GetNextStageId(FullStageId));
    }

    private StageResultScreen OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<StageResultScreen>(PanelType.BattleResultPopup)!;
    }

    private void Restart(long battleId)
    {
        if (!TryBeginLeaving()) return;
        Track(AnalyticsEvents.StageRestart);
        MapLevelManager.Instance.StartStage(CurrentStage, battleId);
    }

    /// <summary>Sends an analytics event, but only for stages of the campaign.</summary>
    private void Track(AnalyticsEvent analyticsEvent)
    {
        if (Land == Land.Campaign) StageAnalytics.Track(analyticsEvent, FullStageId);
    }

    private BattleResultMessage CreateReport() => new()
    {
        Land = Land,
        StageId = FullStageId,
        StarMask = HasWon ? Quests.StarBitMask : 0,
        HeroIds = PlayerTeam.Data.HeroIds,
        KillsByEnemy = Statistics.KillsByEnemyId,
        HighestCombo = Statistics.AllTimeHighestCombo,
        Statistics = Statistics.CreateReport(),
        RewardVariant = HasWon ? AbTests.StageRewardVariant : 0,
    };
}
