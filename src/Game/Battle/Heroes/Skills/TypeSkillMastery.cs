namespace Eightfold;

public enum TypeSkillMastery
{
    None = -1,
    SkillActive,
    SkillPassive,
    Attack = 3,

    /// <summary>The hero has it from the start.</summary>
    Passive,
    AirAttack,
    DashAttack,
    SitAttack,
}
