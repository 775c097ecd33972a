namespace Eightfold;

/// <summary>Kinds of modifier elements.</summary>
public enum ModifierElementType
{
    None,

    /// <summary>Changes a stat permanently.</summary>
    StatChanger,
    Effect,

    /// <summary>A damage component.</summary>
    Damage,

    /// <summary>Changes a stat for one hit.</summary>
    StatDamageChanger,

    /// <summary>Bonus to a hero's stat from the hero's innate passive skill.</summary>
    StatModifier,
}
