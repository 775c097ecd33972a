using System.Numerics;

namespace Eightfold;

/// <summary>The battle of a stage of the campaign: won when nobody is left of those who were to come.</summary>
public sealed class ManagerPVEMode : ManagerModeBase
{
    private const int BossStage = 9;

    /// <summary>The victory is enjoyed for a moment before the result covers it.</summary>
    private const float SecondsToResult = 1.3f;

    private ManagerMapPVE _map = null!;
    private int _enemiesLeft;
    private int _revives;

    /// <summary>What it takes to be let in.</summary>
    public Money Entry => new(MoneyType.Stamina, Stage.StaminaCost);

    /// <summary>What the stage asks and gives.</summary>
    public StageReward Stage { get; private set; } = null!;

    public StageQuests Quests { get; private set; } = null!;

    /// <summary>What each hero has done so far.</summary>
    public Dictionary<PlayerController, BattleEndTracking> Deeds { get; } = [];

    /// <summary>The arenas of the map in which somebody waits.</summary>
    public List<ManagerTurnSpawnEnemy> Zones { get; private set; } = [];

    /// <summary>Every arena that was entered is cleared.</summary>
    public override bool IsWayFree => Zones.TrueForAll(zone => zone.IsStarted == zone.IsFinish);

    public static int FullStageId => CampaignHelper.CollapseStageId(HandOver.MapId, HandOver.StageId, HandOver.TypeLevelMap);

    protected override Vector3 PosStartPlayer => _map.PosStartPlayer;

    private static DataSceneManager HandOver => DataSceneManager.Instance;

    private static ReviveConfig Rules => Loaders.CampaignConfig.Get()!.ReviveConfig;

    private static CampaignHandler? Server => NetworkController.CampaignHandler;

    /// <summary>Back to the hub, which opens what comes next.</summary>
    public void NextToMap()
    {
        SceneManager.Instance.EventChangeScene = IsWinGame ? TypeEventScene.OpenStage : TypeEventScene.OpenMap;
        BackMenu();
    }

    /// <summary>The server has to let him in again: that costs stamina.</summary>
    public override void ReplayGame()
    {
        if (ResourcesUtil.Instance.IsEnough(Entry)) Server?.StartCampaign(FullStageId, isWatchAds: false);
        else AndroidUtils.ShowToast(
            UtilityGame.Format("warning_not_enough_resource".Localize(), UtilityGame.GetLocalizeFromType(TypeResources.Money, (int)MoneyType.Stamina)));
    }

    public override void BattleEndTrackingUpdate(BattleEndTrackingParam param, int value = 0)
    {
        var hero = UserInGame.CurrentController;
        if (!Deeds.TryGetValue(hero, out var deeds)) Deeds[hero] = deeds = new BattleEndTracking(HandOver.BattleId, FullStageId, hero);
        deeds.ParamUpdate(param, value);
    }

    protected override void OnCreated()
    {
        // The scene can also be tried by itself: then it is the first stage.
        if (HandOver.Map is null) HandOver.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        base.OnCreated();
        CampaignSignals.CompleteCampaign.Listen(this, OnCompleteCampaign);
        CampaignSignals.LoseCampaign.Listen(this, () => OpenResult().ShowLose(this));
        CampaignSignals.ReviveCampaign.Listen(this, OnResponseReviveCampaign);
        CampaignSignals.StartCampaign.Listen(this, Restart);
        Stage = Loaders.StageReward.Get(FullStageId)!;
        Quests = new StageQuests(this, Stage.QuestData, DataAccountPlayer.PlayerCampaign?.IsHaveItemHidden(FullStageId) == true);
        SoundManager.Instance.PlayAudioBGM(HandOver.StageId == BossStage ? TypeSoundSE.BossStageBgm : TypeSoundSE.StageBgm);
    }

    protected override void InitMap()
    {
        _map = HandOver.Map!.Create().Get<ManagerMapPVE>()!;
        (Rig.Left, Rig.Right) = (_map.MapLeft, _map.MapRight);
        var waves = MapLevelManager.GetStageSpawn(FullStageId, Trials.CampaignLevelDesign);
        Zones = _map.SpawnPoints.FindAll(zone => zone.IndexSpawn < waves.SpawnPoints.Count);
        foreach (var zone in Zones)
        {
            zone.ListTurnEnemy = waves.SpawnPoints[zone.IndexSpawn];
            _enemiesLeft += zone.ListTurnEnemy.CountEnemy();
        }
        foreach (var enemy in waves.EnemyIds) SmartPool.Instance.Preload(((EnemyIdEnum)enemy).Template(), 1);
    }

    protected override void OnEnemyDie(EnemyController enemy)
    {
        base.OnEnemyDie(enemy);
        if (!enemy.DontCountDie && --_enemiesLeft <= 0) Finish(isWin: true);
    }

    protected override void WinGame()
    {
        SendTracking();
        Start(Complete());
    }

    private IEnumerator<Wait> Complete()
    {
        yield return Wait.RealSeconds(SecondsToResult);
        // The menus that follow want the newest content.
        yield return Wait.For(() => !AssetBundleController.Instance.IsDownloadingAsset);
        Server?.CompleteCampaign(Report());
    }

    /// <summary>Beginners get up again as often as they need to; later it has its price, and its limit.</summary>
    protected override void LoseGame()
    {
        var isFree = TutorialManager.IsReviveFree;
        if (!isFree && _revives >= Rules.ReviveLimit) GiveUp();
        else ((ModuleUIRevive)MainCanvas.ControllerPanel.OpenPopupAndKeepParent(MainMenuPanelType.RevivePopup)!).Show(
            Rules, isFree, accept: isFree ? RevivePlayer : () => Server?.ReviveCampaign(FullStageId), decline: GiveUp);
    }

    private void GiveUp()
    {
        SendTracking();
        Server?.LoseCampaign(Report());
    }

    private void SendTracking()
    {
        foreach (var deeds in Deeds.Values) deeds.Send("story", IsWinGame, _revives);
    }

    private void RevivePlayer()
    {
        _revives++;
        ReviveAllHero(Rules.HpPercent);
        // A late flame or shot may have felled the last enemy after him.
        if (_enemiesLeft <= 0) Finish(isWin: true);
    }

    private void OnResponseReviveCampaign(LogicCode code)
    {
        if (code != LogicCode.SUCCESS)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(code, GiveUp);
            return;
        }
        ResourcesUtil.Instance.SubCost(Rules.CostRevive);
        RevivePlayer();
    }

    private void OnCompleteCampaign(FullReward reward)
    {
        var isFirst = DataAccountPlayer.PlayerCampaign?.IsPassStage(FullStageId) == false;
        OpenResult().ShowWin(this, isFirst, reward);
        ResourcesUtil.Instance.AddFullReward(reward);
        ResourcesUtil.Instance.AddCompleteCampaign(FullStageId, Quests.StarBitMask);
        if (isFirst) AnnounceFeatures();
        // One victory is one step.
        TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN12);
        TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN11);
    }

    /// <summary>What this stage opens for those who win it.</summary>
    private static void AnnounceFeatures()
    {
        var popups = PopupManager_uGUI.Instance;
        foreach (var feature in DataAccountPlayer.ServerFeatureManager.ServerFeatures)
            if (feature.State == ServerFeatureState.OPEN_BY_CAMPAIGN && feature.StageCampaignRequired == FullStageId)
                popups.QueueShowPopup(MainMenuPanelType.AutoUnlockFeature, () => popups.OpenModuleUnlockFeature(feature.FeatureId));
    }

    private ModuleUIBattleResult OpenResult()
    {
        ShowAids(false);
        return (ModuleUIBattleResult)MainCanvas.ControllerPanel.OpenPopupAndCloseParent(MainMenuPanelType.BattleResultPopup)!;
    }

    private void Restart(StartCampaignInBound answer)
    {
        if (!answer.IsSuccess) PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        else if (TryLeave())
        {
            ResourcesUtil.Instance.SubCost(Entry);
            MapLevelManager.Instance.StartStage(FullStageId, answer.BattleId);
        }
    }

    private CompleteCampaignMessage Report() => new()
    {
        StageId = FullStageId,
        StarBitMask = IsWinGame ? Quests.StarBitMask : 0,
        ListHero = UserInGame.DataPlay.ListPlayerHero.ConvertAll(hero => hero.HeroId),
        EnemyKilled = EnemyKilled,
        HighestCombo = Math.Max(MaxCombo, DataAccountPlayer.PlayerStatistics?.HighestCombo ?? 0),
        InGameStatisticsMessage = new InGameStatisticsMessage
        {
            HeroStatistics = UserInGame.Controllers.ConvertAll(hero => new InGameHeroStatistic
            {
                HeroID = hero.Id, HealthPercent = (int)(hero.Stat.Health.Percent * 100),
                SkillCount = hero.PlayerActionController.SkillCount, DashAttackCount = hero.PlayerActionController.DashAttackCount,
            }),
            EnemyKillByDashAttack = Quests.KillsBy(DamageSource.DashAttack),
            EnemyKillBySkill = Quests.KillsBy(DamageSource.Skill),
            MatchDuration = TotalTimePlay,
            NumberSwitchHero = SwitchPlayer.NumberSwitchHero,
        },
    };
}
