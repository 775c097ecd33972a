namespace Eightfold;

/// <summary>Which key presses the control that it lies on: one of what the player holds. What has no key of its own leads back.</summary>
public sealed class KeySign : SceneComponent
{
    private const float RefreshSeconds = 0.2f;

    /// <summary>Between the sign and the words.</summary>
    private const float Gap = 14;

    private Control _control = null!;
    private Key _key;

    [FromTemplate] private SceneObject Cap { get; set; } = null!;
    [FromTemplate] private Text Letter { get; set; } = null!;

    /// <summary>The words beside it, which it never covers.</summary>
    [FromTemplate] private Text? Label { get; set; }

    private bool HasRoom => Label.OrNull() is not { } label || label.Object.IsActive && EndOf(label) + Gap <= Rect.Area.Min.X;

    protected override void OnCreated() => _control = Object.GetInParents<Control>()!;

    protected override void OnActivated()
    {
        Refresh();
        Every(RefreshSeconds, Refresh);
    }

    private void Refresh()
    {
        var key = Find();
        Cap.ActiveSelf = key != Key.None && HasRoom;
        if (key != _key) Letter.Content = KeyNames.Of(_key = key);
    }

    private float EndOf(Text label)
    {
        var room = label.Rect.Area;
        var free = Math.Max(0, room.Size.X - label.PreferredWidth);
        return label.Rect.To(Rect, room.Max).X - free * (TextAlign.Right - label.Align) / 2;
    }

    private Key Find()
    {
        if (_control.Keys.Length == 0) return World.Input.FindOnDevice(World.Input["back"].Keys);
        var key = World.Input.FindOnDevice(_control.Keys);
        if (key == Key.None && World.Input.Device == InputDevice.Gamepad && _control.Keys.Contains(Key.Enter)) key = Key.PadSouth;
        // One of several golden buttons has these. What else the arrow keys have come to is framed.
        return key is not (Key.Enter or Key.PadSouth) || _control.IsFirst && World.Pointers.Focus.Find(key) == _control ? key : Key.None;
    }
}
