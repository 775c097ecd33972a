/*
 * Tests the campaign map, the popup of a stage and related screens in a menu scene without a
 * battle. Each test fills the account with just the data it needs, opens a panel, lets some frames
 * pass for layout and animations, and then looks at what is shown or which control lies at a
 * point. The account has to be filled before a panel opens, because the panel takes its contents
 * from there. Stars are given as bits, so 0b111 means all three.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class StageMapTests
{
    /// <summary>This also applies if the player has just replaced him in the popup of that stage.</summary>
    [Fact]
    public void NextStageShowsFirstHeroOfTeam()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        scene.Step(2);
        Assert.Equal(HeroProfile.Of(0).Icon, GetMarkerIcon());
        // The hero's picture lies on the node, and must not catch the clicks meant for it.
        Assert.Same(map.NextStageNode!.Object.Get<Control>(), MenuScene.ControlAt(GetMarker()));

        map.NextStageNode.Open();
        scene.Step(60);
        // The team changes in the account while the popup is open, and the switch button and Enter
        // then go through the popup as a player would.
        DataAccountPlayer.PlayerHeroes.SetFormation(TypeMode.PVEMode, [1]);
        ((StageDetailsPopup)scene.Panels.FindCreatedPanel(PanelType.StageInfoPopup)!).OnSwitchBTClick();
        scene.Step(60);
        scene.Press(Key.Enter);
        Assert.Equal(HeroProfile.Of(1).Icon, GetMarkerIcon());

        // Looked up at each call, so that the check sees the marker of the node that is the next
        // one at that time.
        Image GetMarker() => map.NextStageNode!.Object.Child("pin/hero")!.Get<Image>()!;
        Sprite? GetMarkerIcon() => GetMarker().Sprite;
    }

    /// <summary>In a narrow window, the path must not leave the map. In a very wide one, the stars must not cover it.</summary>
    [Theory]
    [InlineData(960)]
    [InlineData(3840)]
    public void EveryStageIsClickableInAnyWindow(int width)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(width, 1080);
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        // The new window size affects the layout, which needs some frames before positions can be
        // checked.
        scene.Step(60);
        var nodes = new List<StageNode>();
        map.Object.GetAllInChildren(nodes);
        // The message names the stage, as a failure would otherwise not tell which of the many
        // nodes is covered or outside.
        Assert.All(nodes, node => Assert.True(node.Object.Get<Button>()!.IsPressable, $"{node.FullStageId}"));
    }

    /// <summary>Some enemies fly at the top of the screen, others stand in a crowd.</summary>
    [Theory]
    [InlineData(110103)]
    [InlineData(230609)]
    public void EveryEnemyHasATooltipOnTheScreen(int stageId)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var popup = MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)!;
        popup.Show(stageId);
        scene.Step(60);
        var (enemies, tooltip) = (MenuScene.FindActive<StageEnemy>(popup.Object), (UiTransform)popup.Object.Child("foes/tip")!.Transform);
        // Guards the test itself: if the stage had no flying enemy, the critical place at the top
        // of the screen wouldn't be covered.
        Assert.Contains(enemies, enemy => enemy.Group.Info.CanFly);
        Assert.All(enemies, enemy =>
        {
            // The tooltip is read while the press lasts. Lifting at the end, with some frames to
            // spare, lets the next enemy start without the previous tooltip.
            scene.PressAt(enemy);
            scene.Step(20);
            Assert.Equal(enemy.Group.Info.NameKey.Localize(), tooltip.Object.Child("tipName")!.Get<Text>()!.Content);
            // The tooltip's own coordinates have to be converted to those of the camera. As both
            // areas are upright rectangles, two opposite corners are enough to prove that it is
            // inside.
            var area = tooltip.Area.Transformed(tooltip.ToWorld2D);
            Assert.True(World.Painter.UiCamera.View is var view && view.Contains(area.Min) && view.Contains(area.Max), $"{area}");
            scene.Input.Lift();
            scene.Step(20);
        });
    }

    /// <summary>Bosses are larger than the other enemies in front of them.</summary>
    [Fact]
    public void BossHasATooltipUpToTheHead()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var popup = MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)!;
        popup.Show(210610);
        scene.Step(60);
        // Takes the boss from the enemies shown, and fails at the next line if the stage has none.
        var boss = MenuScene.FindActive<StageEnemy>(popup.Object).Find(enemy => enemy.Group.Info.IsBoss)!;
        var figure = boss.Object.Child("figure")!.Get<SkeletonGraphic>()!;
        // The point is a quarter of the height above the middle: 100 units for a figure of 400.
        // Smaller enemies in front don't reach up there, so the boss's own button has to be hit.
        Assert.Same(boss.Object.Get<Button>(), MenuScene.ControlAt(figure, new Vector2(0, figure.Rect.Size.Y / 4)));
    }

    /// <summary>The cards are slanted: their upper right corners are above the lower left corners of the next ones.</summary>
    [Theory]
    [InlineData(PanelType.ChallengeMapScreen)]
    [InlineData(PanelType.WorldMapScreen)]
    public void SlantedCardsAreClickableUpToTheirCorners(PanelType panel)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        var screen = MainMenuCanvas.Open<MenuPanel>(panel)!;
        scene.Step(60);
        var frames = MenuScene.FindActive<SlantedImage>(screen.Object.Child("cards")!).FindAll(image => image.Name == "frame");
        // With fewer than two cards there would be no neighbours that could cover each other's
        // corners.
        Assert.True(frames.Count >= 2);
        foreach (var frame in frames)
        {
            // Stays 10 units inside the corner. A frame of 300 by 400 gives (140, 190), so the
            // points are (-140, -190) at the lower left and (140 + SlantRight, 190) at the upper
            // right.
            var corner = frame.Rect.Size / 2 - new Vector2(10);
            Assert.Same(frame.Object.GetInParents<Control>(), MenuScene.ControlAt(frame, -corner));
            Assert.Same(frame.Object.GetInParents<Control>(), MenuScene.ControlAt(frame, corner + new Vector2(frame.SlantRight, 0)));
        }
    }

    /// <summary>Players may leave an old map to buy stamina, and return to it. A newly opened map shows the next stage.</summary>
    [Fact]
    public void ReturningPlayerSeesSelectedMap()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        // Ten victories move the next stage beyond the first map, so that there is a previous map
        // without it.
        for (var stage = 0; stage < 10; stage++) DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStageId + stage, 0b111);
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        Assert.True(HasNextStage());
        map.ShowPreviousMap();
        map.OpenChallenges();
        // Closing the challenges returns to the open map, which has to keep the older map
        // selected.
        scene.Panels.CloseCurrent();
        Assert.False(HasNextStage());
        map.OpenChallenges();
        // This time the map is opened anew from the challenges, and has to jump to the next stage.
        MainMenuCanvas.Open(PanelType.CampaignScreen);
        Assert.True(HasNextStage());

        // The node exists only while the map with the next stage is shown, so it tells which map
        // the player sees.
        bool HasNextStage() => map.NextStageNode is not null;
    }

    /// <summary>Teammates can't join, and without this hero the stage can't be started.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(0, false)]
    public void SomeStagesRequireOnlyTheLandsHero(int ownedHeroId, bool canStart)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        // Hero 2 belongs to the land. Hero 1 is owned in both cases, and must not be offered as a
        // replacement.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(1), new PlayerHero(ownedHeroId)] };
        var stage = new LandStage(Land.HeroLands[0], CampaignConfig.FirstStageId);
        // Reflection sets the rule on this stage, so the test doesn't depend on a stage in the
        // game data that has it.
        typeof(StageDefinition).GetProperty(nameof(StageDefinition.RequiresHero))!.SetValue(stage.Rules, true);
        var panel = MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)!;
        panel.Show(stage);
        Assert.Equal(canStart, panel.FindTutorialTarget("fight")!.Object.Get<Button>()!.Interactable);
        // The pattern matches a team of exactly one hero with id 2. An empty team or one with a
        // teammate gives false.
        Assert.Equal(canStart, DataAccountPlayer.PlayerHeroes.GetFormation(stage.Land.Type) is [{ HeroId: 2 }]);
        // The choice of heroes is hidden in both cases, even if the player can't start.
        Assert.False(panel.Object.Child("switchBT")!.ActiveSelf);
    }

    /// <summary>Players don't have to choose their heroes again for an event.</summary>
    [Theory]
    [InlineData("Frozen", TypeMode.PVEMode)]
    [InlineData("School", TypeMode.HeroBoostRareduLand)]
    public void EventLandsShareTeamWithAnotherMode(string land, TypeMode teamMode)
    {
        using var scene = new MenuScene();
        // The order is the reverse of the owned heroes, so a team made up by default wouldn't pass
        // by chance.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)], Formations = { [teamMode] = [1, 0] } };
        BattleParameters.Instance.PrepareStage(Land.ByName(land), CampaignConfig.FirstStageId, battleId: 0, mapOverride: "");
        Assert.Equal([1, 0], BattleParameters.Instance.PlayerTeam!.HeroIds);
    }

    /// <summary>The packs of the land don't contain the hero.</summary>
    [Fact]
    public void PlayerWithoutTheLandsHeroIsLedToHerPage()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        // The player owns hero 0 only, which is why the popup offers the way to the missing hero.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var popup = MainMenuCanvas.Open<ModuleHeroBoostBonusRewardPopup>(PanelType.HeroLandBonusRewards)!;
        popup.Show(Land.ByName("Raredu"), "raredu");
        var button = popup.Object.Child("board/getHeroButton")!;
        Assert.Equal("GET RAREDU", button.Child("label")!.Get<Text>()!.Content);
        button.Get<Button>()!.Click();
        scene.Step(60);
        Assert.Equal(PanelType.CharacterSelectScreen, scene.Panels.CurrentPanel);
        // The name has to appear on the opened page, as the right screen could still show another
        // hero.
        Assert.Contains(MenuScene.FindActive<Text>(scene.Panels.GetCurrentPanel()!.Object), text => text.Content == "RAREDU");
    }

    /// <summary>Until a stage has all its stars, the button explains this condition.</summary>
    [Theory]
    [InlineData(0b011, "HelpPopup", null)]
    [InlineData(0b111, "TrainingPopup", "1–1, Normal")]
    public void TrainingRequiresStageWithAllStars(int stars, string expectedPanel, string? stage)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStageId, stars);
        // The second stage lacks a star (0b101 has two), so it must not be suggested although it
        // was won later. With 0b011 for the first stage, neither qualifies.
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStageId + 1, 0b101);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        scene.Step(2);
        map.Object.Child("training/open")!.Get<Button>()!.Click();
        var panel = scene.Panels.GetCurrentPanel()!;
        // The help has no such heading, so its stage is null. Comparing both values at once shows
        // the wrong panel and the wrong stage in the same message.
        Assert.Equal((expectedPanel, stage), (panel.WindowType.ToString(), panel.Object.Child("heading/stage").OrNull()?.Get<Text>()!.Content));
    }

    /// <summary>The player starts the training in the stage's popup, while the map is open below it.</summary>
    [Fact]
    public void TrainingHeroIsShownAtStage()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerCampaign.RecordVictory(CampaignConfig.FirstStageId, 0b111);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        scene.Step(2);
        // The first node belongs to the first stage, where the training begins below.
        map.Object.Child("map/nodes")!.Transform.Child(0).Object.Get<StageNode>()!.Open();
        scene.Step(60);
        DataAccountPlayer.PlayerCampaign.PlayerTraining.Begin(0, CampaignConfig.FirstStageId, DataAccountPlayer.Rules);
        // The signal arrives while the popup covers the map, so the map has to take in the change
        // even when it isn't on top.
        AccountSignals.TrainingChanged.Post();
        scene.Panels.CloseCurrent();
        // The node is looked up again, so the check holds even if the map has rebuilt its nodes in
        // the meantime.
        Assert.True(map.Object.Child("map/nodes")!.Transform.Child(0).Object.Get<StageNode>()!.Object.Child("trainObject")!.ActiveSelf);
    }

    /// <summary>The map closes when its event ends, unless a popup is open above it.</summary>
    [Theory]
    [InlineData(false, PanelType.None)]
    [InlineData(true, PanelType.StageInfoPopup)]
    public void StagePopupStaysOpenWhenEventEnds(bool hasPopup, PanelType expectedPanel)
    {
        using var scene = new MenuScene();
        GameManager.SetServerTime(1_000_000);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        // The event ends 100 after the server time, so it is still running when the map opens. The
        // account keeps this same object, which lets the test end the event later by changing it.
        var training = new EventRun { EventType = GameEventType.EVENT_RUDEVAV_TRAINING, DataId = 6, EndTime = 1_000_100 };
        DataAccountPlayer.PlayerEventTimes.Runs[training.EventType] = training;
        var map = MainMenuCanvas.Open<ModuleUICampaign>(PanelType.CampaignScreen)!;
        scene.Step(2);
        // Without the notice, the map wouldn't belong to the event, and the case with the popup
        // would pass for the wrong reason.
        Assert.True(map.Object.Child("trainingNotice/plate")!.ActiveSelf);
        if (hasPopup) map.NextStageNode!.Open();
        scene.Step(60);
        // An end equal to the current time already counts as over.
        training.EndTime = GameManager.GetCurrentTime();
        // The map needs some frames to notice the end and to close.
        scene.Step(90);
        Assert.Equal(expectedPanel, scene.Panels.CurrentPanel);
    }
}
