namespace Eightfold;

/// <summary>Stats of a skill.</summary>
public enum SkillStatType
{
    None,
    Cooldown,
    SkillDamage,
    Duration,

    /// <summary>Number of hits that share the damage.</summary>
    NumberAttack,

    /// <summary>Probability of the skill's special effect, from 0 to 1.</summary>
    Chance,

    /// <summary>Number for the special effect of a passive, such as a damage factor.</summary>
    FinalValue,
}
