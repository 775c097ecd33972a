using Type = Eightfold.EnemyAICondition.Type;
using TypeCondition = Eightfold.EnemyAICondition.TypeCondition;

namespace Eightfold;

/// <summary>
/// What a mind orders a unit to do, and asks it before it decides. A kind of unit does what it has learned and answers
/// what it can know; all others do nothing and say no.
/// </summary>
public abstract partial class BaseCharacterController
{
    public virtual void Move(EnemyAIMove.Style style, EnemyAIMove.Target target, float keepDistance = 0, int skillIndex = 0) { }
    public virtual void Attack() { }
    public virtual void CastSkill(int skillIndex) { }
    public virtual void ActivateStage(int stageId) { }
    public virtual void FacingToEnemy() { }

    /// <param name="timeOut">Above 0: it has been out of sight for less than so many seconds.</param>
    public virtual bool IsUnitInSight(Type applyFor, float timeOut = 0) => false;
    public virtual bool IsUnitInSightCanAttack(Type applyFor, float timeOut = 0) => false;
    public virtual bool IsUnitInAttackRange(Type applyFor) => false;
    public virtual bool IsUnitInAttackRangeTimeOut(Type applyFor) => false;
    public virtual bool IsUnitInSkillRange(Type applyFor, int skillIndex) => false;
    public virtual bool IsUnitInMinRangeDistance(float minRange, Type applyFor) => false;

    /// <summary>Too near for its attack.</summary>
    public virtual bool IsUnitNearerMinAttackRange(Type applyFor) => false;
    public virtual bool IsDistanceToTarget(Type applyFor, float distance) => false;
    public virtual bool IsOutOfGuardRange(Type applyFor) => false;

    public virtual bool IsAttackAvailable(Type applyFor) => false;
    public virtual bool CanCastSkill(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    /// <summary>It can't be told anything else before it is done.</summary>
    public virtual bool IsDoingAnyBlockingAction() => false;
    public virtual bool IsBeAttackedWhenPatrol() => false;
    public virtual bool IsNotLoopingState(Type applyFor) => false;

    public virtual bool CanEnterStage(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;
    public virtual bool IsInStage(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;
    public virtual bool IsStageAnimating(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    /// <param name="hpPercent">0 to 1: at least so much of its health is left. Below 0: no more than that.</param>
    public virtual bool IsHpCondition(float hpPercent) => false;

    public virtual bool IsGround(Type applyFor) => false;
    public virtual bool IsColliderWall(Type applyFor) => false;
    public virtual bool IsNotColliderWall(Type applyFor) => false;
    public virtual bool IsTouchWallButNotSightPlayer(Type applyFor) => false;

    /// <summary>A skill of it is over.</summary>
    public virtual void CastSkillDone() { }
}
