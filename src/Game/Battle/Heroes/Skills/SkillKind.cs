namespace Eightfold;

/// <summary>Kind of a hero's skill.</summary>
public enum SkillKind
{
    None = -1,
    SkillActive,
    SkillPassive,
    Attack = 3,

    /// <summary>Innate passive skill, which needn't be learned.</summary>
    Passive,
    AirAttack,
    DashAttack,
    /// <summary>Attack while crouching.</summary>
    SitAttack,
}
