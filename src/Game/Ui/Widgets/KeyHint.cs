namespace Eightfold;

/// <summary>
/// Key hint on a control: the key or gamepad button that presses it, depending on the device in use. A control without
/// a key of its own shows the back key.
/// </summary>
public sealed class KeyHint : SceneComponent
{
    private const float RefreshIntervalSeconds = 0.2f;

    private const float LabelDistance = 14;

    private Control _control = null!;
    private Key _key;

    /// <summary>Object that shows the key. Hidden while there is no key to show.</summary>
    [FromTemplate] private SceneObject Cap { get; set; } = null!;
    [FromTemplate] private Text Letter { get; set; } = null!;

    /// <summary>Text beside the key hint. If there isn't enough space for both, the hint is hidden.</summary>
    [FromTemplate] private Text? Label { get; set; }

    private bool HasSpace => Label.OrNull() is not { } label || label.Object.IsActive && TextEndOf(label) + LabelDistance <= Rect.Area.Min.X;

    protected override void OnCreated() => _control = Object.GetInParents<Control>()!;

    protected override void OnActivated()
    {
        // The control may get its keys after its activation. What it's covered by is known only once it was drawn.
        After(Wait.EndOfFrame, Refresh);
        After(Wait.Drawn, Refresh);
        Every(RefreshIntervalSeconds, Refresh);
    }

    private void Refresh()
    {
        var key = FindKey();
        Cap.ActiveSelf = key != Key.None && HasSpace;
        if (key != _key) Letter.Content = KeyLabels.GetLabel(_key = key);
    }

    private float TextEndOf(Text label)
    {
        var area = label.Rect.Area;
        var unusedWidth = Math.Max(0, area.Size.X - label.PreferredWidth);
        return label.Rect.ConvertTo(Rect, area.Max).X - unusedWidth * (TextAlign.Right - label.Align) / 2;
    }

    private Key FindKey()
    {
        if (_control.ShortcutKeys.Length == 0) return World.Input.FindKeyOnDevice(World.Input["back"].Keys);
        var key = World.Input.FindKeyOnDevice(_control.ShortcutKeys);
        if (key == Key.None && World.Input.Device == InputDevice.Gamepad && _control.ShortcutKeys.Contains(Key.Enter)) key = Key.PadSouth;
        // If several default buttons are visible, the confirming keys press only one of them, so the others get no
        // hint. A focused control has a frame instead.
        return key is not (Key.Enter or Key.PadSouth) || _control.IsDefault && World.Pointers.Focus.FindReceiver(key) == _control ? key : Key.None;
    }
}
