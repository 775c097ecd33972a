namespace Eightfold;

/// <summary>Lets the player put the buttons of the battle elsewhere. It lies over them, and the fight waits.</summary>
public sealed class ModuleUIControlConfiguration : ModuleNonAnimatorPanel
{
    private static InputGameController Controls => InputGameController.Controls!;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    /// <summary>They are dragged meanwhile.</summary>
    protected internal override bool TakesAllPresses => false;

    public void ResetOnClick() => Popups.OpenNotification(
        "confirm_reset_control_configuration".Localize(), isYesNo: true, action: () => Controls.ResetControlConfiguration());

    public void SaveOnClick()
    {
        Controls.SaveControlConfiguration();
        Popups.OpenToast("change_success".Localize(), 2);
        Leave();
    }

    /// <summary>What was moved isn't lost by accident.</summary>
    public override void Close()
    {
        if (Controls.IsModified)
            Popups.OpenNotification("confirm_have_not_save_control_configuration".Localize(), isYesNo: true, action: Leave);
        else Leave();
    }

    protected override void OnShow()
    {
        GameApp.PauseGame(Object);
        Controls.ActiveControlConfiguration();
    }

    private void Leave()
    {
        Controls.InactiveControlConfiguration();
        Controls.LoadControlConfiguration();
        base.Close();
    }
}
