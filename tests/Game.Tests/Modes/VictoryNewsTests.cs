namespace Eightfold.Tests;

public sealed class VictoryNewsTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Announcements appear one after the other. A repeated victory has none.</summary>
    [Theory]
    [InlineData(true, "AutoUnlockFeature StarterPack")]
    [InlineData(false, "")]
    public void AFirstVictoryIsNews(bool isFirst, string expected)
    {
        var stage = Loaders.StarterPackData.Get()!.Packs[0].Condition.ConditionValue;
        Assert.Equal(expected, NewsOf(stage, isFirst,
            new ServerFeature { FeatureId = FeatureType.TOWER, State = ServerFeatureState.OPEN_BY_CAMPAIGN, StageCampaignRequired = stage }));
    }

    /// <summary>
    /// The victory that unlocks a hero announces him once, provided that he is available to players. The popup leads to
    /// other screens, so it waits until the player has left the battle.
    /// </summary>
    [Theory]
    [InlineData(true, ServerFeatureState.OPEN, "RudevavUnlockHeroPopup")]
    [InlineData(false, ServerFeatureState.OPEN, "")]
    [InlineData(true, ServerFeatureState.HIDE, "")]
    public void AHeroGreetsAfterTheFirstVictory(bool isFirst, ServerFeatureState state, string expected)
    {
        Assert.Equal("", NewsOf(HeroStages.Of(6, DataAccountPlayer.Rules), isFirst, new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = state }));
        ManagerModeBase.Instance!.BackMenu();
        _world.StepUntil(() => SceneDemo.Instance is not null);
        Assert.Equal(expected, Told());
    }

    /// <summary>
    /// After a connection loss, the player is on the title screen, from which the popup couldn't lead anywhere. It
    /// appears later. Rewards for purchases can't be claimed there either.
    /// </summary>
    [Fact]
    public void NobodyIsGreetedOnTheTitle()
    {
        Win(HeroStages.Of(6, DataAccountPlayer.Rules), isFirst: true,
            new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = ServerFeatureState.OPEN });
        DataAccountPlayer.Account.Info.Money[MoneyType.VipPoint] = 700;
        ModuleUIAccumulationPurchase.QueueAfterPurchase(700);
        SceneHelper.ToSceneLoading();
        _world.StepUntil(() => SceneManager.Instance.CurrentScene == SceneName.loadingMenu);
        _world.Step(60);
        Assert.Single(PlayerLocalData.Instance.PendingPopups);
        Assert.True(Panels!.FindCreatedPanel(MainMenuPanelType.AccumulationPurchase) == null);
    }

    /// <summary>The popup leads to a try-out battle or to the hero screen.</summary>
    [Theory]
    [InlineData("goButton")]
    [InlineData("getButton")]
    [InlineData("getButton", true)]
    public void TheGreetingLeadsToTheHero(string button, bool isMet = false)
    {
        Win(HeroStages.Of(6, DataAccountPlayer.Rules), isFirst: true,
            new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = ServerFeatureState.OPEN });
        ManagerModeBase.Instance!.BackMenu();
        _world.StepUntil(() => Panels.OrNull()?.GetCurrentPanel() is ModuleUIUnlockHero);
        Panels!.GetCurrentPanel()!.Object.Child(button)!.Get<Button>()!.Click();
        if (button == "goButton") _world.StepUntil(() => ManagerModeBase.Instance is ManagerTryCostumeMode { UserInGame: not null });
        else
        {
            _world.StepUntil(() => Panels.OrNull()?.CurrentWindow == MainMenuPanelType.CharacterSelectScreen);
            // A player who gets the hero there returns to the home screen.
            ResourcesUtil.Instance.AddResource(TypeResources.Hero, 6, 1);
            _world.StepUntil(() => Panels!.CurrentWindow == MainMenuPanelType.ReceiveHeroPopup);
            _world.Step(120);
            var news = (ModuleUIReceiveHero)Panels!.GetCurrentPanel()!;
            if (isMet) news.Meet();
            else news.Close();
            _world.Step(120);
            // The button for visiting the hero keeps the player on the hero screen.
            Assert.Equal(isMet ? MainMenuPanelType.CharacterSelectScreen : MainMenuPanelType.MainScreen, Panels!.CurrentWindow);
        }
    }

    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private void Win(int stage, bool isFirst, ServerFeature feature)
    {
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_COMPLETE };
        DataAccountPlayer.PlayerStarterPack = new PlayerStarterPack { StartTime = 1_000_000 };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [feature];
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        BattleSignals.StageWon.Post(new StageWon(stage, isFirst));
    }

    private string NewsOf(int stage, bool isFirst, ServerFeature feature)
    {
        Win(stage, isFirst, feature);
        return Told();
    }

    private string Told()
    {
        var told = new List<MainMenuPanelType>();
        for (var i = 0; i < 20; i++)
        {
            _world.Step(30);
            if (Panels!.GetCurrentPanel() is not { CanClose: true } news || news.WindowType == MainMenuPanelType.MainScreen) continue;
            told.Add(news.WindowType);
            news.Close();
        }
        return string.Join(' ', told);
    }
}
