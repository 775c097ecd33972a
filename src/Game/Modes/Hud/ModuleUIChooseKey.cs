namespace Eightfold;

/// <summary>Popup that waits for the new key of an action.</summary>
public sealed class ModuleUIChooseKey : AnimatorUGUIPanel
{
    private HeroKey _use;
    private Key _pressed;

    /// <summary>Name of the action.</summary>
    [FromTemplate] private Text What { get; set; } = null!;

    /// <summary>Current key of the action.</summary>
    [FromTemplate] private Text Before { get; set; } = null!;

    public static void Open(HeroKey use, string what, string before)
    {
        var panel = MainMenuCanvas.Open<ModuleUIChooseKey>(MainMenuPanelType.ChooseKey)!;
        (panel._use, panel._pressed) = (use, Key.None);
        (panel.What.Content, panel.Before.Content) = (what, before);
    }

    /// <summary>Assigns the left mouse button. Called by a click on its icon, because other left clicks operate the popup.</summary>
    public void TakeMouseLeft() => Take(Key.MouseLeft);

    /// <summary>Disables all keys except Escape, so that the pressed key triggers nothing else.</summary>
    protected override void OnActivated() => World.Input.IsTyping = true;

    protected override void OnDeactivated() => World.Input.IsTyping = false;

    /// <summary>
    /// Assigns the key when it's released, so that the press can't trigger anything after the popup has closed. Ignores
    /// keys while the popup is appearing.
    /// </summary>
    protected override void OnEveryFrame()
    {
        if (!IsOpened || !IsSeen) return;
        if (_pressed == Key.None) _pressed = FindPressed();
        else if (!World.Input.IsHeld(_pressed)) Take(_pressed);
    }

    private void Take(Key key)
    {
        var instead = HeroKeys.Choose(_use, key);
        Close();
        if (instead != Key.None)
            PopupManager_uGUI.Instance.OpenToast(UtilityGame.Format("key_changed_places".Localize(), KeyNames.Of(key), KeyNames.Of(instead)), 3);
    }

    private static Key FindPressed()
    {
        for (var key = Key.None + 1; key < Key.StickLeft; key++)
            if (key != Key.MouseLeft && HeroKeys.CanBeChosen(key) && World.Input.WentDown(key)) return key;
        return Key.None;
    }
}
