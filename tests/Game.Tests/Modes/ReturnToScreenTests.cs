namespace Eightfold.Tests;

public class ReturnToScreenTests
{
    /// <summary>Players leave a screen to buy what they lack, and return to the same tab. A newly opened screen starts with its first tab.</summary>
    [Theory]
    [InlineData(MainMenuPanelType.TowerScreen, "tabs/hard")]
    [InlineData(MainMenuPanelType.DailyDungeonScreen, "tabs/crystal")]
    [InlineData(MainMenuPanelType.SurvivalScreen, "tabs/talent")]
    [InlineData(MainMenuPanelType.EventBossTrialMenuScreen, "tabs/shopTab")]
    [InlineData(MainMenuPanelType.QuestScreen, "tabs/campaign")]
    [InlineData(MainMenuPanelType.FriendScreen, "panel/tabs/more")]
    public void ReturningPlayerSeesSelectedTab(MainMenuPanelType screen, string tabPath)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TestHeroes.CreateHero(0, level: 16, power: 2000)] };
        (DataAccountPlayer.PlayerTower, DataAccountPlayer.PlayerSurvival) = (new PlayerTower(), new PlayerSurvival());
        scene.AddTestPanel(MainMenuPanelType.ShopScreen);
        MainMenuCanvas.Open(screen);
        var tabToggle = scene.Panels.GetCurrentPanel()!.FindTutorialTarget(tabPath)!.Object.Get<Toggle>()!;
        tabToggle.On = true;
        scene.Step(2);
        scene.Panels.OpenInPlace(MainMenuPanelType.ShopScreen);
        scene.Panels.CloseCurrent();
        Assert.True(tabToggle.On);
        scene.Panels.OpenInPlace(MainMenuPanelType.ShopScreen);
        MainMenuCanvas.Open(screen);
        Assert.False(tabToggle.On);
        Assert.Empty(scene.LoggedProblems);
    }

    /// <summary>A click from before the popup opened takes effect late, and opens another screen.</summary>
    [Fact]
    public void RewardPopupCanBeClosedAfterDetour()
    {
        using var scene = new MenuScene();
        scene.AddTestPanel(MainMenuPanelType.QuestScreen);
        scene.Popups.ShowRewardPopup(null, [new Resource(ResourceType.Money, 0, 5), new Resource(ResourceType.Money, 1, 5)]);
        scene.Step(2);
        scene.Panels.OpenInPlace(MainMenuPanelType.QuestScreen);
        scene.Step(2);
        scene.Panels.CloseCurrent();
        var reward = scene.Panels.GetCurrentPanel()!;
        Assert.Equal(MainMenuPanelType.RewardScreen, reward.WindowType);
        reward.Close();
        Assert.False(reward.IsOpened);
    }
}
