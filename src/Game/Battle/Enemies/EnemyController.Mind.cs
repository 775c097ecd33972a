using Type = Eightfold.EnemyAICondition.Type;

namespace Eightfold;

/// <summary>What every enemy can be told, and knows of whom it fights.</summary>
public partial class EnemyController
{
    public override void Move(EnemyAIMove.Style style, EnemyAIMove.Target target, float keepDistance = 0, int skillIndex = 0)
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
    public override void Attack()
    {
        FacingToEnemy();
        if (!IsAttackAvailable(Type.Self))
        {
            SetAnimIdle();
            return;
        }
        State.IsAttack = true;
        _blow = SpineController.SetAnimation(SpineController.AttackTrack, AttackStep.Animation);
        if (AttackStep.Advance is { } advance) Movement.AddForceOverTime(advance, ForceType.X, State.FlipChar);
    }

    /// <summary>Who stands in the same place is in front of it either way.</summary>
    public override void FacingToEnemy()
    {
        if (MathF.Abs(WayToTarget.X) > EnemyLegs.Beside) SetPlayerFlip(WayToTarget.X < 0);
    }

    public override bool IsUnitInSight(Type applyFor, float timeOut = 0) => timeOut > 0 ? Sight.Remembers(timeOut) : Sight.Look(Target);

    public override bool IsUnitInSightCanAttack(Type applyFor, float timeOut = 0) => IsUnitInSight(applyFor, timeOut) && IsAttackAvailable(applyFor);

    public override bool IsUnitInAttackRange(Type applyFor) => MathF.Abs(WayToTarget.X) < _attackInfo?.MaxRange && MathF.Abs(WayToTarget.Y) < Height;

    public override bool IsUnitInSkillRange(Type applyFor, int skillIndex) =>
        Sight.IsEnemyInSight && GetSkillInfo(skillIndex) is { } skill && WayToTarget.Length() is var way && way >= skill.MinRange && way <= skill.MaxRange;

    public override bool IsUnitNearerMinAttackRange(Type applyFor) => IsUnitInMinRangeDistance(_attackInfo?.MinRange ?? 0, applyFor);

    public override bool IsUnitInMinRangeDistance(float minRange, Type applyFor) =>
        Sight.IsEnemyInSight && Target.OrNull() is { CanHurt: true } && WayToTarget.Length() < minRange;

    public override bool IsDistanceToTarget(Type applyFor, float distance) => GetSqrDistance(WayToTarget) <= distance * distance;

    /// <summary>It is rested, and on its feet.</summary>
    public override bool IsAttackAvailable(Type applyFor) => _restsUntil <= World.Time.Now && State.IsGrounded;

    public override bool IsDoingAnyBlockingAction() => State.IsAttack;

    public override bool IsHpCondition(float hpPercent) => hpPercent > 0 ? Stat.Health.Percent >= hpPercent : Stat.Health.Percent <= -hpPercent;

    public override bool IsGround(Type applyFor) => State.IsGrounded;

    /// <summary>The numbers of one of its skills; 0 is its attack.</summary>
    private InfoSkill? GetSkillInfo(int slot) => Loaders.SkillEnemies.Get()!.GetSkillEnemy(Id, slot, DataSceneManager.Instance.TypeLevelMap, IsSpecial);
}
