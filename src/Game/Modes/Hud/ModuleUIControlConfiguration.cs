namespace Eightfold;

/// <summary>Editor for the positions of the battle's touch controls. The battle is paused behind it.</summary>
public sealed class ModuleUIControlConfiguration : UnanimatedPanel
{
    private static BattleControls Controls => BattleControls.Current!;

    private static PopupManager Popups => PopupManager.Instance;

    /// <summary>False, because the player drags the controls that lie below this panel.</summary>
    protected internal override bool BlocksPressesBelow => false;

    public void ResetOnClick() => Popups.OpenNotification(
        "confirm_reset_control_configuration".Localize(), isYesNo: true, onYes: () => Controls.ResetPositions());

    public void SaveOnClick()
    {
        Controls.SavePositions();
        Toasts.Show("change_success".Localize());
        Leave();
    }

    /// <summary>Asks for confirmation if there are unsaved changes.</summary>
    public override void Close()
    {
        if (Controls.IsModified)
            Popups.OpenNotification("confirm_have_not_save_control_configuration".Localize(), isYesNo: true, onYes: Leave);
        else Leave();
    }

    protected override void OnShow()
    {
        GameApp.PauseGame(Object);
        Controls.StartArranging();
    }

    private void Leave()
    {
        Controls.StopArranging();
        Controls.LoadPositions();
        base.Close();
    }
}
