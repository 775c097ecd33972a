using System.Numerics;
using Type = Eightfold.EnemyAICondition.Type;
using TypeCondition = Eightfold.EnemyAICondition.TypeCondition;

namespace Eightfold;

/// <summary>
/// Conditions and actions for the AI of enemies. Kinds of enemies can override them. Those that no kind supports yet
/// return false or do nothing.
/// </summary>
public partial class EnemyController
{
    /// <summary>Maximum height difference for melee attacks. An enemy that has fallen further than this gives up its guard position.</summary>
    private const float Height = 2.2f;

    /// <summary>Extra range for projectiles while other enemies block the way to a closer position.</summary>
    private const float OverOthers = 2.75f;

    private BehaviourTree? _tree;

    /// <summary>X position of the spawn.</summary>
    private float _post;

    /// <summary>Maximum distance from the spawn position; 0 for no limit. Reset to 0 when the enemy falls off its ledge.</summary>
    private float _postRange;

    /// <summary>AI table that decides what the enemy does. Unused if the enemy has a behaviour tree.</summary>
    public EnemyMind? Mind { get; set; }

    /// <summary>Other behaviour after too many hits in a row; null for none.</summary>
    public SecondMode? SecondMode { get; set; }

    internal bool IsInSecondMode => SecondMode is { IsOn: true };

    /// <summary>Distance to the target that the enemy keeps.</summary>
    public float Keeps { get; set; } = 1.3f;

    /// <summary>The enemy moves away from a target that is closer than this.</summary>
    public float Flees { get; set; }

    /// <summary>Height above the target at which a flying enemy hovers; 0 for ground enemies.</summary>
    public float Hovers { get; set; }

    /// <summary>Maximum distance from the spawn position, even when the target is further away; 0 for no limit.</summary>
    public float StationaryRange { get; set; }

    /// <summary>Seconds until the enemy turns to a target that is behind it.</summary>
    public float TurnDelay { get; set; }

    /// <summary>Status flags that the enemy always has, such as immunities.</summary>
    public Hold Nature { get; set; }

    /// <summary>Blocks attacks from the front; null for none.</summary>
    public Guard? Guard { get; set; }

    /// <summary>Enemies that turn slowly don't turn to an attacker when they are hit either.</summary>
    public override bool TurnsToBlows => TurnDelay == 0;

    public string Thought { get; set; } = "";

    /// <summary>Whether the enemy may start its next skill. The number of simultaneous attacks on a hero is limited.</summary>
    internal bool HasTurn =>
        IsBoss || FindSkill() is not { } skill || skill.Info!.Damages.Count == 0 || Target.OrNull() is not { } hero || Turns.Of(hero).IsFree(skill);

    /// <summary>Whether the enemy may approach its target. The number of enemies close to a hero is limited.</summary>
    internal bool HasRoom => IsForemost = Target.OrNull() is not { } hero || Turns.Of(hero).HasRoom(this);

    /// <summary>Whether the enemy may approach its target. The other enemies let it pass.</summary>
    internal bool IsForemost { get; private set; }

    /// <inheritdoc cref="EnemyLegs.IsCornered"/>
    internal bool IsCornered => Legs.IsCornered;

    /// <inheritdoc cref="EnemyRoom.NearestPlace"/>
    internal float NearestPlace => Legs.Room.NearestPlace;

    /// <summary>Keeps the enemy within a distance of its position, until it is knocked off its ledge.</summary>
    public void Post(float range)
    {
        _postRange = range;
        UpdateGuardPosition(Position2D.X - range, Position2D.X + range);
    }

    public virtual void Move(EnemyAIMove.Style style, EnemyAIMove.Target target, float keepDistance = 0, int skillIndex = 0)
    {
        switch (target)
        {
            case EnemyAIMove.Target.Patrol when !Holds.Has(Hold.Rooted): Legs.Patrol(style, keepDistance); break;
            case EnemyAIMove.Target.Patrol or EnemyAIMove.Target.Idle: SetAnimIdle(); break;
            case var _ when Target.OrNull() is not { State.IsDead: false }: SetAnimIdle(); break;
            // No other movement until the enemy has turned to its target.
            case var _ when !Legs.Face(WayToTarget) && !(Legs.IsRunningAway && target == EnemyAIMove.Target.KeepDistanceEnemy): break;
            case var _ when Holds.Has(Hold.Rooted): SetAnimIdle(); break;
            case EnemyAIMove.Target.KeepDistanceEnemy: Legs.KeepDistance(style, WayToTarget, keepDistance); break;
            case EnemyAIMove.Target.KeepMinDistanceAttack: Legs.Linger(style, WayToTarget); break;
            // With an attack ready, the enemy comes close enough to use it.
            default: Legs.Hunt(style, WayToTarget, IsAttackAvailable(Type.Self) ? MathF.Min(keepDistance, Reach) : keepDistance); break;
        }
        var goesAway = IsOutOfGuardRange(Type.Self) && Movement.MoveDir.X * (Position2D.X - _post) > 0;
        if (!goesAway && !IsAtEdge()) return;
        Movement.MoveHorizontal(0);
        Legs.Halt();
        SetAnimIdle();
    }

    /// <summary>Uses the basic attack if it is ready. Otherwise the enemy idles, facing its target.</summary>
    public virtual void Attack()
    {
        FacingToEnemy();
        if (IsAttackAvailable(Type.Self)) Cast(GetSkill(0)!);
        else SetAnimIdle();
    }

    /// <param name="skillIndex">Slot of the skill; below 0 for the first one that is ready and in range.</param>
    public virtual void CastSkill(int skillIndex)
    {
        if ((skillIndex < 0 ? FindSkill() : GetSkill(skillIndex)) is not { } skill) return;
        FacingToEnemy();
        if (Target.OrNull() is { } hero) Turns.Of(hero).Take(this);
        Cast(skill);
    }

    public virtual void ActivateStage(int stageId) { }

    public virtual void FacingToEnemy() => Legs.Face(WayToTarget);

    /// <param name="timeOut">
    /// If above 0, checks whether the target was lost from sight less than this many seconds ago, instead of whether it
    /// is visible now.
    /// </param>
    public virtual bool IsUnitInSight(Type applyFor, float timeOut = 0) => timeOut > 0 ? Sight.Remembers(timeOut) : Sight.Look(Target);

    public virtual bool IsUnitInSightCanAttack(Type applyFor, float timeOut = 0) => IsUnitInSight(applyFor, timeOut) && IsAttackAvailable(applyFor);

    public virtual bool IsUnitInAttackRange(Type applyFor) =>
        GetSkill(0)?.Info is { } attack && MathF.Abs(WayToTarget.X) < attack.MaxRange && MathF.Abs(WayToTarget.Y) < Height;

    public virtual bool IsUnitInAttackRangeTimeOut(Type applyFor) => false;

    public virtual bool IsUnitInSkillRange(Type applyFor, int skillIndex) => Sight.IsEnemyInSight && GetSkill(skillIndex)?.IsInRange(WayToTarget) == true;

    /// <summary>Whether the target is closer than the minimum range of the basic attack.</summary>
    public virtual bool IsUnitNearerMinAttackRange(Type applyFor) => IsUnitInMinRangeDistance(GetSkill(0)?.Info?.MinRange ?? 0, applyFor);

    public virtual bool IsUnitInMinRangeDistance(float minRange, Type applyFor) =>
        Sight.IsEnemyInSight && Target.OrNull() is { CanHurt: true } && WayToTarget.Length() < minRange;

    public virtual bool IsDistanceToTarget(Type applyFor, float distance) => GetSqrDistance(WayToTarget) <= distance * distance;

    public virtual bool IsOutOfGuardRange(Type applyFor) => _postRange > 0 && MathF.Abs(Position2D.X - _post) > _postRange;

    /// <summary>Whether the basic attack is ready and the enemy stands on the ground, or flies.</summary>
    public virtual bool IsAttackAvailable(Type applyFor) => CanCastSkill(0, applyFor);

    /// <inheritdoc cref="IsAttackAvailable"/>
    public virtual bool CanCastSkill(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) =>
        (State.IsGrounded || IsFlyingCharacter) && GetSkill(index)?.CanCast() == true;

    /// <summary>Whether the enemy is using a skill, or pausing after one.</summary>
    public virtual bool IsDoingAnyBlockingAction() => Skill is not null || World.Time.Now < _restsUntil;

    public virtual bool IsBeAttackedWhenPatrol() => false;

    public virtual bool IsNotLoopingState(Type applyFor) => false;

    public virtual bool CanEnterStage(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    public virtual bool IsInStage(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    public virtual bool IsStageAnimating(int stageIndex, Type applyFor, TypeCondition targetCondition = TypeCondition.None) => false;

    /// <param name="hpPercent">If positive, the minimum health fraction. If negative, the maximum health fraction with a minus sign.</param>
    public virtual bool IsHpCondition(float hpPercent) => hpPercent > 0 ? Stat.Health.Percent >= hpPercent : Stat.Health.Percent <= -hpPercent;

    public virtual bool IsGround(Type applyFor) => State.IsGrounded;

    public virtual bool IsColliderWall(Type applyFor) => false;

    public virtual bool IsNotColliderWall(Type applyFor) => false;

    public virtual bool IsTouchWallButNotSightPlayer(Type applyFor) => false;

    /// <summary>Returns the first skill that is ready and in range, or a random one of these for enemies without priorities.</summary>
    internal EnemySkill? FindSkill()
    {
        var looks = Legs.Face(WayToTarget);
        var (found, count) = (default(EnemySkill), 0);
        foreach (var skill in _skills)
        {
            if (skill.IsBackwards == looks || Guard?.Uses(skill.Slot) == true || !CanCastSkill(skill.Slot, Type.Self) || !Reaches(skill) || LeavesPost(skill))
                continue;
            if (!IsFickle) return skill;
            if (RandNumber.Random(0, ++count) == 0) found = skill;
        }
        return found;
    }

    /// <summary>Distance from which the basic attack hits. Infinite for projectiles.</summary>
    private float Reach => GetSkill(0)?.Info is { MinRange: 0 } blow ? blow.MaxRange * 0.85f : float.PositiveInfinity;

    /// <summary>
    /// Whether a skill is in range. For melee attacks of ground enemies, the horizontal distance decides, so that a
    /// jumping hero can be hit.
    /// </summary>
    private bool Reaches(EnemySkill skill) => skill is { Slot: 0, Info.MinRange: 0 } && !IsFlyingCharacter
        ? IsUnitInAttackRange(Type.Enemy)
        : IsUnitInSkillRange(Type.Enemy, skill.Slot) || ReachesOverOthers(skill);

    private bool ReachesOverOthers(EnemySkill skill) => Sight.IsEnemyInSight && NearestPlace + EnemyRoom.Gap > skill.Info!.MaxRange && skill.Shoots
        && skill.IsInRange(WayToTarget - Vector2.Normalize(WayToTarget) * OverOthers);

    /// <summary>Whether the enemy is about to walk off the ledge that it guards.</summary>
    private bool IsAtEdge() => _postRange > 0 && Movement.MoveDir.X != 0
        && !Terrain.FindGround(Position2D + new Vector2(0.5f * MathF.Sign(Movement.MoveDir.X), 0.5f), out _, deep: 1.5f);

    /// <summary>Whether a skill would make the enemy leap off the ledge that it guards.</summary>
    private bool LeavesPost(EnemySkill skill) => _postRange > 0 && WayToTarget.Y < -1 && skill.Steps.Exists(static step => step.Advance is not null);

    private void BeginLife()
    {
        Legs.Forget();
        Guard?.Renew();
        SecondMode?.Renew();
        (IsFlyingCharacter, SpineController.Form, Thought, IsForemost) = (Hovers > 0, "", "", false);
        (_post, _postRange) = (Position2D.X, StationaryRange);
        SkeletonAnimation.Wear();
        SkeletonAnimation.Glow = _glow;
        if (IsFrontal) LinksHelper.AnimationContainer.Transform.LocalRotation = Quaternion.Identity;
        if (Nature != 0) Holds.Request(nameof(Nature), Nature);
    }

    /// <summary>Hovers above the target, even out of sight. Enemies that guard a position hover above the height at which they spawned.</summary>
    private void Hover() =>
        Movement.MoveInput.Y = Legs.Rise((_postRange == 0 && Target.OrNull() is { State.IsDead: false } foe ? foe.Position2D.Y : Legs.Home) + Hovers);

    private void Decide()
    {
        if (SecondMode?.Update(this, WayToTarget.Length()) == true) SkeletonAnimation.Glow = IsInSecondMode ? SecondMode.Glow ?? _glow : _glow;
        if (Target == null) SetAnimIdle();
        else if (_tree.OrNull() is { } tree) tree.Run();
        else (IsInSecondMode ? SecondMode!.Mind : Mind)?.Think(this);
    }
}
