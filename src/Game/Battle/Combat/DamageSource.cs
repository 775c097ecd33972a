namespace Eightfold;

/// <summary>What kind of thing a hit comes from.</summary>
public enum DamageSource
{
    None,
    Attack,
    Skill,
    DashAttack,
    Effect,
    Trap,
}
