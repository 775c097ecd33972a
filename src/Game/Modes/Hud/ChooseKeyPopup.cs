namespace Eightfold;

/// <summary>Popup that waits for the new key of an action.</summary>
public sealed class ChooseKeyPopup : AnimatedPanel
{
    private BindableAction _action;
    private Key _pressedKey;

    /// <summary>Name of the action.</summary>
    [FromTemplate] private Text ActionName { get; set; } = null!;

    /// <summary>Current key of the action.</summary>
    [FromTemplate] private Text CurrentKey { get; set; } = null!;

    public static void Open(BindableAction action, string actionName, string currentKey)
    {
        var panel = MainMenuCanvas.Open<ChooseKeyPopup>(PanelType.ChooseControlKey)!;
        (panel._action, panel._pressedKey) = (action, Key.None);
        (panel.ActionName.Content, panel.CurrentKey.Content) = (actionName, currentKey);
    }

    /// <summary>Assigns the left mouse button. Called by a click on its icon, because other left clicks operate the popup.</summary>
    public void AssignMouseLeft() => Assign(Key.MouseLeft);

    /// <summary>
    /// Keeps the pressed key from triggering anything else, as if the player was typing: only Escape still triggers its
    /// action. The popup reads the keys themselves.
    /// </summary>
    protected override void OnActivated() => World.Input.IsTyping = true;

    protected override void OnDeactivated() => World.Input.IsTyping = false;

    /// <summary>
    /// Assigns the key when it's released, so that the press can't trigger anything after the popup has closed. Ignores
    /// keys while the popup is appearing.
    /// </summary>
    protected override void OnEveryFrame()
    {
        if (!IsOpened || !IsInputDelayOver) return;
        if (_pressedKey == Key.None) _pressedKey = FindPressedKey();
        else if (!World.Input.IsHeld(_pressedKey)) Assign(_pressedKey);
    }

    private void Assign(Key key)
    {
        var swappedKey = HeroKeyBindings.Assign(_action, key);
        Close();
        if (swappedKey != Key.None)
            PopupManager.Instance.OpenToast(UtilityGame.Format("key_changed_places".Localize(), KeyLabels.GetLabel(key), KeyLabels.GetLabel(swappedKey)),
                3);
    }

    private static Key FindPressedKey()
    {
        for (var key = Key.None + 1; key < Key.StickLeft; key++)
            if (key != Key.MouseLeft && HeroKeyBindings.CanAssign(key) && World.Input.WentDown(key)) return key;
        return Key.None;
    }
}
