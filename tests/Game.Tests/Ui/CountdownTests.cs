/*
 * Tests the parts of the menu that change with a selection or with time: tabs that unfold their
 * subtabs, countdown texts, and tabs that expire. Each test builds small templates below the menu
 * canvas or a test panel, then changes toggles or steps frames and reads what is shown. The times
 * rely on 60 frames being one second.
 */
namespace Eightfold.Tests;

public class CountdownTests
{
    [Fact]
    public void SelectedTabShowsItsSubtabs()
    {
        using var scene = new MenuScene();
        var column = Template.FromText("""
            <object name="column"><ToggleGroup />
              <use template="ui/menu/tab_collapse" name="gear">
                <object name="container"><use template="ui/common/tab" name="one" /><use template="ui/common/tab" name="two" /></object>
              </use>
              <use template="ui/common/tab" name="other" />
            </object>
            """, "column").Create(MainMenuCanvas.Instance!.Transform);
        Toggle Tab(string path) => column.Child(path)!.Get<Toggle>()!;
        Assert.False(column.Child("gear/container")!.ActiveSelf);
        // Selecting the header unfolds its container and selects the first subtab, so that a group
        // is never open without a selected page.
        Tab("gear/header").On = true;
        Assert.True(column.Child("gear/container")!.ActiveSelf);
        Assert.True(Tab("gear/container/one").On);
        Tab("gear/container/two").On = true;
        // Choosing another subtab must not deselect the header, although it is a toggle as well.
        Assert.True(Tab("gear/header").On);
        Assert.False(Tab("gear/container/one").On);
        Tab("other").On = true;
        Assert.False(column.Child("gear/container")!.ActiveSelf);
    }

    [Fact]
    public void CountdownEndIsReportedOnce()
    {
        using var scene = new MenuScene();
        var label = Template.FromText("<object><CountdownText timeText='.' /><Text /></object>").Create(MainMenuCanvas.Instance!.Transform);
        var display = label.Get<CountdownText>()!;
        var endCount = 0;
        display.OnEnded = () => endCount++;
        // 3725 seconds are 1 hour (3600), 2 minutes (120) and 5 seconds.
        display.Init(3725);
        Assert.Equal("01:02:05", label.Get<Text>()!.Content);
        display.Init(2);
        // A second Init restarts the countdown. It must replace the first one, or the end would be
        // reported twice.
        display.Init(2);
        // 61 frames are just over one second, so 1 of the 2 seconds is left.
        scene.Step(61);
        Assert.Equal("00:00:01", label.Get<Text>()!.Content);
        scene.Step(200);
        Assert.Equal("", label.Get<Text>()!.Content);
        Assert.Equal(1, endCount);
    }

    /// <summary>The client corrects its time if the server's clock was changed.</summary>
    [Fact]
    public void CountdownFollowsTheServersClock()
    {
        using var scene = new MenuScene();
        GameManager.SetServerTime(1000);
        var label = Template.FromText("<object><CountdownText timeText='.' /><Text /></object>").Create(MainMenuCanvas.Instance!.Transform);
        label.Get<CountdownText>()!.Init(3725);
        // The countdown ends at 1000 + 3725 = 4725. At 4600 there are 125 seconds left, and after
        // another second 124, which is 00:02:04.
        GameManager.SetServerTime(4600);
        scene.Step(61);
        Assert.Equal("00:02:04", label.Get<Text>()!.Content);
    }

    [Fact]
    public void ExpiredSelectedTabClosesItsScreen()
    {
        using var scene = new MenuScene();
        GameManager.SetServerTime(1000);
        var shop = scene.AddTestPanel(PanelType.ShopScreen);
        scene.Panels.OpenOver(PanelType.ShopScreen);
        var template = Template.FromText("<object><TimedTab tab='.' /><Toggle /><object name='timeRemainTxt'><Text /></object></object>");
        var (selectedTab, otherTab) = (template.Create(shop.Transform).Get<TimedTab>()!, template.Create(shop.Transform).Get<TimedTab>()!);
        selectedTab.Object.Get<Toggle>()!.On = true;
        // InitTime takes the end as a server time, not a duration: this tab has 3 seconds left,
        // the other one 1 second.
        selectedTab.InitTime(1003);
        otherTab.InitTime(1001);
        // After a good 2 seconds only the unselected tab has expired. It disappears, but the
        // screen stays open.
        scene.Step(130);
        Assert.False(otherTab.IsActive);
        Assert.True(shop.IsOpened);
        // Now 250 frames have passed, over 4 seconds, so the selected tab has expired too and
        // takes its screen with it.
        scene.Step(120);
        Assert.False(shop.IsOpened);
    }
}
