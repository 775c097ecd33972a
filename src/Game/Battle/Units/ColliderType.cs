namespace Eightfold;

/// <summary>Groups of a unit's attack colliders.</summary>
public enum ColliderType
{
    All,
    Attack,
    DashAttack,
    Skill,
}
