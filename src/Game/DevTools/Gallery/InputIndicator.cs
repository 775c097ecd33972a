/*
 * Polls a key every frame, or an input action if ActionName is set, and switches the light to
 * match. The label is chosen once, on the first frame.
 */
namespace Eightfold;

/// <summary>Indicator that lights up while a key or an input action is held.</summary>
public sealed class InputIndicator : SceneComponent
{
    private static readonly Dictionary<Key, string> KeyLabels = new()
    {
        [Key.Minus] = "-", [Key.Equal] = "=", [Key.Comma] = ",", [Key.Period] = ".", [Key.Slash] = "/", [Key.Semicolon] = ";",
        [Key.Apostrophe] = "'", [Key.LeftBracket] = "[", [Key.RightBracket] = "]", [Key.Backslash] = "\\", [Key.Grave] = "`",
        [Key.Escape] = "Esc", [Key.Control] = "Ctrl", [Key.Delete] = "Del", [Key.Insert] = "Ins", [Key.PageUp] = "PgUp", [Key.PageDown] = "PgDn",
        [Key.Left] = "←", [Key.Right] = "→", [Key.Up] = "↑", [Key.Down] = "↓",
    };

    public Key Key { get; set; }

    public string ActionName { get; set; } = "";

    [FromTemplate] private SceneObject Light { get; set; } = null!;

    [FromTemplate] private Text Label { get; set; } = null!;

    private bool IsOn => ActionName == "" ? World.Input.IsHeld(Key) : World.Input[ActionName].IsHeld;

    protected override void OnFirstFrame()
    {
        // Text already set in the template is kept. KeyboardRow assigns Key only after it has
        // created the cap, so the label has to wait until then.
        if (Label.Content == "") Label.Content = ActionName == "" ? GetKeyLabel(Key) : ActionName;
    }

    protected override void OnEveryFrame() => Light.ActiveSelf = IsOn;

    /// <summary>
    /// The table goes first, then digits by their distance from D0, so D7 gives "7"; other keys
    /// show their enum name.
    /// </summary>
    private static string GetKeyLabel(Key key) =>
        KeyLabels.TryGetValue(key, out var label) ? label : key is >= Key.D0 and <= Key.D9 ? $"{key - Key.D0}" : key.ToString();
}
