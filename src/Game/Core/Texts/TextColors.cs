namespace Eightfold;

/// <summary>Text colours with the same meaning on every screen. They can be used in rich text: <c>$"&lt;color={TextColors.Good}&gt;"</c>.</summary>
public static class TextColors
{
    /// <summary>Primary text.</summary>
    public static readonly Color Primary = Color.Hex("#F2F4FA");

    /// <summary>Secondary text, and items that are locked or not reached yet.</summary>
    public static readonly Color Secondary = Color.Hex("#A9B0C3");

    /// <summary>Unimportant text, such as maximum values and inactive items.</summary>
    public static readonly Color Muted = Color.Hex("#8A92A8");

    /// <summary>Success: sufficient, completed or improved.</summary>
    public static readonly Color Good = Color.Hex("#7BE495");

    /// <summary>Failure: insufficient, lost or worse.</summary>
    public static readonly Color Bad = Color.Hex("#FF6B6B");

    /// <summary>Highlighted text: the player's own entry, the next item, or something valuable.</summary>
    public static readonly Color Gold = Color.Hex("#FFD06A");

    /// <summary>Text on a golden background.</summary>
    public static readonly Color OnGold = Color.Hex("#2A1606");
}
