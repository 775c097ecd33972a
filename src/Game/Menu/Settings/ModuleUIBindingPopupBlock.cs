namespace Eightfold;

/// <summary>Whoever can't be found again can't keep a rank: leads to where an account is bound, and then on.</summary>
public sealed class ModuleUIBindingPopupBlock : AnimatorUGUIPanel
{
    private Action? _goOn;

    private static bool IsBound => NetworkController.ConnectionHandler?.IsBoundToAny == true;

    /// <param name="goOn">For those whose account is bound, at once or as soon as it is.</param>
    public static void Pass(Action goOn)
    {
        if (IsBound) goOn();
        else if (MainMenuCanvas.Open<ModuleUIBindingPopupBlock>(MainMenuPanelType.BindingBlock) is { } popup) popup._goOn = goOn;
    }

    public void BindingNow()
    {
        Close();
        MainMenuCanvas.Open<ModuleUISettingMain>(MainMenuPanelType.SettingOnMain)?.TurnOnAccountTab(_goOn);
    }
}
