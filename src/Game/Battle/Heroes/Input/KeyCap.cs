namespace Eightfold;

/// <summary>Tells by which key or button of the gamepad something is done. Who plays with fingers sees none.</summary>
public sealed class KeyCap : SceneComponent
{
    private Key _key;

    public string Action { get; set; } = "";

    /// <summary>The key for the other direction of it.</summary>
    public bool IsBack { get; set; }

    [FromTemplate] private SceneObject Cap { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var key = InputGameController.IsByKeys ? Find(World.Input.Device == InputDevice.Gamepad) : Key.None;
        if (key == _key) return;
        _key = key;
        Cap.ActiveSelf = key != Key.None;
        Label.Content = KeyNames.Of(key);
    }

    /// <summary>A key that has a name; the mouse is found by itself.</summary>
    private Key Find(bool isGamepad)
    {
        foreach (var key in IsBack ? World.Input[Action].KeysBack : World.Input[Action].Keys)
            if (isGamepad ? key >= Key.PadSouth : key < Key.MouseLeft)
                return key;
        return Key.None;
    }
}
