namespace Eightfold;

/// <summary>What a line about a thing says.</summary>
public enum LineKind
{
    Bonus,

    /// <summary>It begins to count when the piece has grown.</summary>
    Asleep,
    Awakening,
    Rune,
    FreeSocket,

    /// <summary>What only this piece does.</summary>
    Special,
    SetName,

    /// <summary>So much of the set is worn.</summary>
    SetReached,

    /// <summary>This piece would be the one that is missing.</summary>
    SetWon,
    SetMissing,
}

/// <summary>A line about a thing.</summary>
/// <param name="Mark">Before it: the level that wakes a bonus, the pieces that a set needs.</param>
/// <param name="Share">Where the number lies between the least and the most that can be drawn.</param>
public sealed record ItemLine(LineKind Kind, string Text, string Value = "", string Mark = "", float? Share = null, Sprite? Icon = null);
