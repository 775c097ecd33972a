namespace Eightfold.Server.Tests;

/// <summary>
/// Presses random controls, with the mouse alone or the keyboard alone. The player always has to find the way back to
/// the home screen, and client and server have to agree on the account.
/// </summary>
public sealed class RandomInputTests : ClientServerTestBase
{
    private const int WalkCount = 8, InputsPerWalk = 10, MaxInputsToGetHome = 200;

    /// <summary>Expected error message, for actions that the player can't afford.</summary>
    private static readonly string NotEnoughResourcesError = $"LOGIC_CODE: {(int)LogicCode.NOT_ENOUGH_RESOURCES}";

    private static readonly Key[] ArrowKeys = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Inputs since the player last left the home screen, for failure messages.</summary>
    private readonly List<string> _inputs = [];

    private Random _random = null!;
    private bool _hasMouse;

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    private static bool IsHome => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
        && Panels.CurrentPanel == PanelType.MainScreen
        && !PopupManager.Instance.HasQueuedPopups();

    /// <summary>Whether Escape leads to the previous screen. On the title and home screens, it quits the game.</summary>
    private static bool CanGoBack => World.Scenes.Current.Name != nameof(SceneName.loadingMenu) && Panels.CurrentPanel != PanelType.MainScreen;

    /// <summary>Whether no request, animation or scene change is in progress. The title screen also has to show a login button.</summary>
    private static bool IsIdle =>
        NetworkController.Instance.Requests.IsIdle && !PopupManager.Instance.IsInputLocked && World.Scenes.Current.Name != nameof(SceneName.loadingScene)
            && (World.Scenes.Current.Name != nameof(SceneName.loadingMenu) || FindButton("tabToPlayButton") != null || FindButton("loginByGuest") != null);

    /// <param name="days">Days of sample progress; 0 for a new player.</param>
    [Theory]
    [InlineData(true, 0, 1)]
    [InlineData(true, 30, 2)]
    [InlineData(false, 0, 3)]
    [InlineData(false, 30, 4)]
    public void RandomInputsNeverTrapThePlayer(bool hasMouse, int days, int seed)
    {
        (_hasMouse, _random) = (hasMouse, new Random(seed));
        (World.Device.Services.Ads, World.Device.Services.Store) = (new HouseAdService(), new PocketMoneyStore());
        using var server = StartServer(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero)));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        WaitUntilIdle();
        Press(Key.Enter);
        Game.StepUntil(() => World.Scenes.Current.Name != nameof(SceneName.loadingMenu));
        WaitUntilIdle();
        server.Accounts.RunAndSave(() =>
        {
            var account = Account(server);
            if (days > 0) new SampleProgress(server, account, days).Fill();
            else account.Info.TutorialStep = PlayerBasicInfo.CompletedTutorialStep;
            // The popup for the wish list can't be closed before the list is full.
            account.Get<PlayerShop>().WishListHeroes = [0, 1, 2];
        });
        SceneHelper.ReturnToTitle();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu));
        WaitUntilIdle();
        ReturnHome();
        for (var walk = 0; walk < WalkCount; walk++)
        {
            _inputs.Clear();
            for (var press = 0; press < InputsPerWalk; press++) SendRandomInput();
            ReturnHome();
            Assert.Equal((false, 1f, false), (GameApp.IsPaused, World.Time.Scale.Value, Panels.IsBlockedByRequest));
            NetworkController.Instance.Requests.RunDeferred();
            WaitUntilIdle();
            server.Accounts.RunAndSave(() => AssertNoProblems(AccountComparison.FindDifferences(DataAccountPlayer.Account, Account(server), server.RuleBook)));
            AssertNoProblems(Game.LoggedProblems.FindAll(complaint => complaint != NotEnoughResourcesError));
        }
    }

    private static Account Account(GameServer server) => server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;

    private void SendRandomInput()
    {
        if (ManagerModeBase.Instance is { IsFightInactive: false } battle) battle.Finish(isWin: _random.Next(2) == 0);
        else if (_hasMouse)
        {
            var controls = PressableControls;
            // Sometimes presses again before the server has responded.
            for (var presses = Math.Max(1, _random.Next(4)); presses > 0; presses--) ClickControl(ChooseRandomly(controls));
        }
        else
        {
            for (var steps = _random.Next(4); steps > 0; steps--) Press(ArrowKeys[_random.Next(ArrowKeys.Length)]);
            Press(CanGoBack && _random.Next(5) == 0 ? Key.Escape : Key.Enter);
        }
        WaitUntilIdle();
    }

    /// <summary>Presses back buttons until the home screen is open, and other controls where there is none.</summary>
    private void ReturnHome()
    {
        for (var press = 0; !IsHome; press++)
        {
            if (press > MaxInputsToGetHome) AssertNoProblems([$"he is lost in {World.Scenes.Current.Name}, {Panels.CurrentPanel}"]);
            if (press % 5 == 4 || ManagerModeBase.Instance is { IsFightInactive: false }) SendRandomInput();
            else if (_hasMouse) ClickControl(ChooseRandomly(ControlsThatLeadHome));
            else
            {
                var previousScreen = Panels.CurrentPanel;
                if (CanGoBack) Press(Key.Escape);
                WaitUntilIdle();
                // Escape doesn't close questions that need an answer.
                if (Panels.CurrentPanel == previousScreen) SendRandomInput();
            }
            WaitUntilIdle();
        }
    }

    private static List<Control> ControlsThatLeadHome =>
        PressableControls is var controls && controls.FindAll(IsBackButton) is { Count: > 0 } backButtons ? backButtons
        : controls.FindAll(control => control.IsDefault) is { Count: > 0 } defaultButtons ? defaultButtons
        : controls;

    private static bool IsBackButton(Control control) => control.ShortcutKeys.Length == 0 && control.Object.GetInChildren<KeyHint>() != null;

    private static List<Control> PressableControls
    {
        get
        {
            var controls = new List<Control>();
            World.Scenes.FindAll(controls);
            return controls.FindAll(control => control.IsPressable);
        }
    }

    private Control? ChooseRandomly(List<Control> controls) => controls.Count == 0 ? null : controls[_random.Next(controls.Count)];

    private void ClickControl(Control? control)
    {
        if (control == null) return;
        _inputs.Add($"{Panels.CurrentPanel}: {control.Object.Path}");
        Click(control!);
    }

    private void Press(Key key)
    {
        _inputs.Add($"{Panels.CurrentPanel}: {key}");
        Game.Press(key, 2, framesAfterRelease: 1);
    }

    private void WaitUntilIdle()
    {
        Game.StepUntil(() => IsIdle);
        Game.Step(40);
        Game.StepUntil(() => IsIdle);
    }

    private void AssertNoProblems(List<string> problems) => Assert.True(problems.Count == 0, string.Join('\n', [.. problems, "after:", .. _inputs]));
}
