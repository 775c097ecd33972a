namespace Eightfold;

/// <summary>Kinds of hero actions. The action templates have the same names.</summary>
public enum HeroActionType
{
    Move,
    Dash,
    Jump,
    Attack,
    AirAttack,
    SkillActive,
    DashAttack,

    /// <summary>Attack while crouching.</summary>
    SitAttack,
}
