using System.Numerics;

namespace Eightfold.Tests;

public sealed class LeaveBattleTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>After a defeat, the player may choose to improve his equipment first.</summary>
    [Theory]
    [InlineData(HubRequest.None, HubRequest.OpenSurvival2)]
    [InlineData(HubRequest.OpenEquipment, HubRequest.OpenEquipment)]
    public void BattleReturnsToItsScreenUnlessAnotherIsRequested(HubRequest request, HubRequest expected)
    {
        World.Scenes.Load(nameof(SceneName.gameplaySurvival2Mode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        SceneManager.Instance.PendingHubScreen = request;
        ManagerModeBase.Instance!.ReturnToHub();
        Assert.Equal(expected, SceneManager.Instance.PendingHubScreen);
    }

    [Theory]
    [InlineData(SceneName.gameplayTowerMode, true)]
    [InlineData(SceneName.gameplayHeroBoostRuziroLand, true)]
    [InlineData(SceneName.gameplaySurvivalMode, true)]
    [InlineData(SceneName.gameplayDailyDungeonMode, false)]
    public void LeavingWarnsIfEntryCostsWouldBeLost(SceneName scene, bool hasWarning)
    {
        World.Scenes.Load($"{scene}");
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        Assert.Equal(hasWarning, ManagerModeBase.Instance!.LeaveWarning is not null);
    }

    /// <summary>Covers a loss of focus during a battle and before its start.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BattlePausesWhenWindowLosesFocus(bool isBeforeStart)
    {
        World.Scenes.Load(nameof(SceneName.gameplayGuildMode));
        if (isBeforeStart) World.SetFocus(false);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        if (!isBeforeStart) World.SetFocus(false);
        _world.Step(5);
        Assert.Equal((true, PanelType.BattleSettings), (GameApp.IsPaused, MainMenuCanvas.Instance!.Panels.CurrentPanel));
    }

    /// <summary>The player needs time to reach for the keyboard, and key hints have to change at once.</summary>
    [Fact]
    public void BattlePausesWhenGamepadIsDisconnected()
    {
        World.Scenes.Load(nameof(SceneName.gameplayGuildMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        _world.Input.LeftStick = Vector2.UnitX;
        _world.Step(5);
        Assert.Equal((false, InputDevice.Gamepad), (GameApp.IsPaused, World.Input.Device));
        (_world.Input.HasGamepad, _world.Input.LeftStick) = (false, default);
        _world.Step(5);
        Assert.Equal((true, InputDevice.Keyboard), (GameApp.IsPaused, World.Input.Device));
    }

    /// <summary>The window may lose focus while the player waits for the server's response or watches an ad.</summary>
    [Fact]
    public void BattlePausesAfterReviveWithoutFocus()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.FirstStageStep };
        var panels = DieAndLoseFocus();
        ((ReviveOfferPopup)panels.GetCurrentPanel()!).ConfirmOnClick();
        _world.Step(60);
        Assert.Equal((false, true, PanelType.BattleSettings), (ManagerModeBase.Instance!.IsFightInactive, GameApp.IsPaused, panels.CurrentPanel));
    }

    /// <summary>Otherwise the player would return to a defeat.</summary>
    [Fact]
    public void ReviveCountdownStopsWithoutFocus()
    {
        var panels = DieAndLoseFocus();
        _world.Step(1200);
        Assert.Equal(PanelType.RevivePopup, panels.CurrentPanel);
        World.SetFocus(true);
        _world.StepUntil(() => panels.CurrentPanel != PanelType.RevivePopup);
    }

    /// <summary>Loses a battle, and takes the focus away once the revive popup is open.</summary>
    private PanelManager DieAndLoseFocus()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        ManagerModeBase.Instance!.Finish(isWin: false);
        var panels = MainMenuCanvas.Instance!.Panels;
        _world.StepUntil(() => panels.CurrentPanel == PanelType.RevivePopup);
        World.SetFocus(false);
        return panels;
    }
}
