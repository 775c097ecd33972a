namespace Eightfold.Tests;

public class StageMapTests
{
    /// <summary>This also applies if the player has just replaced him in the popup of that stage.</summary>
    [Fact]
    public void WhoGoesFirstStandsAtTheNextStage()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(2);
        Assert.Equal(HeroBannerInfo.Of(0).Icon, GetMarkerIcon());

        map.NodeHighest!.Open();
        scene.Step(60);
        DataAccountPlayer.PlayerHeroes.AddOrReplaceFormation(TypeMode.PVEMode, [1]);
        ((ModuleItemStageInfo)scene.Panels.FindCreatedPanel(MainMenuPanelType.StageInfoPopup)!).OnSwitchBTClick();
        scene.Step(60);
        scene.Press(Key.Enter);
        Assert.Equal(HeroBannerInfo.Of(1).Icon, GetMarkerIcon());

        Sprite? GetMarkerIcon() => map.NodeHighest!.Object.Child("pin/hero")!.Get<Image>()!.Sprite;
    }

    /// <summary>In a narrow window, the path must not leave the map. In a very wide one, the stars must not cover it.</summary>
    [Theory]
    [InlineData(960)]
    [InlineData(3840)]
    public void EachStageCanBeChosenInAnyWindow(int width)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        ((NullGraphics)World.Painter.Graphics).Size = new(width, 1080);
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(60);
        var nodes = new List<ModuleItemNodeLevel>();
        map.Object.GetAllInChildren(nodes);
        Assert.All(nodes, node => Assert.True(node.Object.Get<Button>()!.IsPressable, $"{node.FullStageId}"));
    }

    /// <summary>Players may leave an old map to buy stamina, and return to it. A newly opened map shows the next stage.</summary>
    [Fact]
    public void WhoComesBackSeesTheMapThatHeLeft()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        for (var stage = 0; stage < 10; stage++) DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStage + stage, 0b111);
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        Assert.True(HasNextStage());
        map.ShowPreviousMap();
        map.OpenChallenges();
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.False(HasNextStage());
        map.OpenChallenges();
        MainMenuCanvas.Open(MainMenuPanelType.CampaignScreen);
        Assert.True(HasNextStage());

        bool HasNextStage() => map.NodeHighest is not null;
    }

    /// <summary>Teammates can't join, and without this hero the stage can't be started.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(0, false)]
    public void SomeStagesAreForTheLandsHeroAlone(int own, bool isOpen)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(1), new PlayerHero(own)] };
        var place = new LandStage(Land.HeroLands[0], CampaignConfig.FirstStage);
        typeof(StageDefinition).GetProperty(nameof(StageDefinition.IsRequiredHero))!.SetValue(place.Rules, true);
        var panel = MainMenuCanvas.Open<ModuleItemStageInfo>(MainMenuPanelType.StageInfoPopup)!;
        panel.Show(place);
        Assert.Equal(isOpen, panel.FindTutorialTarget("fight")!.Object.Get<Button>()!.Interactable);
        Assert.Equal(isOpen, DataAccountPlayer.PlayerHeroes.GetFormation(place.Land.Type) is [{ HeroId: 2 }]);
        Assert.False(panel.Object.Child("switchBT")!.ActiveSelf);
    }

    /// <summary>Until a stage has all its stars, the button explains this condition.</summary>
    [Theory]
    [InlineData(0b011, "BigDetail", null)]
    [InlineData(0b111, "TrainingPopup", "1–1, Normal")]
    public void HeroesTrainWhereAllStarsAreWon(int stars, string opened, string? place)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStage, stars);
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStage + 1, 0b101);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(2);
        map.Object.Child("training/open")!.Get<Button>()!.Click();
        var panel = scene.Panels.GetCurrentPanel()!;
        Assert.Equal((opened, place), (panel.WindowType.ToString(), panel.Object.Child("heading/stage").OrNull()?.Get<Text>()!.Content));
    }

    /// <summary>The player starts the training in the stage's popup, while the map is open below it.</summary>
    [Fact]
    public void WhoTrainsIsSeenAtHisStage()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStage, 0b111);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(2);
        map.Object.Child("map/nodes")!.Transform.Child(0).Object.Get<ModuleItemNodeLevel>()!.Open();
        scene.Step(60);
        DataAccountPlayer.PlayerCampaign.PlayerTraining.Begin(0, CampaignConfig.FirstStage, DataAccountPlayer.Rules);
        AccountSignals.ChangeTrainingInfo.Post();
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.True(map.Object.Child("map/nodes")!.Transform.Child(0).Object.Get<ModuleItemNodeLevel>()!.Object.Child("trainObject")!.ActiveSelf);
    }

    /// <summary>The map closes when its event ends, unless a popup is open above it.</summary>
    [Theory]
    [InlineData(false, MainMenuPanelType.None)]
    [InlineData(true, MainMenuPanelType.StageInfoPopup)]
    public void WhoReadsOfAStageAsTheTrainingEndsGoesOn(bool isReading, MainMenuPanelType seen)
    {
        using var scene = new MenuScene();
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var training = new EventTime { EventType = GameEventType.EVENT_RUDEVAV_TRAINING, DataId = 6, EndTime = 1_000_100 };
        DataAccountPlayer.PlayerEventTimes.EventTimes[training.EventType] = training;
        var map = MainMenuCanvas.Open<ModuleUICampaign>(MainMenuPanelType.CampaignScreen)!;
        scene.Step(2);
        Assert.True(map.Object.Child("trainingNotice/plate")!.ActiveSelf);
        if (isReading) map.NodeHighest!.Open();
        scene.Step(60);
        training.EndTime = GameManager.GetCurrentTime();
        scene.Step(90);
        Assert.Equal(seen, scene.Panels.CurrentWindow);
    }
}
