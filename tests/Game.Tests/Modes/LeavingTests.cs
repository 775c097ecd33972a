using System.Numerics;

namespace Eightfold.Tests;

public sealed class LeavingTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>After a defeat, the player may choose to improve his equipment first.</summary>
    [Theory]
    [InlineData(HubRequest.None, HubRequest.OpenSurvival2)]
    [InlineData(HubRequest.OpenUpdateEquipment, HubRequest.OpenUpdateEquipment)]
    public void ABattleLeadsBackToItsBeginningUnlessSomethingElseIsAskedFor(HubRequest asked, HubRequest expected)
    {
        World.Scenes.Load(nameof(SceneName.gameplaySurvival2Mode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        SceneManager.Instance.EventChangeScene = asked;
        ManagerModeBase.Instance!.BackMenu();
        Assert.Equal(expected, SceneManager.Instance.EventChangeScene);
    }

    [Theory]
    [InlineData(SceneName.gameplayTowerMode, true)]
    [InlineData(SceneName.gameplayHeroBoostRuziroLand, true)]
    [InlineData(SceneName.gameplaySurvivalMode, true)]
    [InlineData(SceneName.gameplayDailyDungeonMode, false)]
    public void WhoWouldLoseWhatAFightTookIsAskedBeforeHeLeaves(SceneName scene, bool isAsked)
    {
        World.Scenes.Load($"{scene}");
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Assert.Equal(isAsked, ManagerModeBase.Instance!.LeaveWarning is not null);
    }

    /// <summary>Covers a loss of focus during a battle and before its start.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFightWaitsForWhoLooksElsewhere(bool isEarly)
    {
        World.Scenes.Load(nameof(SceneName.gameplayGuildMode));
        if (isEarly) World.SetFocus(false);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        if (!isEarly) World.SetFocus(false);
        _world.Step(5);
        Assert.Equal((true, MainMenuPanelType.SettingOnPlay), (GameApp.IsGamePause, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow));
    }

    /// <summary>The player needs time to reach for the keyboard, and key hints have to change at once.</summary>
    [Fact]
    public void AFightWaitsForWhoseGamepadIsPulledOut()
    {
        World.Scenes.Load(nameof(SceneName.gameplayGuildMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        _world.Input.LeftStick = Vector2.UnitX;
        _world.Step(5);
        Assert.Equal((false, InputDevice.Gamepad), (GameApp.IsGamePause, World.Input.Device));
        (_world.Input.HasGamepad, _world.Input.LeftStick) = (false, default);
        _world.Step(5);
        Assert.Equal((true, InputDevice.Keyboard), (GameApp.IsGamePause, World.Input.Device));
    }

    /// <summary>The window may lose focus while the player waits for the server's response or watches an ad.</summary>
    [Fact]
    public void WhoStandsUpWhileHeLooksElsewhereIsWaitedFor()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.STEP_CAMPAIGN11 };
        var panels = FallAndLookElsewhere();
        ((ModuleUIRevive)panels.GetCurrentPanel()!).ConfirmOnClick();
        _world.Step(60);
        Assert.Equal((false, true, MainMenuPanelType.SettingOnPlay), (ManagerModeBase.Instance!.IsFinishGame, GameApp.IsGamePause, panels.CurrentWindow));
    }

    /// <summary>Otherwise the player would return to a defeat.</summary>
    [Fact]
    public void NobodyIsGivenUpWhileHeLooksElsewhere()
    {
        var panels = FallAndLookElsewhere();
        _world.Step(1200);
        Assert.Equal(MainMenuPanelType.RevivePopup, panels.CurrentWindow);
        World.SetFocus(true);
        _world.StepUntil(() => panels.CurrentWindow != MainMenuPanelType.RevivePopup);
    }

    /// <summary>Loses a battle, and takes the focus away once the revive popup is open.</summary>
    private PanelUGUIControl FallAndLookElsewhere()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        ManagerModeBase.Instance!.Finish(isWin: false);
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.RevivePopup);
        World.SetFocus(false);
        return panels;
    }
}
