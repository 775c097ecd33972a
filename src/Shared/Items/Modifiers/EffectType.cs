namespace Eightfold;

/// <summary>Buff or debuff. The type decides which units an effect targets, and what dispels it.</summary>
public enum EffectType
{
    /// <summary>Helpful if the effect's value is positive, otherwise harmful.</summary>
    All,
    Harmful,
    Helpful,

    /// <summary>Removes other effects, or protects from them.</summary>
    Dispel,

    /// <summary>Physical crowd control, such as knockback and grabs. It can't be dispelled.</summary>
    Physical,
}
