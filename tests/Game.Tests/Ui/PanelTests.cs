using static Eightfold.MainMenuPanelType;

namespace Eightfold.Tests;

public class PanelTests
{
    /// <summary>These panels need data to open.</summary>
    private static readonly MainMenuPanelType[] Asking =
    [
        None, BlockPanel, WishListScreen, FindOpponentScreen, ChooseCardPopup, EventNewServerDiceRoll, MainMenuPanelType.ControlConfiguration
    ];

    [Fact]
    public void EveryPanelOpensInAllWaysAndLeadsBack()
    {
        using var scene = WithAccount();
        var panels = scene.Panels;
        foreach (var open in (Func<MainMenuPanelType, Action?, object?>[])
            [panels.OpenPopupAndKeepParent, panels.OpenPopupAndKeepParent2, panels.OpenPopupAndCloseParent])
            foreach (var type in Enum.GetValues<MainMenuPanelType>().Except(Asking))
            {
                panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
                Assert.NotNull(open(type, null));
                Assert.Equal(type, panels.CurrentWindow);
                // Announcements can't be closed immediately.
                if (panels.GetCurrentPanel() is { CanClose: false }) scene.Step(60);
                panels.CloseCurrentPopupAndOpenOrigin();
                Assert.Equal(type == QuestScreen ? MailScreen : QuestScreen, panels.CurrentWindow);
                Assert.False(panels.GetPanelPopup(type)!.IsOpened);
            }
        Assert.Empty(scene.Complaints);
    }

    /// <summary>The game time stands still during a pause, so a panel that waited for it could never be closed.</summary>
    [Fact]
    public void EveryPanelLetsThePlayerGoWhileABattleIsPaused()
    {
        using var scene = WithAccount();
        GameApp.PauseGame(scene.Panels.Object);
        List<MainMenuPanelType> stuck = [];
        // Results are left out, as closing them ends the battle.
        foreach (var type in Enum.GetValues<MainMenuPanelType>().Where(type =>
            PanelUGUIControl.HasTemplate(type) && !$"{type}".Contains("Result")).Except(Asking))
        {
            scene.Panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
            scene.Panels.OpenPopupAndKeepParent(type);
            for (var half = 0; half < 6 && scene.Panels.CurrentWindow == type; half++)
            {
                scene.Step(30);
                scene.Panels.BackGlobalWindow();
            }
            if (scene.Panels.CurrentWindow == type) stuck.Add(type);
        }
        Assert.Equal("", string.Join(' ', stuck));
    }

    /// <summary>Checks a grid of points over the whole screen.</summary>
    [Fact]
    public void NoPressFallsThroughAPanel()
    {
        using var scene = WithAccount();
        List<string> leaks = [];
        foreach (var type in Enum.GetValues<MainMenuPanelType>().Where(PanelUGUIControl.HasTemplate).Except([.. Asking, MainScreen]))
        {
            scene.Panels.SetRootPanel(type == QuestScreen ? MailScreen : QuestScreen);
            var panel = scene.Panels.OpenPopupAndKeepParent(type)!;
            scene.Step(2);
            // Some panels close by themselves if they have nothing to show.
            if (!panel.IsOpened) continue;
            var fallen = 0;
            var size = World.Painter.Size;
            for (var x = 0.5f; x < 32; x++)
                for (var y = 0.5f; y < 18; y++)
                    if (World.Pointers.GraphicAt(new(x / 32 * size.X, y / 18 * size.Y)) is not { } hit || hit.Object.GetInParents<MainMenuUGUIBase>() != panel)
                        fallen++;
            if (fallen > 0) leaks.Add($"{type} {fallen}");
            panel.CloseNotPlayAnimation();
        }
        Assert.True(leaks.Count == 0, string.Join(' ', leaks));
    }

    /// <summary>A battle can start while panels are open.</summary>
    [Fact]
    public void WhatIsLeftOpenEndsWithItsScene()
    {
        using var scene = WithAccount();
        foreach (var type in Enum.GetValues<MainMenuPanelType>()
            .Where(PanelUGUIControl.HasTemplate)
            .Except([FindOpponentScreen, MainMenuPanelType.ControlConfiguration])) scene.Panels.OpenPopupAndKeepParent(type);
        MainMenuCanvas.Instance!.Object.DestroyNow();
        scene.Complaints.Clear();
        scene.Step(130);
        Assert.Empty(scene.Complaints);
    }

    [Fact]
    public void WhatStaysBelowIsNotShownAgainWhatWasClosedIs()
    {
        using var scene = new MenuScene();
        var (shop, quests, mail) = (scene.Prepare(ShopScreen), scene.Prepare(QuestScreen), scene.Prepare(MailScreen));
        var told = new List<string>();
        scene.Panels.OpenPopupAndKeepParent(ShopScreen, () => told.Add("shop is back"));
        scene.Panels.OpenPopupAndKeepParent2(QuestScreen, () => told.Add("back from the quests"));
        scene.Panels.OpenPopupAndCloseParent(MailScreen);
        Assert.Equal("ShopScreen MailScreen", scene.Opened);

        mail.Close();
        Assert.Equal(["show", "hide", "after"], mail.Diary);
        Assert.Equal(["show", "hide", "show"], quests.Diary);
        quests.Close();
        Assert.Equal(["back from the quests"], told);
        Assert.True(quests.IsActive);
        scene.Step(30);
        Assert.False(quests.IsActive);
        Assert.Equal(["show"], shop.Diary);

        scene.Panels.OpenPopupAndKeepParent(QuestScreen);
        quests.Close();
        Assert.Equal(["back from the quests", "shop is back"], told);
    }

    [Fact]
    public void TheWayBackHasNoCircles()
    {
        using var scene = new MenuScene();
        var panels = scene.Panels;
        foreach (var type in (ReadOnlySpan<MainMenuPanelType>)[MailScreen, ShopScreen, QuestScreen, ShopScreen])
            panels.OpenPopupAndCloseParent(type);
        var way = new List<MainMenuPanelType>();
        for (; panels.CurrentWindow != None && way.Count < 10; panels.BackGlobalWindow()) way.Add(panels.CurrentWindow);
        Assert.Equal([ShopScreen, QuestScreen, MailScreen], way);
        Assert.Equal("", scene.Opened);
    }

    /// <summary>
    /// A popup leads to a transparent screen, below which nothing else may be visible. The back key returns to the
    /// screen before the popup.
    /// </summary>
    [Fact]
    public void AWayOutOfAPopupLeavesNoScreenInSight()
    {
        using var scene = new MenuScene();
        foreach (var type in (ReadOnlySpan<MainMenuPanelType>)[CampaignScreen, StageInfoPopup, EquipmentScreen])
            scene.Prepare(type).WindowKind = PanelKind.Screen;
        MainMenuCanvas.Instance!.OpenPopupWithTopBar(CampaignScreen);
        scene.Panels.OpenPopupAndKeepParent(StageInfoPopup);
        HubNavigation.Navigate(HubRequest.OpenUpdateEquipment);
        Assert.Equal("EquipmentScreen", scene.Opened);
        scene.Panels.BackGlobalWindow();
        Assert.Equal("CampaignScreen", scene.Opened);
    }

    /// <summary>The campaign screen stays open below the popup from which the player goes to the shop.</summary>
    [Fact]
    public void TheBarShowsAgainWhatAScreenIsAbout()
    {
        using var scene = WithAccount();
        var canvas = MainMenuCanvas.Instance!;
        canvas.TopBar = World.Assets.Template("ui/hub/top_bar")!.Create(canvas.Transform).Get<TopBarControl>()!;
        canvas.OpenPopupWithTopBar(CampaignScreen);
        var popup = scene.Panels.OpenPopupAndKeepParent(StageInfoPopup)!;
        canvas.ReShowTopBar(CampaignScreen);
        Assert.True(popup.Transform.SiblingIndex > canvas.TopBar.Transform.SiblingIndex);
        ModuleUIShop.Open(ShopTab.CURRENCY_SKIP_TICKET);
        Assert.NotNull(canvas.TopBar.CounterOf(MoneyType.SkipTicket));
        scene.Panels.BackGlobalWindow();
        scene.Panels.BackGlobalWindow();
        Assert.Equal("CampaignScreen", scene.Opened);
        Assert.Null(canvas.TopBar.CounterOf(MoneyType.SkipTicket));
    }

    [Fact]
    public void APanelThatIsOpenedOnItsWayOutStays()
    {
        using var scene = new MenuScene();
        var shop = scene.Prepare(ShopScreen);
        scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        scene.Step(30);
        shop.Close();
        scene.Step(3);
        scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        scene.Step(60);
        Assert.True(shop.IsActive && shop.IsOpened);
        Assert.DoesNotContain("hide", shop.Diary);
    }

    [Fact]
    public void BackClosesOnlyWhatMayBeClosed()
    {
        using var scene = new MenuScene();
        var shop = scene.Prepare(ShopScreen);
        scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        foreach (var (refuses, ignores, waits) in (ReadOnlySpan<(bool, bool, bool)>)[(true, false, false), (false, true, false), (false, false, true)])
        {
            (shop.Refuses, shop.IgnoresBackKey, scene.Popups.MustWaitAnim) = (refuses, ignores, waits);
            scene.Panels.BackGlobalWindow();
            Assert.True(shop.IsOpened);
        }
        scene.Popups.MustWaitAnim = false;
        scene.Panels.BackGlobalWindow();
        Assert.False(shop.IsOpened);

        var heard = 0;
        AppSignals.EscapeButton.Listen(GameManager.Instance, () => heard++);
        scene.Panels.BackGlobalWindow();
        Assert.Equal(1, heard);

        scene.Panels.SetRootPanel(MainScreen);
        scene.Panels.BackGlobalWindow();
        Assert.Equal(Notification, scene.Panels.CurrentWindow);
    }

    [Fact]
    public void APanelThatIsMadeAnewIsAnotherOneEachTime()
    {
        using var scene = new MenuScene();
        var first = scene.Prepare(ShopScreen);
        first.DestroysOnClose = true;
        scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        first.Close();
        var second = scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        scene.Step(60);
        Assert.True(first == null);
        Assert.True(second!.IsActive && second.IsOpened);
    }

    private static MenuScene WithAccount()
    {
        var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        DataAccountPlayer.PlayerStarterPack = new PlayerStarterPack();
        // The screens of these events close unless the event is running.
        var now = GameManager.GetCurrentTime();
        foreach (var live in (GameEventType[])[GameEventType.EVENT_BLACK_FRIDAY, GameEventType.EVENT_CELESTIAL_HAVEN, GameEventType.EVENT_CUSTOMIZE_BUNDLE,
            GameEventType.EVENT_SHOP_BATTLE_PASS, GameEventType.EVENT_STARTER_ACCUMULATION, GameEventType.EVENT_SUMMER_SALE])
            DataAccountPlayer.PlayerEventTimes.EventTimes[live] = new EventTime { EventType = live, DataId = 1, StartTime = now - 1, EndTime = now + 1000 };
        return scene;
    }
}
