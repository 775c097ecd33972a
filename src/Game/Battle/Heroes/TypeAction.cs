namespace Eightfold;

/// <summary>The actions of a hero, named like their templates.</summary>
public enum TypeAction
{
    Move,
    Dash,
    Jump,
    Attack,
    AirAttack,
    SkillActive,
    DashAttack,
    SitAttack,
}
