namespace Eightfold;

/// <summary>Kind of a line on an item card.</summary>
public enum ItemLineKind
{
    Bonus,

    /// <summary>Bonus that is inactive until the gear reaches a higher level.</summary>
    Inactive,
    Awakening,
    Rune,
    FreeSocket,

    /// <summary>Effect that only this item has.</summary>
    Special,
    SetName,

    /// <summary>Set bonus that is active.</summary>
    ActiveSetBonus,

    /// <summary>Set bonus that equipping this item would activate.</summary>
    AttainableSetBonus,

    /// <summary>Set bonus that requires more pieces.</summary>
    IncompleteSetBonus,
}

/// <summary>Content of a line on an item card.</summary>
/// <param name="Prefix">Text before the line: the level that activates a bonus, or the number of pieces that a set bonus requires.</param>
/// <param name="RangeFraction">Position of a random value between its minimum (0) and maximum (1); null for no bar.</param>
public sealed record ItemLine(ItemLineKind Kind, string Text, string Value = "", string Prefix = "", float? RangeFraction = null, Sprite? Icon = null);
