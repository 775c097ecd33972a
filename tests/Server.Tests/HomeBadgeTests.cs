namespace Eightfold.Server.Tests;

/// <summary>Checks that the badges of the home screen are justified.</summary>
public sealed class HomeBadgeTests : ClientServerTestBase
{
    /// <summary>Frames until automatic popups have appeared, and until a screen has opened.</summary>
    private const int PopupFrames = 120, ScreenFrames = 60;

    /// <summary>Maximum number of clicks from a badge to an available action.</summary>
    private const int MaxClicks = 8;

    private static MainMenuCanvas Canvas => MainMenuCanvas.Instance!;

    private static PanelManager Panels => Canvas.Panels;

    /// <summary>Follows each badge of the home screen, over the badges of the screens behind it, to an available action or a new item.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(30)]
    [InlineData(90)]
    public void BadgesLeadToAvailableActions(int day)
    {
        var clock = new ManualClock("2026-01-12");
        using var server = StartServer(clock: clock);
        LogIn();
        clock.Advance(TimeSpan.FromDays(day));
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            if (day > 1) new SampleProgress(server, account, day).Fill();
            // Without a wish list, the chest screen asks for one first.
            account.Get<PlayerShop>().WishListHeroes = [0, 1, 2];
        });
        FetchAccount();
        EnterHub();
        Game.Step(PopupFrames);
        GoHome();
        var unjustified = new List<string>();
        var badgeControls = FindBadges(Canvas.Object).ConvertAll(GetControl);
        foreach (var control in badgeControls)
        {
            if (FollowBadge(control) is { } path) unjustified.Add($"{control.Name}: {path}");
            GoHome();
        }
        Assert.True(badgeControls.Count > 2);
        Assert.True(unjustified.Count == 0, string.Join("; ", unjustified));
    }

    /// <returns>Path to a screen without an available action; null if the badge is justified.</returns>
    private string? FollowBadge(Control badgeControl)
    {
        var clickedControls = new List<Control>();
        for (var next = badgeControl; next != null && clickedControls.Count < MaxClicks;)
        {
            var previousControls = FindBadges(Canvas.Object).ConvertAll(GetControl);
            clickedControls.Add(next);
            ActivateAndWait(next);
            var screen = Panels.GetCurrentPanel()!.Object;
            // Badges that were visible before the click are followed separately.
            var nextControl = FindBadges(screen).ConvertAll(GetControl).Find(control => control.IsUsable
                && !previousControls.Contains(control)
                && !clickedControls.Contains(control)
                && control.Object.Get<Toggle>().OrNull()?.On != true);
            // Without another badge to follow, either this one disappears because its news was seen, or the screen offers an action.
            if (nextControl == null ? !HasBadge(next.Object) || OffersAction(screen) : OffersAction(nextControl.Object)) return null;
            next = nextControl!;
        }
        return string.Join(" > ", clickedControls.Select(control => control.Name).Prepend($"{Panels.CurrentPanel}"));
    }

    private void ActivateAndWait(Control control)
    {
        if (control.Object.Get<Toggle>().OrNull() is { } toggle) toggle.On = true;
        else control.Object.Get<Button>()!.Click();
        Game.Step(ScreenFrames);
        Game.StepUntil(() => Panels.CurrentPanel != PanelType.WaitingForServer && !Panels.IsBlockedByRequest);
    }

    /// <summary>Whether the screen has the next stage, or a usable button that is golden, shows an ad or holds a new item.</summary>
    private static bool OffersAction(SceneObject screen) => FindIn<Image>(screen).Exists(image =>
            image.IsActive && image.Sprite?.Name is { } name && (name.EndsWith("_gold") || name is "hub/icon_video" or "common/slot_new")
                && image.Object.GetInParents<Button>().OrNull()?.IsUsable == true)
        || FindIn<StageNode>(screen).Exists(node => node.Object.Child("checkPoint")!.IsActive);

    private static bool HasBadge(SceneObject parent) => FindBadges(parent).Count > 0;

    /// <summary>Finds the active badges. The one of an empty costume slot is left out: any costume can be worn there, but no golden button says so.</summary>
    private static List<Image> FindBadges(SceneObject parent) => FindIn<Image>(parent).FindAll(image => image.Object.IsActive
        && image.Sprite?.Name is "common/badge" or "common/badge_count"
        && image.Object.GetInParents<ModuleItemSlotEquipment>() is not { SlotType: EquipmentType.Skin });

    /// <summary>Returns the control that a badge belongs to.</summary>
    private static Control GetControl(Image badge) => badge.Object.GetInParents<Control>()!;
}
