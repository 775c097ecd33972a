/*
 * Turns a key into a short text by trying three sources in turn: the character that the input
 * system reports, a fixed table, and a rule based on the key's range or name.
 */
namespace Eightfold;

/// <summary>Labels of keys, mouse buttons and gamepad buttons.</summary>
public static class KeyLabels
{
    /// <summary>
    /// Consulted only when no printed character is reported, so the punctuation entries are
    /// fallbacks. Labels aren't unique: Left and PadLeft both give "←", so a label can't be mapped
    /// back to its key.
    /// </summary>
    private static readonly Dictionary<Key, string> Labels = new()
    {
        [Key.Escape] = "Esc",
        [Key.Enter] = "↵",
        [Key.Delete] = "Del",
        [Key.Left] = "←",
        [Key.Right] = "→",
        [Key.Up] = "↑",
        [Key.Down] = "↓",
        [Key.Control] = "Ctrl",
        [Key.PageUp] = "PgUp",
        [Key.PageDown] = "PgDn",
        [Key.Minus] = "-",
        [Key.Equal] = "=",
        [Key.Comma] = ",",
        [Key.Period] = ".",
        [Key.Slash] = "/",
        [Key.Semicolon] = ";",
        [Key.Apostrophe] = "'",
        [Key.LeftBracket] = "[",
        [Key.RightBracket] = "]",
        [Key.Backslash] = "\\",
        [Key.Grave] = "`",
        [Key.PadSouth] = "A",
        [Key.PadEast] = "B",
        [Key.PadWest] = "X",
        [Key.PadNorth] = "Y",
        [Key.PadLeft] = "←",
        [Key.PadRight] = "→",
        [Key.PadUp] = "↑",
        [Key.PadDown] = "↓",
        [Key.PadLeftShoulder] = "LB",
        [Key.PadRightShoulder] = "RB",
        [Key.PadLeftTrigger] = "LT",
        [Key.PadRightTrigger] = "RT",
        [Key.PadStart] = "Start",
        [Key.PadSelect] = "Select",
        [Key.PadLeftStick] = "L3",
        [Key.PadRightStick] = "R3",
    };

    /// <summary>
    /// The digit case needs D0 to D9 to be consecutive in the enum: D3 - D0 gives "3". MouseLeft
    /// looks up the text "key_MouseLeft".
    /// </summary>
    public static string GetLabel(Key key) => World.Input.PrintedCharacter(key)?.ToString() ?? Labels.GetValueOrDefault(key) ?? key switch
    {
        >= Key.D0 and <= Key.D9 => $"{key - Key.D0}",
        >= Key.MouseLeft and <= Key.MouseForward => $"key_{key}".Localize(),
        _ => $"{key}",
    };
}
