namespace Eightfold;

/// <summary>Waits for the key that shall do something from now on.</summary>
public sealed class ModuleUIChooseKey : AnimatorUGUIPanel
{
    private HeroKey _use;
    private Key _pressed;

    [FromTemplate] private Text What { get; set; } = null!;

    [FromTemplate] private Text Before { get; set; } = null!;

    public static void Open(HeroKey use, string what, string before)
    {
        var panel = MainMenuCanvas.Open<ModuleUIChooseKey>(MainMenuPanelType.ChooseKey)!;
        (panel._use, panel._pressed) = (use, Key.None);
        (panel.What.Content, panel.Before.Content) = (what, before);
    }

    /// <summary>Called by its picture: any other press of the left button is for the window.</summary>
    public void TakeMouseLeft() => Take(Key.MouseLeft);

    /// <summary>No key does anything else meanwhile, but Escape leads back.</summary>
    protected override void OnActivated() => World.Input.IsTyping = true;

    protected override void OnDeactivated() => World.Input.IsTyping = false;

    /// <summary>
    /// It counts when it is let go: nothing else shall take it for a press of its own. Whoever pressed twice to come here has chosen nothing yet.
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
