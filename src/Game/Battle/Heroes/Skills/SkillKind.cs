namespace Eightfold;

/// <summary>Kind of a hero's skill.</summary>
public enum SkillKind
{
    None = -1,

    /// <summary>Active skill, which has to be learned.</summary>
    SkillActive,

    /// <summary>Passive skill, which has to be learned.</summary>
    SkillPassive,

    /// <summary>Step of the ground combo.</summary>
    Attack = 3,

    /// <summary>Innate passive skill, which needn't be learned.</summary>
    Passive,

    /// <summary>Step of the air combo.</summary>
    AirAttack,
    DashAttack,

    /// <summary>Attack while crouching.</summary>
    SitAttack,
}
