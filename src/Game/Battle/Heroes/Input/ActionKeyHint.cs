namespace Eightfold;

/// <summary>Shows the key or gamepad button for an action. Hidden during touch input.</summary>
public sealed class ActionKeyHint : SceneComponent
{
    private Key _shownKey;

    public string Action { get; set; } = "";

    /// <summary>Whether to show the key for the negative direction of an axis.</summary>
    public bool IsNegativeDirection { get; set; }

    /// <summary>Image of a key, with the label on it.</summary>
    [FromTemplate] private SceneObject Cap { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var key = BattleControls.IsKeyInput ? World.Input.FindKeyOnDevice(IsNegativeDirection ? World.Input[Action].NegativeKeys : World.Input[Action].Keys)
            : Key.None;
        if (key == _shownKey) return;
        _shownKey = key;
        Cap.ActiveSelf = key != Key.None;
        Label.Content = KeyLabels.GetLabel(key);
    }
}
