namespace Eightfold;

/// <summary>Shows the key or gamepad button for an action. Hidden during touch input.</summary>
public sealed class KeyCap : SceneComponent
{
    private Key _key;

    public string Action { get; set; } = "";

    /// <summary>Whether to show the key for the negative direction of an axis.</summary>
    public bool IsBack { get; set; }

    [FromTemplate] private SceneObject Cap { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var key = InputGameController.IsByKeys ? World.Input.FindOnDevice(IsBack ? World.Input[Action].NegativeKeys : World.Input[Action].Keys) : Key.None;
        if (key == _key) return;
        _key = key;
        Cap.ActiveSelf = key != Key.None;
        Label.Content = KeyNames.Of(key);
    }
}
