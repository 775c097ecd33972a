namespace Eightfold;

/// <summary>Groups of a unit's attack colliders.</summary>
public enum AttackColliders
{
    All,
    Attack,
    DashAttack,
    Skill,
}
