namespace Eightfold.Server.Tests;

/// <summary>Nobody is called for nothing.</summary>
public sealed class CallTests : RealClient
{
    /// <summary>Seconds in frames: a popup that opens by itself has done so, a screen has come in.</summary>
    private const int Popups = 120, Screen = 60, Leaving = 30;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhereTheHomeScreenCallsThereIsSomethingToDo(bool isVeteran)
    {
        using var server = Serve(clock: new SetClock("2026-01-13"));
        Begin();
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            if (isVeteran) new Veteran(server, account).Make();
            // Otherwise the chests ask for them first.
            account.Get<PlayerShop>().WishListWeaponHeroes = [0, 1, 2];
        });
        Fetch();
        EnterHub();
        Game.Step(Popups);
        GoHome();
        var (called, idle) = (0, new List<MainMenuPanelType>());
        foreach (var entry in In<HomeEntry>(Panels.GetCurrentPanel()!.Object).Where(Calls))
        {
            called++;
            entry.Enter();
            Game.StepUntil(() => Panels.CurrentWindow is not (MainMenuPanelType.MainScreen or MainMenuPanelType.Waiting));
            Game.Step(Screen);
            if (!HasSomethingToDo(Panels.GetCurrentPanel()!.Object)) idle.Add(entry.Panel);
            GoHome();
        }
        Assert.True(called > 2);
        Assert.Empty(idle);
    }

    private static bool Calls(HomeEntry entry) =>
        entry.IsOpen && entry.Object.IsActive && (entry.Panel == MainMenuPanelType.CampaignScreen || HasDot(entry.Object));

    /// <summary>A dot that leads on, something golden, or the stage that comes next.</summary>
    private static bool HasSomethingToDo(SceneObject screen) => HasDot(screen)
        || In<Button>(screen).Exists(button => button.IsFirst && button.Reacts)
        || In<ModuleItemNodeLevel>(screen).Exists(node => node.Object.Child("checkPoint")!.IsActive);

    private static bool HasDot(SceneObject parent) => In<Image>(parent).Exists(image => image.Object.IsActive && image.Sprite?.Name is "common/badge" or "common/badge_count");

    private void GoHome()
    {
        for (var step = 0; Panels.CurrentWindow != MainMenuPanelType.MainScreen; step++)
        {
            Assert.True(step < 10, $"{Panels.CurrentWindow} doesn't close");
            Panels.CloseCurrentPopupAndOpenOrigin();
            Game.Step(Leaving);
        }
    }

    private static List<T> In<T>(SceneObject parent) where T : SceneComponent
    {
        var found = new List<T>();
        parent.GetAllInChildren(found);
        return found;
    }
}
