namespace Eightfold.Server.Tests;

/// <summary>The tower screen against a real server.</summary>
public sealed class TowerScreenTests : ClientServerTestBase
{
    /// <summary>The screen opens at the next floor. Other floors can be viewed, but not started. A double click pays once.</summary>
    [Fact]
    public void OnlyNextFloorCanBeStartedAndIsPaidOnce()
    {
        using var server = StartServer();
        LogIn();
        var playerId = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(playerId)!;
            FeatureUnlocker.UnlockAll(server, account);
            account.Get<PlayerTower>().SetCompletedFloor(3, (int)DifficultyLevel.Normal);
            (account.Info.Money[MoneyType.Stamina], account.Heroes.GetPlayerHero(0)!.Level) = (10, 60);
        });
        FetchAccount();
        EnterHub();

        var screen = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.TowerScreen)!.Object;
        var (floors, panel) = (screen.GetInChildren<FloorSelection>()!, screen.GetInChildren<FloorDetails>()!);
        Assert.Equal((4, true), (floors.SelectedFloor, CanStart(4)));
        Assert.Equal((false, false, false), (CanStart(3), CanStart(5), CanStart(50)));
        Assert.True(CanStart(4));
        // A taller window keeps the selected floor, and the lowest floor can still be selected.
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(960, 1080);
        Game.Step(2);
        Assert.Equal(4, floors.SelectedFloor);
        Assert.Equal((false, 1), (CanStart(1), floors.SelectedFloor));
        // As after a reconnect.
        FetchAccount(PlayerDataType.TOWER);
        Assert.Equal(1, floors.SelectedFloor);
        Assert.True(CanStart(4));
        panel.OnClickStart();
        panel.OnClickStart();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerTowerMode { IsFightInactive: false });
        Assert.Equal((4, 5), (ManagerTowerMode.FloorId, server.Accounts.Open(playerId)!.Info.Money[MoneyType.Stamina]));
        Assert.Equal(5, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));

        // After the end of the season, a retry would only abort the current attempt.
        Assert.True(CanRetry());
        Assert.False(CanRetry(duringPause: () =>
        {
            // A ping would reset the client's clock if only that was changed.
            server.SkipTime((int)(DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.TOWER)!.EndTime - server.Now) + 1);
            GameManager.SetServerTime(server.Now);
        }));
        Assert.False(CanRetry());

        bool CanStart(int floor)
        {
            floors.MoveToFloor(floor, seconds: 0);
            Game.Step(2);
            return panel.Object.Child("startBtn")!.Get<Button>()!.Interactable;
        }

        bool CanRetry(Action? duringPause = null)
        {
            ManagerModeBase.Instance!.PauseGame();
            var pause = MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!;
            if (duringPause is not null)
            {
                duringPause();
                Game.Step();
            }
            var canRetry = pause.Object.Child("ways/buttons/retryButton")!.ActiveSelf;
            pause.Close();
            Game.StepUntil(() => !GameApp.IsPaused);
            return canRetry;
        }
    }
}
