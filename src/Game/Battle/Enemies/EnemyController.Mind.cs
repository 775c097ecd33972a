using System.Numerics;
using Type = Eightfold.EnemyAICondition.Type;
using TypeCondition = Eightfold.EnemyAICondition.TypeCondition;

namespace Eightfold;

/// <summary>
/// What a mind orders an enemy to do, and asks it before it decides. A kind that has learned more overrides these; what
/// none has learned yet does nothing and says no.
/// </summary>
public partial class EnemyController
{
    /// <summary>Who is higher up is out of reach.</summary>
    private const float Height = 2.2f;

    /// <summary>Seconds for which it goes after somebody whom it doesn't see any more.</summary>
    private const float Patience = 6;

    /// <summary>How far it goes from its place while it keeps watch.</summary>
    private const float Watch = 3;

    public virtual void Move(EnemyAIMove.Style style, EnemyAIMove.Target target, float keepDistance = 0, int skillIndex = 0)
    {
        switch (target)
        {
            case EnemyAIMove.Target.Patrol: Legs.Patrol(style, keepDistance); break;
            case EnemyAIMove.Target.Enemy or EnemyAIMove.Target.LastEnemy when Target.OrNull() is { State.IsDead: false }:
                Legs.Hunt(style, WayToTarget, keepDistance);
                break;
            default: SetAnimIdle(); break;
        }
    }

    /// <summary>Strikes, if it is rested; else it waits for that, and keeps an eye on its foe.</summary>
    public virtual void Attack()
    {
        FacingToEnemy();
        if (IsAttackAvailable(Type.Self)) Cast(GetSkill(0)!);
        else SetAnimIdle();
    }

    public virtual void CastSkill(int skillIndex)
    {
        if (GetSkill(skillIndex) is not { } skill) return;
        FacingToEnemy();
        Cast(skill);
    }

    public virtual void ActivateStage(int stageId) { }

    /// <summary>Who stands in the same place is in front of it either way.</summary>
    public virtual void FacingToEnemy()
    {
        if (MathF.Abs(WayToTarget.X) > EnemyLegs.Beside) SetPlayerFlip(WayToTarget.X < 0);
    }

    /// <param name="timeOut">Above 0: it has been out of sight for less than so many seconds.</param>
    public virtual bool IsUnitInSight(Type applyFor, float timeOut = 0) => timeOut > 0 ? Sight.Remembers(timeOut) : Sight.Look(Target);

    public virtual bool IsUnitInSightCanAttack(Type applyFor, float timeOut = 0) => IsUnitInSight(applyFor, timeOut) && IsAttackAvailable(applyFor);

    public virtual bool IsUnitInAttackRange(Type applyFor) =>
        GetSkill(0)?.Info is { } attack && MathF.Abs(WayToTarget.X) < attack.MaxRange && MathF.Abs(WayToTarget.Y) < Height;

    public virtual bool IsUnitInAttackRangeTimeOut(Type applyFor) => false;

    public virtual bool IsUnitInSkillRange(Type applyFor, int skillIndex) => Sight.IsEnemyInSight && GetSkill(skillIndex)?.IsInRange(WayToTarget) == true;

    /// <summary>Too near for its attack.</summary>
    public virtual bool IsUnitNearerMinAttackRange(Type applyFor) => IsUnitInMinRangeDistance(GetSkill(0)?.Info?.MinRange ?? 0, applyFor);

    public virtual bool IsUnitInMinRangeDistance(float minRange, Type applyFor) =>
        Sight.IsEnemyInSight && Target.OrNull() is { CanHurt: true } && WayToTarget.Length() < minRange;

    public virtual bool IsDistanceToTarget(Type applyFor, float distance) => GetSqrDistance(WayToTarget) <= distance * distance;

    public virtual bool IsOutOfGuardRange(Type applyFor) => false;

    /// <summary>It is rested, and on its feet.</summary>
    public virtual bool IsAttackAvailable(Type applyFor) => CanCastSkill(0, applyFor);

    /// <inheritdoc cref="IsAttackAvailable"/>
    public virtual bool CanCastSkill(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) =>
        (State.IsGrounded || IsFlyingCharacter) && GetSkill(index)?.CanCast() == true;

    /// <summary>It can't be told anything else before it is done.</summary>
    public virtual bool IsDoingAnyBlockingAction() => Skill is not null;

    public virtual bool IsBeAttackedWhenPatrol() => false;

    public virtual bool IsNotLoopingState(Type applyFor) => false;

    public virtual bool CanEnterStage(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    public virtual bool IsInStage(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    public virtual bool IsStageAnimating(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    /// <param name="hpPercent">0 to 1: at least so much of its health is left. Below 0: no more than that.</param>
    public virtual bool IsHpCondition(float hpPercent) => hpPercent > 0 ? Stat.Health.Percent >= hpPercent : Stat.Health.Percent <= -hpPercent;

    public virtual bool IsGround(Type applyFor) => State.IsGrounded;

    public virtual bool IsColliderWall(Type applyFor) => false;

    public virtual bool IsNotColliderWall(Type applyFor) => false;

    public virtual bool IsTouchWallButNotSightPlayer(Type applyFor) => false;

    /// <summary>It uses what is ready and reaches somebody, strikes who is near, goes after whom it sees or has just seen, and else keeps watch.</summary>
    private void Decide()
    {
        if (Target == null) SetAnimIdle();
        else if (FindSkill() is { } skill) CastSkill(skill.Slot);
        else if (IsUnitInAttackRange(Type.Enemy)) Attack();
        else if (IsUnitInSight(Type.Enemy)) Move(EnemyAIMove.Style.Move, EnemyAIMove.Target.Enemy);
        else if (IsUnitInSight(Type.Enemy, Patience)) Move(EnemyAIMove.Style.Move, EnemyAIMove.Target.LastEnemy);
        else Move(EnemyAIMove.Style.Move, EnemyAIMove.Target.Patrol, Watch);
    }

    private EnemySkill? FindSkill()
    {
        foreach (var skill in _skills)
            if (skill.Slot > 0 && CanCastSkill(skill.Slot, Type.Self) && IsUnitInSkillRange(Type.Enemy, skill.Slot))
                return skill;
        return null;
    }
}
