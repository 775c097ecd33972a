namespace Eightfold;

/// <summary>The battle of a stage of the campaign.</summary>
public sealed class ManagerPVEMode : ManagerModeBase
{
    /// <summary>From one message of the piggy banks to the next.</summary>
    private const float SecondsToSavings = 0.3f;

    /// <inheritdoc cref="SecondsToSavings"/>
    private const float SavingsSeconds = 1.35f;

    /// <summary>The result is read first.</summary>
    private const float SecondsToPacks = 3;

    private bool _isBuffed;

    /// <summary>The next battle is fought with the <see cref="BuffCards"/>: an advert was watched for it. Once: a retry is never that easy.</summary>
    public static bool IsBuff { get; set; }

    /// <summary>What it takes to be let in.</summary>
    public Money Entry => DataAccountPlayer.PlayerCampaign?.EntryTo(Stage) ?? new Money(MoneyType.Stamina, Stage.StaminaCost);

    /// <summary>What the stage asks and gives.</summary>
    public StageReward Stage { get; private set; } = null!;

    public StageQuests Quests { get; private set; } = null!;

    public static int FullStageId => HandOver.FullStageId;

    /// <summary>What is hidden in the stage was never found.</summary>
    public static bool IsRewardHidden => DataAccountPlayer.PlayerCampaign?.IsHaveItemHidden(FullStageId) != true;

    protected override StageSpawn Waves => MapLevelManager.GetStageSpawn(FullStageId, Trials.CampaignLevelDesign);

    protected override IEnumerable<Resource> Spoils =>
        StageCampaignRewardData.Find(FullStageId, Trials.StageRewards(), DataAccountPlayer.Rules).Spoils(isFirst: DataAccountPlayer.PlayerCampaign?.IsPassStage(FullStageId) == false, DataAccountPlayer.PlayerHeroes ?? new PlayerHeroes());

    protected override string TrackingName => "story";

    /// <summary>What makes the heroes stronger in this battle; none if no advert was watched for it.</summary>
    public BuffCards? BuffCards => _isBuffed ? Loaders.BuffCardCampaignData.Get() : null;

    protected override Modifier? Buff => BuffCards?.GetModifier();

    private static ReviveConfig Rules => Loaders.CampaignConfig.Get()!.ReviveConfig;

    /// <summary>Back to the hub, which opens what comes next.</summary>
    public void NextToMap()
    {
        if (!TutorialManagerNew.IsAwaitedAtHome) SceneManager.Instance.EventChangeScene = IsWinGame ? TypeEventScene.OpenStage : TypeEventScene.OpenMap;
        BackMenu();
    }

    /// <summary>The server has to let him in again: that costs stamina.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(Entry)) CampaignHandler.StartCampaign(FullStageId, isWatchAds: false, Restart);
        else AndroidUtils.ShowToast(UtilityGame.NotEnough(MoneyType.Stamina));
    }

    protected override void OnCreated()
    {
        (_isBuffed, IsBuff) = (IsBuff, false);
        // The scene can also be tried by itself: then it is the first stage.
        if (HandOver.Map is null) HandOver.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        Stage = Loaders.StageReward.Get(FullStageId)!;
        base.OnCreated();
        foreach (var (trap, arena) in Stage.Traps) Map.SetTrap(trap, arena);
        Quests = new StageQuests(this, Stage.QuestData, isBoxFound: !IsRewardHidden);
        if (IsRewardHidden && Stage.HiddenReward.Count > 0) Map.HideBox(HandOver.StageId);
    }

    protected override void BeforeSlowmotion(bool isWin)
    {
        if (isWin) Start(ShowSavings());
    }

    protected override void WinGame()
    {
        SendTracking();
        Start(Complete());
    }

    private static IEnumerator<Wait> ShowSavings()
    {
        foreach (var bank in PiggyBank.All)
        {
            if (bank.Gain(Buyer.Player, FullStageId) is not { } gain) continue;
            yield return Wait.RealSeconds(SecondsToSavings);
            PopupManager_uGUI.Instance.OpenToastOnTop(bank.Tell(gain), SavingsSeconds);
            yield return Wait.RealSeconds(SavingsSeconds);
        }
    }

    private IEnumerator<Wait> Complete()
    {
        yield return Wait.RealSeconds(SecondsToResult);
        // The menus that follow want the newest content.
        yield return Wait.For(() => !AssetBundleController.Instance.IsDownloadingAsset);
        CampaignHandler.CompleteCampaign(Report(), OnCompleteCampaign, refused: BackMenu);
    }

    /// <summary>Beginners get up again as often as they need to; later it has its price, and its limit.</summary>
    protected override void LoseGame()
    {
        TutorialManager.EndFight(isWon: false);
        var isFree = TutorialManager.IsReviveFree;
        if (!isFree && ReviveNumber >= Rules.ReviveLimit) GiveUp();
        else MainMenuCanvas.Open<ModuleUIRevive>(MainMenuPanelType.RevivePopup)!.Show(
            Rules, isFree, accept: isFree ? RevivePlayer : () => Revive(isWatchAds: false), acceptForAdvert: isSkipAds => Revive(isWatchAds: true, isSkipAds), decline: GiveUp);
    }

    private void GiveUp()
    {
        SendTracking();
        CampaignHandler.LoseCampaign(Report(), () => OpenResult().ShowLose(this), refused: BackMenu);
    }

    private void Revive(bool isWatchAds, bool isSkipAds = false) => CampaignHandler.ReviveCampaign(FullStageId, isWatchAds, isSkipAds, RevivePlayer, refused: GiveUp);

    private void RevivePlayer()
    {
        TutorialManager.StandUp();
        RevivePlayer(Rules.HpPercent);
    }

    private void OnCompleteCampaign(FullReward reward)
    {
        var isFirst = DataAccountPlayer.PlayerCampaign?.IsPassStage(FullStageId) == false;
        OpenResult().ShowWin(this, isFirst, reward);
        if (isFirst)
        {
            GameTracking.SetProperty("stage_max", FullStageId);
            AnnounceFeatures();
            if (FullStageId == Loaders.StarterPackData.Get()!.Packs[0].Condition.ConditionValue) After(Wait.RealSeconds(SecondsToPacks), OfferPacks);
        }
        TutorialManager.EndFight(isWon: true);
        // One victory is one step.
        TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN12);
        TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN11);
    }

    /// <summary>The server has begun the offer with this victory.</summary>
    private static void OfferPacks()
    {
        if (PurchaseFamily.StarterPacks.IsOffered(Buyer.Player))
            PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.StarterPack, () => MainMenuCanvas.Open<ModuleUIOffers>(MainMenuPanelType.StarterPack));
    }

    /// <summary>What this stage opens for those who win it.</summary>
    private static void AnnounceFeatures()
    {
        foreach (var feature in DataAccountPlayer.ServerFeatureManager.ServerFeatures)
        {
            if (feature.State != ServerFeatureState.OPEN_BY_CAMPAIGN || feature.StageCampaignRequired != FullStageId) continue;
            // For each player it begins only now.
            if (feature.FeatureId == FeatureType.PET_BINGO) AccountDataHandler.GetPlayerData(PlayerDataType.PET_BINGO);
            ModuleUIUnlockFeature.Queue(feature.FeatureId);
        }
    }

    private ModuleUIBattleResult OpenResult()
    {
        ShowAids(false);
        return (ModuleUIBattleResult)MainCanvas.ControllerPanel.OpenPopupAndCloseParent(MainMenuPanelType.BattleResultPopup)!;
    }

    private void Restart(long battleId)
    {
        if (TryLeave()) MapLevelManager.Instance.StartStage(FullStageId, battleId);
    }

    private CompleteCampaignMessage Report() => new()
    {
        StageId = FullStageId,
        StarBitMask = IsWinGame ? Quests.StarBitMask : 0,
        ListHero = UserInGame.DataPlay.ListPlayerHero.ConvertAll(hero => hero.HeroId),
        EnemyKilled = Statistics.EnemyKilled,
        HighestCombo = Math.Max(Statistics.MaxCombo, DataAccountPlayer.PlayerStatistics?.HighestCombo ?? 0),
        InGameStatisticsMessage = Statistics.Report(),
        DataId = IsWinGame ? Trials.StageRewards() : 0,
    };
}
