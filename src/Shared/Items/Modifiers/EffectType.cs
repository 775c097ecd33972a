namespace Eightfold;

/// <summary>Buff or debuff. The type decides which units an effect targets, and what dispels it.</summary>
public enum EffectType
{
    All,
    Harmful,
    Helpful,
    Dispel,

    /// <summary>Physical crowd control, such as knockback and grabs. It can't be dispelled.</summary>
    Physical,
}
