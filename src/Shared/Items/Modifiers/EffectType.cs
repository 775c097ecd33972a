namespace Eightfold;

/// <summary>Whom an effect is good for, and so whom it is for and what ends it.</summary>
public enum EffectType
{
    All,
    Harmful,
    Helpful,
    Dispel,

    /// <summary>Throws or holds: nothing dispels it.</summary>
    Physical,
}
