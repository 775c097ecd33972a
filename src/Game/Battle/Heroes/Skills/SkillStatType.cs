namespace Eightfold;

/// <summary>Stats of a skill.</summary>
public enum SkillStatType
{
    None,
    Cooldown,
    SkillDamage,
    Duration,
    NumberAttack,
    Chance,
    FinalValue,
}
