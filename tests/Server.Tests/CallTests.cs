namespace Eightfold.Server.Tests;

/// <summary>Nobody is called for nothing.</summary>
public sealed class CallTests : RealClient
{
    /// <summary>Seconds in frames: a popup that opens by itself has done so, a screen has come in.</summary>
    private const int Popups = 120, Screen = 60;

    /// <summary>Nobody presses more often to get to what he was called for.</summary>
    private const int MostPresses = 8;

    private static MainMenuCanvas Canvas => MainMenuCanvas.Instance!;

    private static PanelUGUIControl Panels => Canvas.ControllerPanel;

    /// <summary>Each dot of the home screen leads, from dot to dot, to something that can be done, or to what is new.</summary>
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
            // Otherwise the chests ask for them first.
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

    /// <returns>Where a way ends at which there is nothing to do; null for a good one.</returns>
    private string? Follow(Control way)
    {
        var pressed = new List<Control>();
        for (var next = way; next != null && pressed.Count < MostPresses;)
        {
            var before = DotsOf(Canvas.Object).ConvertAll(WayOf);
            pressed.Add(next);
            Press(next);
            var screen = Panels.GetCurrentPanel()!.Object;
            // Those beside it have their own ways.
            var further = DotsOf(screen).ConvertAll(WayOf).Find(control => control.IsUsable
                && !before.Contains(control)
                && !pressed.Contains(control)
                && control.Object.Get<Toggle>().OrNull()?.On != true);
            // What was new isn't any more.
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

    /// <summary>Something golden, a video, a thing that is new, or the stage that comes next.</summary>
    private static bool HasSomethingToDo(SceneObject screen) => In<Image>(screen).Exists(image =>
            image.IsActive && image.Sprite?.Name is { } name && (name.EndsWith("_gold") || name is "hub/icon_video" or "common/slot_new")
                && image.Object.GetInParents<Button>().OrNull()?.IsUsable == true)
        || In<ModuleItemNodeLevel>(screen).Exists(node => node.Object.Child("checkPoint")!.IsActive);

    private static bool HasDot(SceneObject parent) => DotsOf(parent).Count > 0;

    private static List<Image> DotsOf(SceneObject parent) =>
        In<Image>(parent).FindAll(image => image.Object.IsActive && image.Sprite?.Name is "common/badge" or "common/badge_count");

    /// <summary>What one presses who follows a dot.</summary>
    private static Control WayOf(Image dot) => dot.Object.GetInParents<Control>()!;
}
