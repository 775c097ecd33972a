namespace Eightfold;

/// <summary>Tells by which key or button of the gamepad something is done. Who plays with fingers sees none.</summary>
public sealed class KeyCap : SceneComponent
{
    private static readonly Dictionary<Key, string> Names = new()
    {
        [Key.Escape] = "Esc",
        [Key.PadSouth] = "A",
        [Key.PadEast] = "B",
        [Key.PadWest] = "X",
        [Key.PadNorth] = "Y",
        [Key.PadLeftShoulder] = "LB",
        [Key.PadRightShoulder] = "RB",
        [Key.PadLeftTrigger] = "LT",
        [Key.PadRightTrigger] = "RT",
        [Key.PadUp] = "↑",
    };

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
        Label.Content = Names.GetValueOrDefault(key) ?? (key is >= Key.D0 and <= Key.D9 ? $"{key - Key.D0}" : $"{key}");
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
