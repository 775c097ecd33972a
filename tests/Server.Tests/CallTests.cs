namespace Eightfold.Server.Tests;

/// <summary>Checks that the badges of the home screen are justified.</summary>
public sealed class CallTests : RealClient
{
    /// <summary>Frames until automatic popups have appeared, and until a screen has opened.</summary>
    private const int Popups = 120, Screen = 60;

    /// <summary>Maximum number of clicks from a badge to an available action.</summary>
    private const int MostPresses = 8;

    private static MainMenuCanvas Canvas => MainMenuCanvas.Instance!;

    private static PanelUGUIControl Panels => Canvas.ControllerPanel;

    /// <summary>Follows each badge of the home screen, over the badges of the screens behind it, to an available action or a new item.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(30)]
    [InlineData(90)]
    public void EachDotLeadsToSomethingToDo(int day)
    {
        var clock = new SetClock("2026-01-12");
        using var server = Serve(clock: clock);
        Begin();
        clock.Pass(TimeSpan.FromDays(day));
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            if (day > 1) new SampleProgress(server, account, day).Fill();
            // Without a wish list, the chest screen asks for one first.
            account.Get<PlayerShop>().WishListWeaponHeroes = [0, 1, 2];
        });
        Fetch();
        EnterHub();
        Game.Step(Popups);
        GoHome();
        var lost = new List<string>();
        var calls = DotsOf(Canvas.Object).ConvertAll(WayOf);
        foreach (var call in calls)
        {
            if (Follow(call) is { } end) lost.Add($"{call.Name}: {end}");
            GoHome();
        }
        Assert.True(calls.Count > 2);
        Assert.True(lost.Count == 0, string.Join("; ", lost));
    }

    /// <returns>Path to a screen without an available action; null if the badge is justified.</returns>
    private string? Follow(Control way)
    {
        var pressed = new List<Control>();
        for (var next = way; next != null && pressed.Count < MostPresses;)
        {
            var before = DotsOf(Canvas.Object).ConvertAll(WayOf);
            pressed.Add(next);
            Press(next);
            var screen = Panels.GetCurrentPanel()!.Object;
            // Badges that were visible before the click are followed separately.
            var further = DotsOf(screen).ConvertAll(WayOf).Find(control => control.IsUsable
                && !before.Contains(control)
                && !pressed.Contains(control)
                && control.Object.Get<Toggle>().OrNull()?.On != true);
            // Without another badge to follow, either this one disappears because its news was seen, or the screen offers an action.
            if (further == null ? !HasDot(next.Object) || HasSomethingToDo(screen) : HasSomethingToDo(further.Object)) return null;
            next = further!;
        }
        return string.Join(" > ", pressed.Select(control => control.Name).Prepend($"{Panels.CurrentWindow}"));
    }

    private void Press(Control control)
    {
        if (control.Object.Get<Toggle>().OrNull() is { } toggle) toggle.On = true;
        else control.Object.Get<Button>()!.Click();
        Game.Step(Screen);
        Game.StepUntil(() => Panels.CurrentWindow != MainMenuPanelType.Waiting && !Panels.IsBlockedByRequest);
    }

    /// <summary>Whether the screen has the next stage, or a usable button that is golden, shows an ad or holds a new item.</summary>
    private static bool HasSomethingToDo(SceneObject screen) => In<Image>(screen).Exists(image =>
            image.IsActive && image.Sprite?.Name is { } name && (name.EndsWith("_gold") || name is "hub/icon_video" or "common/slot_new")
                && image.Object.GetInParents<Button>().OrNull()?.IsUsable == true)
        || In<ModuleItemNodeLevel>(screen).Exists(node => node.Object.Child("checkPoint")!.IsActive);

    private static bool HasDot(SceneObject parent) => DotsOf(parent).Count > 0;

    private static List<Image> DotsOf(SceneObject parent) =>
        In<Image>(parent).FindAll(image => image.Object.IsActive && image.Sprite?.Name is "common/badge" or "common/badge_count");

    /// <summary>Returns the control that a badge belongs to.</summary>
    private static Control WayOf(Image dot) => dot.Object.GetInParents<Control>()!;
}
