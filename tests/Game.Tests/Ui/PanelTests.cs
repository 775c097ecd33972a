/*
 * Tests how PanelManager opens, hides, closes and restores panels. Some tests run through nearly
 * all values of PanelType with the real templates, and need the account data from
 * CreateSceneWithAccount. The others use DiaryPanel, which records its calls, to check the order
 * of callbacks and the way back. OpenOver keeps the panel below visible, while OpenInPlace hides
 * it and shows it again on return. Closing is animated, so many tests step frames before they look
 * at the result.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public class PanelTests
{
    /// <summary>These panels need data to open.</summary>
    private static readonly PanelType[] PanelsThatNeedData =
    [
        None, InputBlocker, WishListScreen, FindOpponentScreen, BuffCardSelect, EventNewServerDiceRoll, PanelType.TouchControlLayout
    ];

    /// <summary>The images of a panel are never missing, not even in its first frame.</summary>
    [Fact]
    public void PanelOpensWithItsImages()
    {
        // Uses its own world with a display instead of a MenuScene, as the test is about loading
        // images.
        using var world = new GameWorld(hasDisplay: true);
        World.Assets.Register(typeof(MenuScene).Assembly);
        var panels = World.Assets.Template("ui/menu/main_canvas")!.Create().Get<PanelManager>()!;
        // All earlier images must be loaded first. Otherwise the atlas could be incomplete for
        // another reason than the panel opened below.
        world.StepUntil(() => World.Assets.Atlas.IsComplete);
        Template.FromText("<object anchor='fill'><Image sprite='map/node_boss' /><DiaryPanel /></object>", $"ui/main_panel/{Dialog}");
        panels.OpenOver(Dialog);
        Assert.False(World.Assets.Atlas.IsComplete);
        // One frame must be enough to load the image that the panel asked for when it opened.
        world.Step();
        Assert.True(World.Assets.Sprite("map/node_boss")!.IsReady);
    }

    [Fact]
    public void EveryPanelOpensAndCloses()
    {
        using var scene = CreateSceneWithAccount();
        var panels = scene.Panels;
        // The three methods are converted to one delegate type, so each panel goes through the
        // same checks for every way of opening it.
        foreach (var open in (Func<PanelType, Action?, object?>[])
            [panels.OpenOver, panels.OpenOverAndNotify, panels.OpenInPlace])
            foreach (var type in Enum.GetValues<PanelType>().Except(PanelsThatNeedData))
            {
                // The root must differ from the tested panel, or the test couldn't tell whether
                // closing it led back. The quest screen therefore gets the mail screen as its
                // root.
                panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
                Assert.NotNull(open(type, null));
                Assert.Equal(type, panels.CurrentPanel);
                // Announcements can't be closed immediately.
                if (panels.GetCurrentPanel() is { CanClose: false }) scene.Step(60);
                panels.CloseCurrent();
                Assert.Equal(type == QuestScreen ? MailScreen : QuestScreen, panels.CurrentPanel);
                // A panel may be destroyed when it closes. GetOrCreatePanel then creates a new
                // one, which must be closed as well.
                Assert.False(panels.GetOrCreatePanel(type)!.IsOpened);
            }
        // Errors that were only logged, and didn't stop the test, are found here.
        Assert.Empty(scene.LoggedProblems);
    }

    /// <summary>The game time stands still during a pause, so a panel that waited for it could never be closed.</summary>
    [Fact]
    public void EveryPanelCanBeClosedDuringPause()
    {
        using var scene = CreateSceneWithAccount();
        GameApp.PauseGame(scene.Panels.Object);
        List<PanelType> stuck = [];
        // Results are left out, as closing them ends the battle.
        foreach (var type in Enum.GetValues<PanelType>().Where(type =>
            PanelManager.HasTemplate(type) && !$"{type}".Contains("Result")).Except(PanelsThatNeedData))
        {
            scene.Panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
            scene.Panels.OpenOver(type);
            // Some panels refuse to close at first or need more than one step back, so each gets 6
            // attempts with 30 frames before each. One that is still current after these 180
            // frames counts as stuck.
            for (var attempt = 0; attempt < 6 && scene.Panels.CurrentPanel == type; attempt++)
            {
                scene.Step(30);
                scene.Panels.GoBack();
            }
            if (scene.Panels.CurrentPanel == type) stuck.Add(type);
        }
        // Comparing the joined names shows all stuck panels in one failure instead of only the
        // first.
        Assert.Equal("", string.Join(' ', stuck));
    }

    [Fact]
    public void ScrollPositionIsOnlyKeptOnReturn()
    {
        using var scene = CreateSceneWithAccount();
        scene.Panels.SetRootPanel(MainScreen);
        var view = scene.Panels.OpenInPlace(QuestScreen)!.Object.GetInChildren<ScrollView>()!;
        scene.Step(3);
        view.ScrollTo(view.MaxPosition);
        // The quest screen is hidden, not closed, and keeps its scroll position for the return.
        scene.Panels.OpenInPlace(MailScreen);
        scene.Panels.CloseCurrent();
        Assert.True(view.Position.Y > 0);
        // This closes the quest screen itself. The same view is used when it opens again, so its
        // position has to be reset.
        scene.Panels.CloseCurrent();
        scene.Panels.OpenInPlace(QuestScreen);
        Assert.Equal(0, view.Position.Y);
    }

    /// <summary>Checks a grid of points over the whole screen.</summary>
    [Fact]
    public void PanelsBlockClicksOnPanelsBelow()
    {
        using var scene = CreateSceneWithAccount();
        List<string> leaks = [];
        // The main screen is left out in addition to the panels that need data.
        foreach (var type in Enum.GetValues<PanelType>().Where(PanelManager.HasTemplate).Except([.. PanelsThatNeedData, MainScreen]))
        {
            scene.Panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
            var panel = scene.Panels.OpenOver(type)!;
            scene.Step(2);
            // Some panels close by themselves if they have nothing to show.
            if (!panel.IsOpened) continue;
            // A point counts as a leak if it hits nothing, or a graphic that belongs to another
            // panel. Both mean that the panel doesn't cover the screen there.
            var leakCount = 0;
            var size = World.Painter.WindowSize;
            // The steps of 1 from 0.5 put each point in the centre of a cell in a grid of 32 by
            // 18, 576 points in all. The first is at 1/64 of the width and 1/36 of the height.
            for (var x = 0.5f; x < 32; x++)
                for (var y = 0.5f; y < 18; y++)
                    if (World.Pointers.GraphicAt(new(x / 32 * size.X, y / 18 * size.Y)) is not { } hit || hit.Object.GetInParents<MenuPanel>() != panel)
                        leakCount++;
            if (leakCount > 0) leaks.Add($"{type} {leakCount}");
            // Closed without its animation, so that it can't cover the next panel in the loop.
            panel.CloseInstantly();
        }
        Assert.True(leaks.Count == 0, string.Join(' ', leaks));
    }

    /// <summary>A battle can start while panels are open.</summary>
    [Fact]
    public void OpenPanelsEndWithTheirScene()
    {
        using var scene = CreateSceneWithAccount();
        // The panels are opened on top of each other and none is closed, so as many as possible
        // are still active when their canvas is destroyed.
        foreach (var type in Enum.GetValues<PanelType>()
            .Where(PanelManager.HasTemplate)
            .Except([FindOpponentScreen, PanelType.TouchControlLayout])) scene.Panels.OpenOver(type);
        MainMenuCanvas.Instance!.Object.DestroyNow();
        // Only problems after the destruction matter, such as a timer or animation that still uses
        // a destroyed panel. The following 130 frames give delayed calls time to run.
        scene.LoggedProblems.Clear();
        scene.Step(130);
        Assert.Empty(scene.LoggedProblems);
    }

    [Fact]
    public void OnlyClosedParentPanelsAreShownAgain()
    {
        using var scene = new MenuScene();
        var (shop, quests, mail) = (scene.AddTestPanel(ShopScreen), scene.AddTestPanel(QuestScreen), scene.AddTestPanel(MailScreen));
        var callbacks = new List<string>();
        scene.Panels.OpenOver(ShopScreen, () => callbacks.Add("shop is back"));
        scene.Panels.OpenOverAndNotify(QuestScreen, () => callbacks.Add("back from the quests"));
        scene.Panels.OpenInPlace(MailScreen);
        // The mail screen replaced the quest screen, but the shop further below stays open, as the
        // quest screen was only opened over it.
        Assert.Equal("ShopScreen MailScreen", scene.OpenPanels);

        mail.Close();
        Assert.Equal(["show", "hide", "after"], mail.Calls);
        // The second "show" comes from closing the mail screen, which had hidden this panel.
        Assert.Equal(["show", "hide", "show"], quests.Calls);
        quests.Close();
        // The callback given to OpenOverAndNotify runs as soon as the panel is closed, while its
        // object stays active until the animation ends.
        Assert.Equal(["back from the quests"], callbacks);
        Assert.True(quests.IsActive);
        scene.Step(30);
        Assert.False(quests.IsActive);
        // The shop was never hidden, so it must not be shown a second time.
        Assert.Equal(["show"], shop.Calls);

        scene.Panels.OpenOver(QuestScreen);
        quests.Close();
        // This time the quest screen was opened without a callback of its own, so closing it runs
        // the one that was given when the shop was opened.
        Assert.Equal(["back from the quests", "shop is back"], callbacks);
    }

    [Fact]
    public void BackNavigationHasNoCycles()
    {
        using var scene = new MenuScene();
        var panels = scene.Panels;
        // The shop is opened twice. The second time moves it to the top of the history instead of
        // adding it again, so the way back is shop, quests, mail.
        foreach (var type in (ReadOnlySpan<PanelType>)[MailScreen, ShopScreen, QuestScreen, ShopScreen])
            panels.OpenInPlace(type);
        var visitedPanels = new List<PanelType>();
        // The limit of 10 ends the loop if the history does have a cycle. The comparison below
        // then fails instead of the test hanging.
        for (; panels.CurrentPanel != None && visitedPanels.Count < 10; panels.GoBack()) visitedPanels.Add(panels.CurrentPanel);
        Assert.Equal([ShopScreen, QuestScreen, MailScreen], visitedPanels);
        Assert.Equal("", scene.OpenPanels);
    }

    /// <summary>
    /// A popup leads to a transparent screen, below which nothing else may be visible. The back key returns to the
    /// screen before the popup.
    /// </summary>
    [Fact]
    public void ScreenOpenedFromPopupHidesOtherPanels()
    {
        using var scene = new MenuScene();
        foreach (var type in (ReadOnlySpan<PanelType>)[CampaignScreen, StageInfoPopup, EquipmentScreen])
            scene.AddTestPanel(type).WindowKind = PanelKind.Screen;
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(CampaignScreen);
        scene.Panels.OpenOver(StageInfoPopup);
        HubNavigation.Navigate(HubRequest.OpenEquipment);
        Assert.Equal("EquipmentScreen", scene.OpenPanels);
        scene.Panels.GoBack();
        Assert.Equal("CampaignScreen", scene.OpenPanels);
    }

    /// <summary>The campaign screen stays open below the popup from which the player goes to the shop.</summary>
    [Fact]
    public void TopBarRestoresCurrenciesOfScreen()
    {
        using var scene = CreateSceneWithAccount();
        var canvas = MainMenuCanvas.Instance!;
        // The bar must exist before the campaign screen opens, as that call fills it with the
        // currencies of the screen.
        canvas.TopBar = World.Assets.Template("ui/hub/top_bar")!.Create(canvas.Transform).Get<TopBarControl>()!;
        canvas.OpenInPlaceWithTopBar(CampaignScreen);
        var popup = scene.Panels.OpenOver(StageInfoPopup)!;
        canvas.ShowTopBarFor(CampaignScreen);
        // A higher sibling index is drawn later, so the popup stays above the bar even after the
        // bar was updated for the screen below.
        Assert.True(popup.Transform.SiblingIndex > canvas.TopBar.Transform.SiblingIndex);
        ModuleUIShop.Open(ShopTab.CURRENCY_SKIP_TICKET);
        Assert.NotNull(canvas.TopBar.CounterOf(MoneyType.SkipTicket));
        // The first step leaves the shop, the second closes the popup, so only the campaign screen
        // is left.
        scene.Panels.GoBack();
        scene.Panels.GoBack();
        Assert.Equal("CampaignScreen", scene.OpenPanels);
        // The counter that the shop added must be gone again.
        Assert.Null(canvas.TopBar.CounterOf(MoneyType.SkipTicket));
    }

    [Fact]
    public void PanelReopenedWhileClosingStaysOpen()
    {
        using var scene = new MenuScene();
        var shop = scene.AddTestPanel(ShopScreen);
        scene.Panels.OpenOver(ShopScreen);
        // The opening has to be finished first. After Close only 3 frames pass, so the panel is
        // reopened in the middle of its closing animation.
        scene.Step(30);
        shop.Close();
        scene.Step(3);
        scene.Panels.OpenOver(ShopScreen);
        scene.Step(60);
        Assert.True(shop.IsActive && shop.IsOpened);
        // The interrupted closing must not hide the panel later, when its animation would have
        // ended.
        Assert.DoesNotContain("hide", shop.Calls);
    }

    [Fact]
    public void BackKeyOnlyClosesClosablePanels()
    {
        using var scene = new MenuScene();
        var shop = scene.AddTestPanel(ShopScreen);
        scene.Panels.OpenOver(ShopScreen);
        // Each case sets one of the three conditions alone, as each must be enough to keep the
        // panel open.
        foreach (var (blocksClosing, ignoresBackKey, waitsForAnimation) in (ReadOnlySpan<(bool, bool, bool)>)[(true, false, false), (false, true, false),
            (false, false, true)])
        {
            (shop.BlocksClosing, shop.IgnoresBackKey, scene.Popups.IsInputLocked) = (blocksClosing, ignoresBackKey, waitsForAnimation);
            scene.Panels.GoBack();
            Assert.True(shop.IsOpened);
        }
        // The last case has already reset the other two conditions, so the panel can be closed
        // after this.
        scene.Popups.IsInputLocked = false;
        scene.Panels.GoBack();
        Assert.False(shop.IsOpened);

        var signalCount = 0;
        // With no panel left to close, the back key is passed on as a signal, once per press.
        AppSignals.BackKeyPressed.Listen(GameManager.Instance, () => signalCount++);
        scene.Panels.GoBack();
        Assert.Equal(1, signalCount);

        scene.Panels.SetRootPanel(MainScreen);
        // The main screen is the root and isn't closed. The back key opens a dialog over it
        // instead.
        scene.Panels.GoBack();
        Assert.Equal(Dialog, scene.Panels.CurrentPanel);
    }

    [Fact]
    public void PanelDestroyedOnCloseIsRecreated()
    {
        using var scene = new MenuScene();
        var first = scene.AddTestPanel(ShopScreen);
        first.DestroysOnClose = true;
        scene.Panels.OpenOver(ShopScreen);
        first.Close();
        // Opened right after Close, while the first panel is still waiting to be destroyed. The
        // manager must create a new one instead of returning that one.
        var second = scene.Panels.OpenOver(ShopScreen);
        scene.Step(60);
        // The variable still holds a reference, but the == operator treats a destroyed component
        // as null. Assert.Null would only look at the reference.
        Assert.True(first == null);
        Assert.True(second!.IsActive && second.IsOpened);
    }

    /// <summary>
    /// The scene comes first, as it sets up the world, and the account data is filled in
    /// afterwards. The caller has to dispose the scene.
    /// </summary>
    private static MenuScene CreateSceneWithAccount()
    {
        var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerStarterPack = new PlayerStarterPack();
        // The screens of these events close unless the event is running.
        var now = GameManager.GetCurrentTime();
        // Each event started a second ago and runs for another 1000, longer than any test steps
        // through.
        foreach (var eventType in (GameEventType[])[GameEventType.EVENT_BLACK_FRIDAY, GameEventType.EVENT_CELESTIAL_HAVEN, GameEventType.EVENT_CUSTOMIZE_BUNDLE,
            GameEventType.EVENT_SHOP_BATTLE_PASS, GameEventType.EVENT_STARTER_ACCUMULATION, GameEventType.EVENT_SUMMER_SALE])
            DataAccountPlayer.PlayerEventTimes.Runs[eventType] = new EventRun { EventType = eventType, DataId = 1, StartTime = now - 1,
                EndTime = now + 1000 };
        return scene;
    }
}
