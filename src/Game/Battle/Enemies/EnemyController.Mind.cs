using System.Numerics;
using ConditionSubject = Eightfold.EnemyAICondition.ConditionSubject;
using TargetSelection = Eightfold.EnemyAICondition.TargetSelection;

namespace Eightfold;

/// <summary>Conditions and actions for the AI of enemies. Subclasses can override them. Conditions that no enemy supports yet return false.</summary>
public partial class EnemyController
{
    /// <summary>Maximum height difference for melee attacks. An enemy that has fallen further than this gives up its guard position.</summary>
    private const float MaxHeightDifference = 2.2f;

    /// <summary>Extra range for projectiles while other enemies block the way to a closer position.</summary>
    private const float BlockedRangeBonus = 2.75f;

    private BehaviourTree? _tree;

    /// <summary>X position of the spawn.</summary>
    private float _spawnX;

    /// <summary>
    /// Current limit for the distance from the spawn position; 0 for none. Each spawn sets it to
    /// <see cref="StationaryRange"/>. It is removed when the enemy falls off its ledge.
    /// </summary>
    private float _guardRange;

    /// <summary>AI table that decides what the enemy does. Unused if the enemy has a behaviour tree.</summary>
    public EnemyAI? BehaviourTable { get; set; }

    /// <summary>Alternative behaviour that begins after a number of hits; null for none.</summary>
    public SecondMode? SecondMode { get; set; }

    internal bool IsInSecondMode => SecondMode is { IsActive: true };

    /// <summary>Distance to the target that the enemy keeps.</summary>
    public float PreferredDistance { get; set; } = 1.3f;

    /// <summary>The enemy moves away from a target that is closer than this.</summary>
    public float FleeDistance { get; set; }

    /// <summary>Height above the target at which a flying enemy hovers; 0 for ground enemies.</summary>
    public float HoverHeight { get; set; }

    /// <summary>
    /// Distance from the spawn position beyond which the enemy doesn't walk, even to reach its target; 0 for no limit. The
    /// limit ends when the enemy falls off its ledge.
    /// </summary>
    public float StationaryRange { get; set; }

    /// <summary>Seconds until the enemy turns to a target that is behind it.</summary>
    public float TurnDelay { get; set; }

    /// <summary>Status flags that the enemy always has, such as immunities.</summary>
    public UnitStatus PermanentStatus { get; set; }

    /// <summary>Blocks attacks from the front; null for none.</summary>
    public Guard? Guard { get; set; }

    /// <summary>Enemies that turn slowly don't turn to an attacker when they are hit either.</summary>
    public override bool TurnsToAttacker => TurnDelay == 0;

    public string AIStateName { get; set; } = "";

    /// <summary>Whether the enemy may start its next skill. The number of simultaneous attacks on a hero is limited.</summary>
    internal bool MayAttack =>
        IsBoss || TurnAndChooseSkill() is not { } skill || skill.Info!.Damages.Count == 0 || Target.OrNull() is not { } hero
            || AttackTokens.Of(hero).CanAttack(skill);

    /// <summary>Requests one of the limited slots near the target, and returns whether the enemy has one. Only then may it approach.</summary>
    internal bool MayApproach => HasApproachSlot = !IsHeldBack && (Target.OrNull() is not { } hero || AttackTokens.Of(hero).RequestSlot(this));

    /// <summary>Whether the enemy can't reach its target without leaving the area that it guards. Other enemies may pass it.</summary>
    internal bool IsHeldBack =>
        _guardRange > 0 && MathF.Abs(Position2D.X + OffsetToTarget.X - _spawnX) > _guardRange + (GetSkill(0)?.Info?.MaxRange ?? 0);

    /// <summary>Whether the enemy had a slot near its target at the last request, and still sees the target. Other enemies let it pass.</summary>
    internal bool HasApproachSlot { get => field && Sight.IsTargetInSight; private set; }

    /// <inheritdoc cref="EnemySteering.IsCornered"/>
    internal bool IsCornered => Steering.IsCornered;

    /// <inheritdoc cref="EnemySeparation.NearestFreeDistance"/>
    internal float NearestFreeDistance => Steering.Separation.NearestFreeDistance;

    /// <summary>Keeps the enemy within a distance of its current position, until it is knocked off its ledge.</summary>
    public void HoldPosition(float range)
    {
        _guardRange = range;
        SetPatrolArea(Position2D.X - range, Position2D.X + range);
    }

    public virtual void Move(EnemyAIMove.Style style, EnemyAIMove.Target target, float keepDistance = 0, int skillIndex = 0)
    {
        switch (target)
        {
            case EnemyAIMove.Target.Patrol when !Statuses.Has(UnitStatus.Rooted): Steering.Patrol(style, keepDistance); break;
            case EnemyAIMove.Target.Patrol or EnemyAIMove.Target.Idle: PlayIdle(); break;
            case var _ when Target.OrNull() is not { State.IsDead: false }: PlayIdle(); break;
            // No other movement until the enemy has turned to its target.
            case var _ when !Steering.FaceTarget(OffsetToTarget) && !(Steering.IsRunningAway && target == EnemyAIMove.Target.KeepDistanceEnemy): break;
            case var _ when Statuses.Has(UnitStatus.Rooted): PlayIdle(); break;
            case EnemyAIMove.Target.KeepDistanceEnemy: Steering.KeepDistance(style, OffsetToTarget, keepDistance); break;
            case EnemyAIMove.Target.KeepMinDistanceAttack: Steering.KeepWaitingDistance(style, OffsetToTarget); break;
            // With an attack ready, the enemy comes close enough to use it.
            default: Steering.Approach(style, OffsetToTarget,
                CanUseBasicAttack(ConditionSubject.Self) ? MathF.Min(keepDistance, AttackDistance) : keepDistance); break;
        }
    }

    /// <summary>Uses the basic attack if it is ready. Otherwise the enemy idles, facing its target.</summary>
    public virtual void Attack()
    {
        FaceTarget();
        if (CanUseBasicAttack(ConditionSubject.Self)) Cast(GetSkill(0)!);
        else PlayIdle();
    }

    /// <param name="skillIndex">Slot of the skill; below 0 for the first one that is ready and in range.</param>
    public virtual void CastSkill(int skillIndex)
    {
        if ((skillIndex < 0 ? TurnAndChooseSkill() : GetSkill(skillIndex)) is not { } skill) return;
        FaceTarget();
        if (Target.OrNull() is { } hero) AttackTokens.Of(hero).BeginAttack(this);
        Cast(skill);
    }

    public virtual void ActivateStage(int stageId) { }

    public virtual void FaceTarget() => Steering.FaceTarget(OffsetToTarget);

    /// <param name="memorySeconds">
    /// If above 0, checks whether the target was lost from sight less than this many seconds ago, instead of whether it
    /// is visible now.
    /// </param>
    public virtual bool IsTargetInSight(ConditionSubject subject, float memorySeconds = 0) =>
        memorySeconds > 0 ? Sight.WasLostWithin(memorySeconds) : Sight.UpdateSight(Target);

    public virtual bool CanAttackVisibleTarget(ConditionSubject subject, float memorySeconds = 0) =>
        IsTargetInSight(subject, memorySeconds) && CanUseBasicAttack(subject);

    public virtual bool IsTargetInAttackRange(ConditionSubject subject) =>
        GetSkill(0)?.Info is { } attack && MathF.Abs(OffsetToTarget.X) < attack.MaxRange && MathF.Abs(OffsetToTarget.Y) < MaxHeightDifference;

    public virtual bool WasTargetInAttackRange(ConditionSubject subject) => false;

    public virtual bool IsTargetInSkillRange(ConditionSubject subject, int skillIndex) =>
        Sight.IsTargetInSight && GetSkill(skillIndex)?.IsInRange(OffsetToTarget) == true;

    /// <summary>Whether the target is closer than the minimum range of the basic attack.</summary>
    public virtual bool IsTargetInsideMinRange(ConditionSubject subject) => IsTargetCloserThan(GetSkill(0)?.Info?.MinRange ?? 0, subject);

    public virtual bool IsTargetCloserThan(float minRange, ConditionSubject subject) =>
        Sight.IsTargetInSight && Target.OrNull() is { CanLoseHealth: true } && OffsetToTarget.Length() < minRange;

    public virtual bool IsTargetWithin(ConditionSubject subject, float distance) => GetSquaredDistance(OffsetToTarget) <= distance * distance;

    public virtual bool IsOutOfGuardRange(ConditionSubject subject) => _guardRange > 0 && MathF.Abs(Position2D.X - _spawnX) > _guardRange;

    /// <summary>Whether the basic attack is ready and the enemy stands on the ground, or flies.</summary>
    public virtual bool CanUseBasicAttack(ConditionSubject subject) => CanCastSkill(0, subject);

    /// <summary>Whether a skill is ready and the enemy stands on the ground, or flies.</summary>
    public virtual bool CanCastSkill(int index, ConditionSubject subject, TargetSelection targetSelection = TargetSelection.None) =>
        (State.IsGrounded || IsFlyingCharacter) && GetSkill(index)?.CanCast() == true;

    /// <summary>Whether the enemy is using a skill, or pausing after one.</summary>
    public virtual bool IsBusy() => CurrentSkill is not null || World.Time.Now < _pausesUntil;

    public virtual bool WasAttackedOnPatrol() => false;

    public virtual bool IsNotLoopingState(ConditionSubject subject) => false;

    public virtual bool CanEnterStage(int stageIndex, ConditionSubject subject, TargetSelection targetSelection = TargetSelection.None) => false;

    public virtual bool IsInStage(int index, ConditionSubject subject, TargetSelection targetSelection = TargetSelection.None) => false;

    public virtual bool IsStageAnimating(int stageIndex, ConditionSubject subject, TargetSelection targetSelection = TargetSelection.None) => false;

    /// <param name="healthLimit">If positive, the minimum health fraction. If negative, the maximum health fraction with a minus sign.</param>
    public virtual bool MatchesHealthLimit(float healthLimit) => healthLimit > 0 ? Stats.Health.Fraction >= healthLimit : Stats.Health.Fraction <= -healthLimit;

    public virtual bool IsOnGround(ConditionSubject subject) => State.IsGrounded;

    public virtual bool IsTouchingWall(ConditionSubject subject) => false;

    public virtual bool IsAwayFromWall(ConditionSubject subject) => false;

    public virtual bool IsTouchingWallWithoutSight(ConditionSubject subject) => false;

    /// <summary>
    /// Turns the enemy to its target, and returns the first skill that is ready and in range. Enemies without
    /// priorities choose a random one of these.
    /// </summary>
    internal EnemySkill? TurnAndChooseSkill()
    {
        var isFacingTarget = Steering.FaceTarget(OffsetToTarget);
        var (chosen, count) = (default(EnemySkill), 0);
        foreach (var skill in _activeSkills)
        {
            if (skill.IsBackwards == isFacingTarget || Guard?.IsGuardSkill(skill.Slot) == true || !CanCastSkill(skill.Slot, ConditionSubject.Self)
                || !IsInRange(skill)
                || LeapsOffLedge(skill))
                continue;
            if (!ChoosesRandomly) return skill;
            if (RandNumber.Random(0, ++count) == 0) chosen = skill;
        }
        return chosen;
    }

    /// <summary>Distance from which the basic attack hits. Infinite for attacks with a minimum range, which are projectiles.</summary>
    private float AttackDistance => GetSkill(0)?.Info is { MinRange: 0 } attack ? attack.MaxRange * 0.85f : float.PositiveInfinity;

    /// <summary>
    /// Whether a skill is in range. For melee attacks of ground enemies, the horizontal distance decides, so that a
    /// jumping hero can be hit.
    /// </summary>
    private bool IsInRange(EnemySkill skill) => skill is { Slot: 0, Info.MinRange: 0 } && !IsFlyingCharacter
        ? IsTargetInAttackRange(ConditionSubject.Enemy)
        : IsTargetInSkillRange(ConditionSubject.Enemy, skill.Slot) || IsInRangeOverOthers(skill);

    /// <summary>Whether a ranged skill can be used although other enemies block the way to a closer position.</summary>
    private bool IsInRangeOverOthers(EnemySkill skill) =>
        Sight.IsTargetInSight && NearestFreeDistance + EnemySeparation.BlockedHysteresis > skill.Info!.MaxRange && skill.IsRanged
        && skill.IsInRange(OffsetToTarget - Vector2.Normalize(OffsetToTarget) * BlockedRangeBonus);

    /// <summary>Whether the enemy would leave the area that it guards, or walk off its ledge, if it moved on.</summary>
    /// <param name="direction">Direction of the movement: −1 or 1.</param>
    internal bool IsAtGuardLimit(float direction) => _guardRange > 0
        && (IsOutOfGuardRange(ConditionSubject.Self) && direction * (Position2D.X - _spawnX) > 0
            || !Terrain.FindGround(Position2D + new Vector2(0.5f * direction, 0.5f), out _, maxDistance: 1.5f));

    /// <summary>Whether a skill would make the enemy leap off the ledge that it guards.</summary>
    private bool LeapsOffLedge(EnemySkill skill) => _guardRange > 0 && OffsetToTarget.Y < -1 && skill.Steps.Exists(static step => step.Advance is not null);

    private void ResetForSpawn()
    {
        Steering.Reset();
        Guard?.Reset();
        SecondMode?.Reset();
        (IsFlyingCharacter, Animator.FormSuffix, AIStateName, HasApproachSlot) = (HoverHeight > 0, "", "", false);
        (_spawnX, _guardRange) = (Position2D.X, StationaryRange);
        SkeletonAnimation.ApplySkins();
        SkeletonAnimation.Glow = _defaultGlow;
        if (IsFrontal) Links.AnimationContainer.Transform.LocalRotation = Quaternion.Identity;
        if (PermanentStatus != 0) Statuses.Request(nameof(PermanentStatus), PermanentStatus);
    }

    /// <summary>Hovers above the target, even out of sight. Enemies that guard a position hover above the height at which they spawned.</summary>
    private void Hover()
    {
        var groundY = _guardRange == 0 && Target.OrNull() is { State.IsDead: false } target ? target.Position2D.Y : Steering.SpawnY;
        Movement.WalkVelocity.Y = Steering.HoverStep(groundY + HoverHeight);
    }

    private void Decide()
    {
        if (SecondMode?.Update(this, OffsetToTarget.Length()) == true) SkeletonAnimation.Glow = IsInSecondMode ? SecondMode.Glow ?? _defaultGlow : _defaultGlow;
        if (Target == null) PlayIdle();
        else if (_tree.OrNull() is { } tree) tree.Run();
        else (IsInSecondMode ? SecondMode!.BehaviourTable : BehaviourTable)?.Evaluate(this);
    }
}
