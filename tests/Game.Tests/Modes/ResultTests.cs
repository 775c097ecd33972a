/*
 * Checks the screens that follow a battle, without playing it. Each test fills the account first,
 * then Fight loads a mode, ends it at once and waits for the pause, and finally the test opens the
 * result panel itself and fills it with chosen values. The table of results links each scene to
 * its panel and to the call that fills it, and also provides the cases of the first test. The
 * buttons, texts and bars are then searched among what is visible on the panel.
 */
namespace Eightfold.Tests;

public sealed class ResultTests : IDisposable
{
    private static readonly FullReward Won = new() { Rewards = [new Resource(TypeResources.Money, (int)MoneyType.Gold, 100)] };

    /// <summary>
    /// The panels have different methods and parameters, so each entry casts to its own type, and a
    /// wrong pair fails with an exception. Modes is made from the keys, so a new entry is tested
    /// without further changes.
    /// </summary>
    private static readonly Dictionary<SceneName, (MainMenuPanelType Panel, Action<MainMenuUGUIBase, ManagerModeBase> Show)> Results = new()
    {
        [SceneName.gameplayPVEMode] =
            (MainMenuPanelType.BattleResultPopup, (panel, battle) => ((ModuleUIBattleResult)panel).ShowWin((ManagerStageMode)battle, isFirstWin: false, Won)),
        [SceneName.gameplayTowerMode] = (MainMenuPanelType.DailyDungeonResult, ShowWin),
        [SceneName.gameplayDailyDungeonMode] = (MainMenuPanelType.DailyDungeonResult, ShowWin),
        [SceneName.gameplayEventExpeditionMode] = (MainMenuPanelType.BattleResultPopupEventExpedition, ShowWin),
        [SceneName.gameplaySurvival2Mode] = (MainMenuPanelType.Survival2Result,
            (panel, battle) => ((ModuleUISurvival2Result)panel).ShowWin((ManagerSurvival2Mode)battle, Won, canNextWave: false)),
        [SceneName.gameplayBossTrialMode] = (MainMenuPanelType.EventTrialBossBattleResult, (panel, battle) => ((ModuleUIEventTrialBossBattleResult)panel).Show(
            (ManagerBossTrial)battle, "", EventBossTrialData.Of(PlayerContext.Local, DifficultLevel.Normal)!, new CompleteTrialBoss(), Won)),
        [SceneName.gameplaySurvivalMode] =
            (MainMenuPanelType.SurvivalBattleResult, (panel, _) => ((ModuleUISurvivalResult)panel).Show(new SurvivalInfoMessage(), Won)),
        [SceneName.gameplayTryCostume] =
            (MainMenuPanelType.TryCostumeResult, (panel, battle) => ((ModuleUITryCostumeResult)panel).ShowWin((ManagerTryCostumeMode)battle)),
    };

    private readonly GameWorld _world = new();

    public static TheoryData<SceneName> Modes => [.. Results.Keys];

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Opens each result screen with every announcement that a battle, a purchase and an ad can cause. After these, the
    /// player has to be able to return home.
    /// </summary>
    [Theory]
    [MemberData(nameof(Modes))]
    public void NobodyIsStuckOnAResult(SceneName mode)
    {
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_COMPLETE };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        // The window from 0 to 2,000,000 contains the server time set above, so the event is
        // running when its data are requested.
        DataAccountPlayer.PlayerEventTimes.EventTimes[GameEventType.EVENT_BOSS_TRIAL] = new EventTime
        {
            EventType = GameEventType.EVENT_BOSS_TRIAL, DataId = 1, StartTime = 0, EndTime = 2_000_000
        };
        var battle = Fight(mode, isWin: true);
        var (result, show) = Results[mode];
        // The result has to be open before the announcements below, so that they appear while it
        // is shown, as after a real battle.
        show(Panels.OpenPopupAndCloseParent(result)!, battle);
        ResourcesUtil.Instance.AddResource(TypeResources.HeroExp, 0, 100_000);
        // The account owns heroes 0 and 1, so hero 2 is a new one.
        ResourcesUtil.Instance.AddResource(TypeResources.Hero, 2, 1);
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.AccountExp, 1000));
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.VipPoint, 700));
        VipSignals.VipIaaIncreaseLevel.Post(1);
        PopupManager_uGUI.Instance.ShowRewardPopup(null, [.. Won.Rewards]);

        // Collects the panels that were closed on the way, for the message of a failure.
        List<MainMenuPanelType> told = [];
        // Allows 60 rounds of 30 frames, so a panel that keeps coming back makes the test fail
        // instead of hang.
        for (var half = 0; half < 60 && ManagerModeBase.Instance is not null; half++)
        {
            _world.Step(30);
            // The menu's panels can disappear together with the battle, and then there is nothing
            // left to close.
            if (Panels.OrNull() is not { } panels) break;
            if (panels.CurrentWindow == result)
            {
                // The home buttons have different names, but share this beginning. On a covered
                // result they aren't clicked, as the player couldn't reach them either.
                foreach (var home in MenuScene.Seen<Button>(panels.GetCurrentPanel()!.Object).Where(button => button.Name.StartsWith("home"))) home.Click();
            }
            else
            {
                told.Add(panels.CurrentWindow);
                // Anything above the result is closed like a player would do it, by going back.
                panels.BackGlobalWindow();
            }
        }
        Assert.True(ManagerModeBase.Instance is null, $"{Panels.CurrentWindow} doesn't close, after {string.Join(' ', told)}");
    }

    /// <summary>The golden button leads either to the upgrades or to the other maps.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADefeatHasOneMainWay(bool leadsOn)
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_COMPLETE };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        var battle = Fight(SceneName.gameplayEventExpeditionMode, isWin: false);
        var result = (ModuleUIDailyDungeonResult)Panels.OpenPopupAndCloseParent(MainMenuPanelType.BattleResultPopupEventExpedition)!;
        // The last argument is the action that leads on. Without it, the golden button has to be
        // another one.
        result.ShowLose(battle, "", 1, new Money(MoneyType.Stamina, 0), leadsOn ? battle.BackMenu : null);
        // Single also fails if there are two default buttons or none, so exactly one golden button
        // is proven before its name is compared.
        Assert.Equal(leadsOn, Assert.Single(MenuScene.Seen<Button>(result.Object), button => button.IsDefault).Name == "nextButton");
    }

    /// <summary>
    /// Level 60 is the limit for hero and account. At 59 the gains of 2268 and 90 are shown, at 60
    /// "max" replaces both, although the reward is the same.
    /// </summary>
    [Theory]
    [InlineData(59, 59, "+2,268", "+90")]
    [InlineData(60, 60, "max", "max")]
    public void WhoIsFullyGrownLearnsNothingMore(int hero, int account, string heroLearns, string accountLearns)
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_COMPLETE, Level = account };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Level = hero }] };
        // The advert is offered only after this stage. Without the victory, the button would be
        // missing at level 59 too.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [Loaders.StageResultAds.Get()!.RequiredStage] = 1 } };
        var battle = (ManagerStageMode)Fight(SceneName.gameplayPVEMode, isWin: true);
        var result = (ModuleUIBattleResult)Panels.OpenPopupAndCloseParent(MainMenuPanelType.BattleResultPopup)!;
        result.ShowWin(battle, isFirstWin: false, new FullReward
        {
            Rewards = [new Resource(TypeResources.HeroExp, 0, 2268), new Resource(TypeResources.Money, (int)MoneyType.AccountExp, 90)],
        });
        _world.Step(150);
        var (texts, isGrown) = (MenuScene.Seen<Text>(result.Object), hero == 60);
        // The expected order is hero first, then account. Leading # characters belong to the
        // display and are cut off.
        Assert.Equal([heroLearns, accountLearns], texts.Where(text => text.Name == "gained").Select(text => text.Content.TrimStart('#')));
        Assert.Equal([isGrown, isGrown], MenuScene.Seen<ProgressBar>(result.Object).Select(bar => bar.Fill == 1));
        Assert.Equal(!isGrown, MenuScene.Seen<Button>(result.Object).Exists(button => button.Name == "expAdvert"));
    }

    /// <summary>
    /// Returns the battle when it is finished and the game paused. Account data have to be set
    /// before the call, as loading the scene may read them.
    /// </summary>
    private ManagerModeBase Fight(SceneName mode, bool isWin)
    {
        World.Scenes.Load(mode.ToString());
        // A battle can be finished only once it is running, which takes some frames after loading.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var battle = ManagerModeBase.Instance!;
        battle.Finish(isWin);
        _world.StepUntil(() => GameApp.IsGamePause);
        return battle;
    }

    /// <summary>
    /// Shared by the modes whose panels can be cast to ModuleUIDailyDungeonResult. Going home is
    /// passed in as an action, which is what ends the battle in the test.
    /// </summary>
    private static void ShowWin(MainMenuUGUIBase panel, ManagerModeBase battle) =>
        ((ModuleUIDailyDungeonResult)panel).ShowWin(battle, "", 1, new Money(MoneyType.Stamina, 5), Won, battle.BackMenu, requestDouble: null);
}
