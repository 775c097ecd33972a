namespace Eightfold;

/// <summary>Whoever can't be found again can't keep a rank: leads to where an account is bound.</summary>
public sealed class ModuleUIBindingPopupBlock : AnimatorUGUIPanel
{
    public void BindingNow()
    {
        Close();
        MainMenuCanvas.Open<ModuleUISettingMain>(MainMenuPanelType.SettingOnMain)?.TurnOnAccountTab();
    }
}
