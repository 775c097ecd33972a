namespace Eightfold;

public enum TypeSkillMastery
{
    None = -1,
    SkillActive,
    SkillPassive,
    Attack = 3,

    /// <summary>Innate passive skill, which needn't be learned.</summary>
    Passive,
    AirAttack,
    DashAttack,
    SitAttack,
}
