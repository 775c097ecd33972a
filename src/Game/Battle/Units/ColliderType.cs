namespace Eightfold;

/// <summary>The colliders of a unit that hit others.</summary>
public enum ColliderType
{
    All,
    Attack,
    DashAttack,
    Skill,
}
