namespace Eightfold;

/// <summary>The colours that mean the same on every screen. They can stand in rich text: <c>$"&lt;color={Ink.Good}&gt;"</c>.</summary>
public static class Ink
{
    /// <summary>What one reads first.</summary>
    public static readonly Color Bright = Color.Hex("#F2F4FA");

    /// <summary>What is said beside it, and what is still ahead.</summary>
    public static readonly Color Pale = Color.Hex("#A9B0C3");

    /// <summary>What hardly counts: the most that there can be, and what sleeps.</summary>
    public static readonly Color Faint = Color.Hex("#7C8499");

    /// <summary>Enough, done, or better than before.</summary>
    public static readonly Color Good = Color.Hex("#7BE495");

    /// <summary>Too little, lost, or worse than before.</summary>
    public static readonly Color Bad = Color.Hex("#FF6B6B");

    /// <summary>The player's own, what comes next, and what is precious.</summary>
    public static readonly Color Gold = Color.Hex("#FFD06A");

    /// <summary>What is written on a golden ground.</summary>
    public static readonly Color OnGold = Color.Hex("#2A1606");
}
