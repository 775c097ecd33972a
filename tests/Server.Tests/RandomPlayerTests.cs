using System.Numerics;

namespace Eightfold.Server.Tests;

/// <summary>
/// Presses random controls, with the mouse alone or the keyboard alone. The player always has to find the way back to
/// the home screen, and client and server have to agree on the account.
/// </summary>
public sealed class RandomPlayerTests : RealClient
{
    private const int Walks = 8, PressesOfWalk = 10, MostPressesHome = 200;

    /// <summary>Expected error message, for actions that the player can't afford.</summary>
    private static readonly string TooDear = $"LOGIC_CODE: {(int)LogicCode.NOT_ENOUGH_RESOURCES}";

    private static readonly Key[] Directions = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Inputs since the player last left the home screen, for failure messages.</summary>
    private readonly List<string> _way = [];

    private Random _luck = null!;
    private bool _hasMouse;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    private static bool IsHome => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
        && Panels.CurrentWindow == MainMenuPanelType.MainScreen
        && !PopupManager_uGUI.Instance.HaveAnyQueuePopup();

    /// <summary>Whether Escape leads to the previous screen. On the title and home screens, it quits the game.</summary>
    private static bool CanGoBack => World.Scenes.Current.Name != nameof(SceneName.loadingMenu) && Panels.CurrentWindow != MainMenuPanelType.MainScreen;

    /// <summary>Whether no request, animation or scene change is in progress. The title screen also has to show a login button.</summary>
    private static bool IsQuiet =>
        NetworkController.Instance.Requests.IsIdle && !PopupManager_uGUI.Instance.MustWaitAnim && World.Scenes.Current.Name != nameof(SceneName.loadingScene)
            && (World.Scenes.Current.Name != nameof(SceneName.loadingMenu) || Find("tabToPlayButton") != null || Find("loginByGuest") != null);

    /// <param name="days">Days of sample progress; 0 for a new player.</param>
    [Theory]
    [InlineData(true, 0, 1)]
    [InlineData(true, 30, 2)]
    [InlineData(false, 0, 3)]
    [InlineData(false, 30, 4)]
    public void AlwaysComesHome(bool hasMouse, int days, int seed)
    {
        (_hasMouse, _luck) = (hasMouse, new Random(seed));
        (World.Device.Services.Ads, World.Device.Services.Store) = (new HouseAds(), new PocketMoneyStore());
        using var server = Serve(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero)));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Settle();
        Press(Key.Enter);
        Game.StepUntil(() => World.Scenes.Current.Name != nameof(SceneName.loadingMenu));
        Settle();
        server.Accounts.Change(() =>
        {
            var account = Account(server);
            if (days > 0) new SampleProgress(server, account, days).Fill();
            else account.Info.TutorialStep = PlayerBasicInfo.CompletedTutorialStep;
            // The popup for the wish list can't be closed before the list is full.
            account.Get<PlayerShop>().WishListWeaponHeroes = [0, 1, 2];
        });
        SceneHelper.ToSceneLoading();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu));
        Settle();
        ComeHome();
        for (var walk = 0; walk < Walks; walk++)
        {
            _way.Clear();
            for (var press = 0; press < PressesOfWalk; press++) TryAnything();
            ComeHome();
            Assert.Equal((false, 1f, false), (GameApp.IsGamePause, World.Time.Scale.Value, Panels.IsBlockedByRequest));
            NetworkController.Instance.Requests.RunDeferred();
            Settle();
            server.Accounts.Change(() => Expect(AccountComparison.FindDifferences(DataAccountPlayer.Account, Account(server), server.RuleBook)));
            Expect(Game.Complaints.FindAll(complaint => complaint != TooDear));
        }
    }

    private static Account Account(GameServer server) => server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;

    private void TryAnything()
    {
        if (ManagerModeBase.Instance is { IsFinishGame: false } battle) battle.Finish(isWin: _luck.Next(2) == 0);
        else if (_hasMouse)
        {
            var seen = Reachable;
            // Sometimes presses again before the server has responded.
            for (var presses = Math.Max(1, _luck.Next(4)); presses > 0; presses--) Point(Choose(seen));
        }
        else
        {
            for (var steps = _luck.Next(4); steps > 0; steps--) Press(Directions[_luck.Next(Directions.Length)]);
            Press(CanGoBack && _luck.Next(5) == 0 ? Key.Escape : Key.Enter);
        }
        Settle();
    }

    /// <summary>Presses back buttons until the home screen is open, and other controls where there is none.</summary>
    private void ComeHome()
    {
        for (var press = 0; !IsHome; press++)
        {
            if (press > MostPressesHome) Expect([$"he is lost in {World.Scenes.Current.Name}, {Panels.CurrentWindow}"]);
            if (press % 5 == 4 || ManagerModeBase.Instance is { IsFinishGame: false }) TryAnything();
            else if (_hasMouse) Point(Choose(WaysHome));
            else
            {
                var place = Panels.CurrentWindow;
                if (CanGoBack) Press(Key.Escape);
                Settle();
                // Escape doesn't close questions that need an answer.
                if (Panels.CurrentWindow == place) TryAnything();
            }
            Settle();
        }
    }

    private static List<Control> WaysHome => Reachable is var there && there.FindAll(LeadsBack) is { Count: > 0 } back ? back
        : there.FindAll(control => control.IsDefault) is { Count: > 0 } golden ? golden
        : there;

    private static bool LeadsBack(Control control) => control.Keys.Length == 0 && control.Object.GetInChildren<KeyHint>() != null;

    private static List<Control> Reachable
    {
        get
        {
            var all = new List<Control>();
            World.Scenes.FindAll(all);
            return all.FindAll(control => control.IsPressable);
        }
    }

    private Control? Choose(List<Control> controls) => controls.Count == 0 ? null : controls[_luck.Next(controls.Count)];

    private void Point(Control? control)
    {
        if (control == null) return;
        _way.Add($"{Panels.CurrentWindow}: {control.Object.Path}");
        Click(control!);
    }

    private void Press(Key key)
    {
        _way.Add($"{Panels.CurrentWindow}: {key}");
        Game.Press(key, 2, then: 1);
    }

    private void Settle()
    {
        Game.StepUntil(() => IsQuiet);
        Game.Step(40);
        Game.StepUntil(() => IsQuiet);
    }

    private void Expect(List<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', [.. faults, "after:", .. _way]));
}
