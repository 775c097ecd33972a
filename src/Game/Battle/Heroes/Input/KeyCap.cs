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
        var key = InputGameController.IsByKeys ? World.Input.FindOnDevice(IsBack ? World.Input[Action].NegativeKeys : World.Input[Action].Keys) : Key.None;
        if (key == _key) return;
        _key = key;
        Cap.ActiveSelf = key != Key.None;
        Label.Content = KeyNames.Of(key);
    }
}
