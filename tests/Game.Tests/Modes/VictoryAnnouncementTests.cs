namespace Eightfold.Tests;

public sealed class VictoryAnnouncementTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Announcements appear one after the other. A repeated victory has none.</summary>
    [Theory]
    [InlineData(true, "FeatureUnlocked StarterPack")]
    [InlineData(false, "")]
    public void OnlyFirstVictoryIsAnnounced(bool isFirst, string expected)
    {
        var stage = AssetPaths.StarterPackData.Get()!.Packs[0].Condition.ConditionValue;
        Assert.Equal(expected, WinAndGetAnnouncements(stage, isFirst,
            new ServerFeature { FeatureId = FeatureType.TOWER, State = ServerFeatureState.OPEN_BY_CAMPAIGN, RequiredStageId = stage }));
    }

    /// <summary>
    /// The victory that unlocks a hero announces him once, provided that he is available to players. The popup leads to
    /// other screens, so it waits until the player has left the battle.
    /// </summary>
    [Theory]
    [InlineData(true, ServerFeatureState.OPEN, "RudevavUnlockHeroPopup")]
    [InlineData(false, ServerFeatureState.OPEN, "")]
    [InlineData(true, ServerFeatureState.HIDE, "")]
    public void UnlockedHeroIsAnnouncedAfterBattle(bool isFirst, ServerFeatureState state, string expected)
    {
        Assert.Equal("",
            WinAndGetAnnouncements(HeroStages.GetUnlockingStage(6, DataAccountPlayer.Rules), isFirst,
                new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = state }));
        ManagerModeBase.Instance!.ReturnToHub();
        _world.StepUntil(() => HubScene.Instance is not null);
        Assert.Equal(expected, CloseAnnouncements());
    }

    /// <summary>
    /// After a connection loss, the player is on the title screen, from which the popup couldn't lead anywhere. It
    /// appears later. Rewards for purchases can't be claimed there either.
    /// </summary>
    [Fact]
    public void AnnouncementsWaitOnTitleScreen()
    {
        Win(HeroStages.GetUnlockingStage(6, DataAccountPlayer.Rules), isFirst: true,
            new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = ServerFeatureState.OPEN });
        DataAccountPlayer.Account.Info.Money[MoneyType.VipPoint] = 700;
        ModuleUIVipPointRewards.QueueAfterPurchase(700);
        SceneHelper.ReturnToTitle();
        _world.StepUntil(() => SceneManager.Instance.CurrentScene == SceneName.loadingMenu);
        _world.Step(60);
        Assert.Single(PlayerLocalData.Instance.PendingPopups);
        Assert.True(Panels!.FindCreatedPanel(PanelType.VipPointProgress) == null);
    }

    /// <summary>The popup leads to a try-out battle or to the hero screen.</summary>
    [Theory]
    [InlineData("goButton")]
    [InlineData("getButton")]
    [InlineData("getButton", true)]
    public void AnnouncementLeadsToHero(string button, bool visitsHero = false)
    {
        Win(HeroStages.GetUnlockingStage(6, DataAccountPlayer.Rules), isFirst: true,
            new ServerFeature { FeatureId = FeatureType.HERO_SEVEN, State = ServerFeatureState.OPEN });
        ManagerModeBase.Instance!.ReturnToHub();
        _world.StepUntil(() => Panels.OrNull()?.GetCurrentPanel() is ModuleUIUnlockHero);
        Panels!.GetCurrentPanel()!.Object.Child(button)!.Get<Button>()!.Click();
        if (button == "goButton") _world.StepUntil(() => ManagerModeBase.Instance is ManagerTryCostumeMode { PlayerTeam: not null });
        else
        {
            _world.StepUntil(() => Panels.OrNull()?.CurrentPanel == PanelType.CharacterSelectScreen);
            // A player who gets the hero there returns to the home screen.
            ResourcesUtil.Instance.AddResource(ResourceType.Hero, 6, 1);
            _world.StepUntil(() => Panels!.CurrentPanel == PanelType.ReceiveHeroPopup);
            _world.Step(120);
            var popup = (NewHeroPopup)Panels!.GetCurrentPanel()!;
            if (visitsHero) popup.Meet();
            else popup.Close();
            _world.Step(120);
            // The button for visiting the hero keeps the player on the hero screen.
            Assert.Equal(visitsHero ? PanelType.CharacterSelectScreen : PanelType.MainScreen, Panels!.CurrentPanel);
        }
    }

    private static PanelManager? Panels => MainMenuCanvas.Instance?.Panels;

    private void Win(int stage, bool isFirst, ServerFeature feature)
    {
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.CompletedStep };
        DataAccountPlayer.PlayerStarterPack = new PlayerStarterPack { StartTime = 1_000_000 };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [feature];
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        BattleSignals.StageWon.Post(new StageWon(stage, isFirst));
    }

    private string WinAndGetAnnouncements(int stage, bool isFirst, ServerFeature feature)
    {
        Win(stage, isFirst, feature);
        return CloseAnnouncements();
    }

    private string CloseAnnouncements()
    {
        var announcements = new List<PanelType>();
        for (var i = 0; i < 20; i++)
        {
            _world.Step(30);
            if (Panels!.GetCurrentPanel() is not { CanClose: true } popup || popup.WindowType == PanelType.MainScreen) continue;
            announcements.Add(popup.WindowType);
            popup.Close();
        }
        return string.Join(' ', announcements);
    }
}
