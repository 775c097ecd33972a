namespace Eightfold;

/// <summary>Popup that blocks ranked features until the account is bound to a sign-in provider. It leads to the account settings.</summary>
public sealed class ModuleUIBindingPopupBlock : AnimatedPanel
{
    private Action? _onBound;

    private static bool IsBound => NetworkController.ConnectionHandler?.IsLinkedToAnyProvider == true;

    /// <param name="onBound">Called at once if the account is bound already, otherwise after the player has bound it.</param>
    public static void RequireBoundAccount(Action onBound)
    {
        if (IsBound) onBound();
        else if (MainMenuCanvas.Open<ModuleUIBindingPopupBlock>(PanelType.AccountBindingRequired) is { } popup) popup._onBound = onBound;
    }

    public void BindingNow()
    {
        Close();
        MainMenuCanvas.Open<ModuleUISettingMain>(PanelType.HubSettings)?.OpenAccountTab(_onBound);
    }
}
