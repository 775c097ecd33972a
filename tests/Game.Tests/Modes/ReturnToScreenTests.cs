/*
 * Checks that panels survive a detour to another panel. OpenInPlace covers the current panel and
 * CloseCurrent returns to it with its state, while MainMenuCanvas.Open starts the screen afresh.
 * Each test builds its own menu scene and registers the panel used for the detour beforehand.
 */
namespace Eightfold.Tests;

public class ReturnToScreenTests
{
    /// <summary>Players leave a screen to buy what they lack, and return to the same tab. A newly opened screen starts with its first tab.</summary>
    [Theory]
    [InlineData(PanelType.TowerScreen, "tabs/hard")]
    [InlineData(PanelType.DailyDungeonScreen, "tabs/crystal")]
    [InlineData(PanelType.SurvivalScreen, "tabs/talent")]
    [InlineData(PanelType.EventBossTrialMenuScreen, "tabs/shopTab")]
    [InlineData(PanelType.QuestScreen, "tabs/campaign")]
    [InlineData(PanelType.FriendScreen, "panel/tabs/more")]
    public void ReturningPlayerSeesSelectedTab(PanelType screen, string tabPath)
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [TestHeroes.CreateHero(0, level: 16, power: 2000)] };
        (DataAccountPlayer.PlayerTower, DataAccountPlayer.PlayerSurvival) = (new PlayerTower(), new PlayerSurvival());
        scene.AddTestPanel(PanelType.ShopScreen);
        MainMenuCanvas.Open(screen);
        // The toggle is kept for the whole test, so the later checks rely on the screen being
        // reused and not created again.
        var tabToggle = scene.Panels.GetCurrentPanel()!.FindTutorialTarget(tabPath)!.Object.Get<Toggle>()!;
        // The chosen tab isn't the first one, otherwise returning and opening anew would look the
        // same.
        tabToggle.On = true;
        scene.Step(2);
        scene.Panels.OpenInPlace(PanelType.ShopScreen);
        scene.Panels.CloseCurrent();
        Assert.True(tabToggle.On);
        scene.Panels.OpenInPlace(PanelType.ShopScreen);
        // Opened from the shop and not closed back to, the screen has to forget the tab.
        MainMenuCanvas.Open(screen);
        Assert.False(tabToggle.On);
        Assert.Empty(scene.LoggedProblems);
    }

    /// <summary>A click from before the popup opened takes effect late, and opens another screen.</summary>
    [Fact]
    public void RewardPopupCanBeClosedAfterDetour()
    {
        using var scene = new MenuScene();
        scene.AddTestPanel(PanelType.QuestScreen);
        scene.Popups.ShowRewardPopup(null, [new Resource(ResourceType.Money, 0, 5), new Resource(ResourceType.Money, 1, 5)]);
        scene.Step(2);
        scene.Panels.OpenInPlace(PanelType.QuestScreen);
        scene.Step(2);
        scene.Panels.CloseCurrent();
        var reward = scene.Panels.GetCurrentPanel()!;
        // Makes sure that the detour led back to the reward, since closing another panel would
        // prove nothing.
        Assert.Equal(PanelType.RewardScreen, reward.WindowType);
        reward.Close();
        Assert.False(reward.IsOpened);
    }
}
