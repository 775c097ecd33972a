using System.Numerics;

namespace Eightfold.Server.Tests;

/// <summary>
/// Somebody who tries whatever he comes to, with a mouse alone or with keys alone: he always finds home again, and nothing is lost on the way.
/// </summary>
public sealed class RandomPlayerTests : RealClient
{
    private const int Walks = 8, PressesOfWalk = 10, MostPressesHome = 200;

    /// <summary>He reads that, and can do something about it.</summary>
    private static readonly string TooDear = $"LOGIC_CODE: {(int)LogicCode.NOT_ENOUGH_RESOURCES}";

    private static readonly Key[] Directions = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Since he left home.</summary>
    private readonly List<string> _way = [];

    private Random _luck = null!;
    private bool _hasMouse;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    private static bool IsHome => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
        && Panels.CurrentWindow == MainMenuPanelType.MainScreen
        && !PopupManager_uGUI.Instance.HaveAnyQueuePopup();

    /// <summary>Elsewhere that leads out of the game.</summary>
    private static bool CanGoBack => World.Scenes.Current.Name != nameof(SceneName.loadingMenu) && Panels.CurrentWindow != MainMenuPanelType.MainScreen;

    /// <summary>Nothing is on its way. On the title one waits until one can begin.</summary>
    private static bool IsQuiet =>
        NetworkController.Instance.Requests.IsIdle && !PopupManager_uGUI.Instance.MustWaitAnim && World.Scenes.Current.Name != nameof(SceneName.loadingScene)
            && (World.Scenes.Current.Name != nameof(SceneName.loadingMenu) || Find("tabToPlayButton") != null || Find("loginByGuest") != null);

    /// <param name="days">That he has played before.</param>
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
            // This has to be answered, with as many as there is room for.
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
            // At times he presses on before anything has answered.
            for (var presses = Math.Max(1, _luck.Next(4)); presses > 0; presses--) Point(Choose(seen));
        }
        else
        {
            for (var steps = _luck.Next(4); steps > 0; steps--) Press(Directions[_luck.Next(Directions.Length)]);
            Press(CanGoBack && _luck.Next(5) == 0 ? Key.Escape : Key.Enter);
        }
        Settle();
    }

    /// <summary>By what leads back, or else by what leads on.</summary>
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
                // It has to be answered.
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
