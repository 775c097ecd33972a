/*
 * Finishes battles of several modes, opens their result screens directly and checks the buttons,
 * the texts and the way back to the hub. Each test fills in the static account data first, then
 * calls PlayBattle, which loads the scene, ends the fight and waits for the pause. Only then does
 * it open a panel through Panels and fill it with the panel's own show method. ResultPanels pairs
 * a mode with its panel and that call, and its keys are also the cases of the first test.
 */
namespace Eightfold.Tests;

public sealed class BattleResultTests : IDisposable
{
    /// <summary>
    /// Shared by several tests, so none of them may change it. The test of doubled rewards creates
    /// its own.
    /// </summary>
    private static readonly FullReward Reward = new() { Resources = [new Resource(ResourceType.Money, (int)MoneyType.Gold, 100)] };

    /// <summary>
    /// The casts tie each panel to its mode: a wrong pair fails with an InvalidCastException. A new
    /// entry becomes a test case by itself.
    /// </summary>
    private static readonly Dictionary<SceneName, (PanelType Panel, Action<MenuPanel, ManagerModeBase> Show)> ResultPanels = new()
    {
        [SceneName.gameplayPVEMode] =
            (PanelType.BattleResultPopup, (panel, battle) => ((StageResultScreen)panel).ShowWin((StageBattle)battle, isFirstWin: false, Reward)),
        [SceneName.gameplayTowerMode] = (PanelType.DungeonOrTowerResult, ShowWin),
        [SceneName.gameplayDailyDungeonMode] = (PanelType.DungeonOrTowerResult, ShowWin),
        [SceneName.gameplayEventExpeditionMode] = (PanelType.ExpeditionBattleResult, ShowWin),
        [SceneName.gameplaySurvival2Mode] = (PanelType.Survival2Result,
            (panel, battle) => ((ModuleUISurvival2Result)panel).ShowWin((ManagerSurvival2Mode)battle, Reward, hasNextWave: false)),
        [SceneName.gameplayBossTrialMode] = (PanelType.EventBossTrialBattleResult, (panel, battle) => ((ModuleUIEventTrialBossBattleResult)panel).Show(
            (ManagerBossTrial)battle, "", EventBossTrialData.FindLatest(PlayerContext.Local, DifficultyLevel.Normal)!, new BossTrialResultMessage(), Reward)),
        [SceneName.gameplaySurvivalMode] =
            (PanelType.SurvivalBattleResult, (panel, _) => ((ModuleUISurvivalResult)panel).Show(new SurvivalRunMessage(), Reward)),
        [SceneName.gameplayTryCostume] =
            (PanelType.TryCostumeResult, (panel, battle) => ((ModuleUITryCostumeResult)panel).ShowWin((ManagerTryCostumeMode)battle)),
    };

    private readonly GameWorld _world = new();

    public static TheoryData<SceneName> Modes => [.. ResultPanels.Keys];

    /// <summary>
    /// Exists only while a scene with the menu canvas is loaded, so it can't be used before
    /// PlayBattle.
    /// </summary>
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Opens each result screen with every announcement that a battle, a purchase and an ad can cause. After these, the
    /// player has to be able to return home.
    /// </summary>
    [Theory]
    [MemberData(nameof(Modes))]
    public void EveryResultCanBeLeft(SceneName mode)
    {
        // Lies within the event's run from 0 to 2,000,000, so that the boss trial counts as open
        // and its data can be found below.
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_BOSS_TRIAL] = new EventRun
        {
            EventType = GameEventType.EVENT_BOSS_TRIAL, DataId = 1, StartTime = 0, EndTime = 2_000_000
        };
        var battle = PlayBattle(mode, isWin: true);
        var (result, show) = ResultPanels[mode];
        show(Panels.OpenInPlace(result)!, battle);
        ResourcesUtil.Instance.AddResource(ResourceType.HeroExp, 0, 100_000);
        // The player owns only heroes 0 and 1, so hero 2 is a new one and not a duplicate.
        ResourcesUtil.Instance.AddResource(ResourceType.Hero, 2, 1);
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.AccountExp, 1000));
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.VipPoint, 700));
        VipSignals.AdVipLevelIncreased.Post(1);
        PopupManager.Instance.ShowRewardPopup(null, [.. Reward.Resources]);

        List<PanelType> shownPanels = [];
        // Up to 60 attempts of 30 frames each, so a screen that reopens forever makes the test
        // fail instead of hang.
        for (var attempt = 0; attempt < 60 && ManagerModeBase.Instance is not null; attempt++)
        {
            _world.Step(30);
            // The panels can disappear together with the battle scene during the step, and then
            // there is nothing left to close.
            if (Panels.OrNull() is not { } panels) break;
            // The result itself has to be left by its home button, which is what the test is
            // about. Whatever covers it is closed with the back key.
            if (panels.CurrentPanel == result)
            {
                foreach (var homeButton in MenuScene.FindActive<Button>(panels.GetCurrentPanel()!.Object).Where(button =>
                    button.Name.StartsWith("home"))) homeButton.Click();
            }
            else
            {
                // Kept for the failure message, which then shows the order in which the
                // announcements came up.
                shownPanels.Add(panels.CurrentPanel);
                panels.GoBack();
            }
        }
        Assert.True(ManagerModeBase.Instance is null, $"{Panels.CurrentPanel} doesn't close, after {string.Join(' ', shownPanels)}");
    }

    /// <summary>The player may have pressed the back key to pause the battle.</summary>
    [Theory]
    [InlineData(SceneName.gameplaySurvivalMode)]
    [InlineData(SceneName.gameplayGuildMode)]
    public void NewResultIgnoresBackKeyAtFirst(SceneName mode)
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        PlayBattle(mode, isWin: true);
        // The guild screen receives an error response, so it also has to be possible to leave it
        // when the server has rejected the result.
        if (mode == SceneName.gameplaySurvivalMode)
            ((ModuleUISurvivalResult)Panels.OpenInPlace(PanelType.SurvivalBattleResult)!).Show(new SurvivalRunMessage(), Reward);
        else
            ((ModuleUIGuildWarBattleResult)Panels.OpenInPlace(PanelType.GuildWarBattleResult)!).Show(
                1, new GuildWarBattleResponse { LogicCode = LogicCode.GUILD_NOT_FOUND });
        Panels.GoBack();
        // Long enough to notice a delayed exit caused by the first key press, and for the screen
        // to start accepting the key. The second press then has to work.
        _world.Step(90);
        Assert.NotNull(ManagerModeBase.Instance);
        Panels.GoBack();
        _world.StepUntil(() => ManagerModeBase.Instance is null);
    }

    /// <summary>The golden button leads either to the upgrades or to the other maps.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DefeatHasOneGoldenButton(bool hasNextButton)
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        var battle = PlayBattle(SceneName.gameplayEventExpeditionMode, isWin: false);
        var result = (ModuleUIDailyDungeonResult)Panels.OpenInPlace(PanelType.ExpeditionBattleResult)!;
        // The callback decides whether there is a next button. With null the screen has to make
        // another button the golden one.
        result.ShowLose(battle, "", 1, new Money(MoneyType.Stamina, 0), hasNextButton ? battle.ReturnToHub : null);
        // Assert.Single fails if no button or more than one is golden, and otherwise returns it,
        // so that its name can be compared.
        Assert.Equal(hasNextButton, Assert.Single(MenuScene.FindActive<Button>(result.Object), button => button.IsDefault).Name == "nextButton");
    }

    /// <summary>Only the campaign leads straight on. In other lands, the player may want to earn the missing stars first.</summary>
    [Theory]
    [InlineData(SceneName.gameplayPVEMode, "nextButton")]
    [InlineData(SceneName.gameplayHeroBoostVidevuLand, "homeButton retryButton nextButton")]
    public void FirstVictoryOffersRetryOutsideCampaign(SceneName mode, string expectedButtons)
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var battle = (StageBattle)PlayBattle(mode, isWin: true);
        var result = (StageResultScreen)Panels.OpenInPlace(PanelType.BattleResultPopup)!;
        result.ShowWin(battle, isFirstWin: true, Reward);
        // Joining the names checks the order of the buttons too, and an additional button would
        // also fail the test.
        Assert.Equal(expectedButtons, string.Join(' ', MenuScene.FindActive<Button>(result.Object.Child("buttons")!).Select(button => button.Name)));
    }

    /// <summary>
    /// Level 60 is the maximum for heroes and accounts alike: one level below, the gains appear as
    /// numbers, and at 60 as "max".
    /// </summary>
    [Theory]
    [InlineData(59, 59, "+2,268", "+90")]
    [InlineData(60, 60, "max", "max")]
    public void ExperienceGainIsShownBelowMaxLevel(int heroLevel, int accountLevel, string expectedHeroGain, string expectedAccountGain)
    {
        // The expected texts, such as the thousands separator in "+2,268", depend on the language.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep, Level = accountLevel };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Level = heroLevel }] };
        // Marks the stage that the ad multipliers require as played. The check for the "expAdvert"
        // button below depends on it.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [AssetPaths.StageResultAdMultipliers.Get()!.RequiredStageId] = 1 } };
        var battle = (StageBattle)PlayBattle(SceneName.gameplayPVEMode, isWin: true);
        var result = (StageResultScreen)Panels.OpenInPlace(PanelType.BattleResultPopup)!;
        result.ShowWin(battle, isFirstWin: false, new FullReward
        {
            Resources = [new Resource(ResourceType.HeroExp, 0, 2268), new Resource(ResourceType.Money, (int)MoneyType.AccountExp, 90)],
        });
        // Lets the screen settle before its texts and bars are read.
        _world.Step(150);
        // One flag is enough for both bars, because hero and account have the same level in each
        // case. Cases with different levels would need two.
        var (texts, isMaxLevel) = (MenuScene.FindActive<Text>(result.Object), heroLevel == 60);
        // The hero's gain has to come first and the account's second. The bars below follow the
        // same pattern, and both have to be exactly full at the maximum level only.
        Assert.Equal([expectedHeroGain, expectedAccountGain], texts.Where(text => text.Name == "gained").Select(text => text.Content));
        Assert.Equal([isMaxLevel, isMaxLevel], MenuScene.FindActive<ProgressBar>(result.Object).Select(bar => bar.Fill == 1));
        Assert.Equal(!isMaxLevel, MenuScene.FindActive<Button>(result.Object).Exists(button => button.Name == "expAdvert"));
    }

    /// <summary>The title shows the heroes' experience, which isn't listed among the rewards.</summary>
    [Fact]
    public void AdDoublesShownExperience()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep, CanSkipAds = true };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var (battle, reward) = (PlayBattle(SceneName.gameplayTowerMode, isWin: true), new FullReward { Resources = [new Resource(ResourceType.HeroExp, 0, 460)] });
        var result = (ModuleUIDailyDungeonResult)Panels.OpenInPlace(PanelType.DungeonOrTowerResult)!;
        // The last argument stands in for the ad and answers at once with the same reward, so no
        // waiting is needed after the click. The title then has to show 460 + 460 = 920.
        result.ShowWin(battle, "Tower", 5, new Money(MoneyType.Stamina, 5), reward, battle.ReturnToHub, (_, doubled, _) => doubled(reward));
        Assert.Contains("+460", result.Object.Child("labelStage")!.Get<Text>()!.Content);
        result.Object.Child("x2RewardBtn")!.Get<Button>()!.Click();
        Assert.Contains("+920", result.Object.Child("labelStage")!.Get<Text>()!.Content);
    }

    /// <summary>
    /// Finishes the battle only once the fight is active, and returns when the game is paused, so
    /// callers can open a result right away. The returned battle stays loaded until a screen or a
    /// test leaves it.
    /// </summary>
    private ManagerModeBase PlayBattle(SceneName mode, bool isWin)
    {
        World.Scenes.Load(mode.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        var battle = ManagerModeBase.Instance!;
        battle.Finish(isWin);
        _world.StepUntil(() => GameApp.IsPaused);
        return battle;
    }

    /// <summary>
    /// Suits the modes whose panels derive from the same dungeon result. Passing ReturnToHub gives
    /// the home button its effect, and without requestDouble no doubling can be requested.
    /// </summary>
    private static void ShowWin(MenuPanel panel, ManagerModeBase battle) =>
        ((ModuleUIDailyDungeonResult)panel).ShowWin(battle, "", 1, new Money(MoneyType.Stamina, 5), Reward, battle.ReturnToHub, requestDouble: null);
}
