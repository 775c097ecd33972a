namespace Eightfold;

/// <summary>The numbers of a skill.</summary>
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
