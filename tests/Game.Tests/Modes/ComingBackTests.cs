/*
 * Checks how the menu's panels behave when a player leaves one for another screen and returns.
 * Each test builds its own MenuScene, shows a panel, covers it with OpenPopupAndCloseParent and
 * goes back with CloseCurrentPopupAndOpenOrigin. Going back must restore what was there, while
 * MainMenuCanvas.Open must start afresh.
 */
namespace Eightfold.Tests;

public class ComingBackTests
{
    /// <summary>Players leave a screen to buy what they lack, and return to the same tab. A newly opened screen starts with its first tab.</summary>
    [Theory]
    [InlineData(MainMenuPanelType.TowerScreen, "tabs/hard")]
    [InlineData(MainMenuPanelType.DailyDungeonScreen, "tabs/crystal")]
    [InlineData(MainMenuPanelType.SurvivalScreen, "tabs/talent")]
    [InlineData(MainMenuPanelType.EventBossTrialMenuScreen, "tabs/shopTab")]
    [InlineData(MainMenuPanelType.QuestScreen, "tabs/campaign")]
    [InlineData(MainMenuPanelType.FriendScreen, "panel/tabs/more")]
    public void WhoComesBackFindsThePageThatHeLeft(MainMenuPanelType screen, string tab)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TestHeroes.CreateHero(0, level: 16, power: 2000)] };
        (DataAccountPlayer.PlayerTower, DataAccountPlayer.PlayerSurvival) = (new PlayerTower(), new PlayerSurvival());
        scene.Prepare(MainMenuPanelType.ShopScreen);
        MainMenuCanvas.Open(screen);
        // The toggle is looked up once and kept, as the later checks read the same object after
        // its screen was left and reopened. No tab in the data may be the first of its screen, or
        // the last check of On would fail.
        var page = scene.Panels.GetCurrentPanel()!.FindTutorialTarget(tab)!.Object.Get<Toggle>()!;
        page.On = true;
        scene.Step(2);
        scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.ShopScreen);
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.True(page.On);
        // The shop covers the screen again, but now the screen is opened anew instead of by the
        // way back, so the chosen tab must be forgotten.
        scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.ShopScreen);
        MainMenuCanvas.Open(screen);
        Assert.False(page.On);
        Assert.Empty(scene.Complaints);
    }

    /// <summary>A click from before the popup opened takes effect late, and opens another screen.</summary>
    [Fact]
    public void WhoIsCalledAwayFromARewardCanLeaveItWhenHeIsBack()
    {
        using var scene = new MenuScene();
        scene.Prepare(MainMenuPanelType.QuestScreen);
        scene.Popups.ShowRewardPopup(null, [new Resource(TypeResources.Money, 0, 5), new Resource(TypeResources.Money, 1, 5)]);
        scene.Step(2);
        scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.QuestScreen);
        scene.Step(2);
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        // The way back must lead to the reward, not to the quest screen, before closing it proves
        // anything.
        var reward = scene.Panels.GetCurrentPanel()!;
        Assert.Equal(MainMenuPanelType.RewardScreen, reward.WindowType);
        reward.Close();
        Assert.False(reward.IsOpened);
    }
}
