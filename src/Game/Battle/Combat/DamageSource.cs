namespace Eightfold;

/// <summary>Kind of source that a hit comes from.</summary>
public enum DamageSource
{
    None,
    Attack,
    Skill,
    DashAttack,

    /// <summary>A status effect, such as poison.</summary>
    Effect,
    Trap,
}
