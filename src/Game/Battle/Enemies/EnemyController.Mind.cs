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

    /// <summary>So much further it shoots over others who leave it no place that is nearer.</summary>
    private const float OverOthers = 2.75f;

    private BehaviourTree? _tree;

    /// <summary>Where it came into the fight.</summary>
    private float _post;

    /// <summary>How far it goes from there in this life; 0 knows no bounds.</summary>
    private float _postRange;

    /// <summary>How it decides, unless it has a tree for that.</summary>
    public EnemyMind? Mind { get; set; }

    /// <summary>What becomes of it when it is struck too often.</summary>
    public SecondMode? SecondMode { get; set; }

    internal bool IsInSecondMode => SecondMode is { IsOn: true };

    /// <summary>How near it comes to its foe.</summary>
    public float Keeps { get; set; } = 1.3f;

    /// <summary>Who is nearer is too near for it.</summary>
    public float Flees { get; set; }

    /// <summary>How high above its foe it hangs; 0 for those who walk.</summary>
    public float Hovers { get; set; }

    /// <summary>So far from where it came it goes at most, whoever is beyond; 0 knows no bounds.</summary>
    public float StationaryRange { get; set; }

    /// <summary>Seconds until it turns to who has got behind it.</summary>
    public float TurnDelay { get; set; }

    /// <summary>What it is proof against by nature.</summary>
    public Hold Nature { get; set; }

    /// <summary>What it stops blows with.</summary>
    public Guard? Guard { get; set; }

    /// <summary>Who takes his time to turn doesn't do it for a blow either.</summary>
    public override bool TurnsToBlows => TurnDelay == 0;

    public string Thought { get; set; } = "";

    /// <summary>It may begin what it can do.</summary>
    internal bool HasTurn =>
        IsBoss || FindSkill() is not { } skill || skill.Info!.Damages.Count == 0 || Target.OrNull() is not { } hero || Turns.Of(hero).IsFree(skill);

    /// <summary>It may come close.</summary>
    internal bool HasRoom => IsForemost = Target.OrNull() is not { } hero || Turns.Of(hero).HasRoom(this);

    /// <summary>The others let it pass.</summary>
    internal bool IsForemost { get; private set; }

    /// <inheritdoc cref="EnemyLegs.IsCornered"/>
    internal bool IsCornered => Legs.IsCornered;

    /// <inheritdoc cref="EnemyRoom.NearestPlace"/>
    internal float NearestPlace => Legs.Room.NearestPlace;

    /// <summary>It keeps to where it is, for as long as nobody throws it off.</summary>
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
            // As long as it turns it does nothing else.
            case var _ when !Legs.Face(WayToTarget) && !(Legs.IsRunningAway && target == EnemyAIMove.Target.KeepDistanceEnemy): break;
            case var _ when Holds.Has(Hold.Rooted): SetAnimIdle(); break;
            case EnemyAIMove.Target.KeepDistanceEnemy: Legs.KeepDistance(style, WayToTarget, keepDistance); break;
            case EnemyAIMove.Target.KeepMinDistanceAttack: Legs.Linger(style, WayToTarget); break;
            // Who is rested comes as near as he has to.
            default: Legs.Hunt(style, WayToTarget, IsAttackAvailable(Type.Self) ? MathF.Min(keepDistance, Reach) : keepDistance); break;
        }
        var goesAway = IsOutOfGuardRange(Type.Self) && Movement.MoveDir.X * (Position2D.X - _post) > 0;
        if (!goesAway && !IsAtEdge()) return;
        Movement.MoveHorizontal(0);
        Legs.Halt();
        SetAnimIdle();
    }

    /// <summary>Strikes, if it is rested; else it waits for that, and keeps an eye on its foe.</summary>
    public virtual void Attack()
    {
        FacingToEnemy();
        if (IsAttackAvailable(Type.Self)) Cast(GetSkill(0)!);
        else SetAnimIdle();
    }

    /// <param name="skillIndex">Below 0: the first that is ready and reaches somebody.</param>
    public virtual void CastSkill(int skillIndex)
    {
        if ((skillIndex < 0 ? FindSkill() : GetSkill(skillIndex)) is not { } skill) return;
        FacingToEnemy();
        if (Target.OrNull() is { } hero) Turns.Of(hero).Take(this);
        Cast(skill);
    }

    public virtual void ActivateStage(int stageId) { }

    public virtual void FacingToEnemy() => Legs.Face(WayToTarget);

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

    public virtual bool IsOutOfGuardRange(Type applyFor) => _postRange > 0 && MathF.Abs(Position2D.X - _post) > _postRange;

    /// <summary>It is rested, and on its feet.</summary>
    public virtual bool IsAttackAvailable(Type applyFor) => CanCastSkill(0, applyFor);

    /// <inheritdoc cref="IsAttackAvailable"/>
    public virtual bool CanCastSkill(int index, Type applyFor, TypeCondition targetCondition = TypeCondition.None) =>
        (State.IsGrounded || IsFlyingCharacter) && GetSkill(index)?.CanCast() == true;

    /// <summary>It can't be told anything else before it is done.</summary>
    public virtual bool IsDoingAnyBlockingAction() => Skill is not null || World.Time.Now < _restsUntil;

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

    /// <summary>The first of its skills that is ready and reaches somebody whom it looks at.</summary>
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

    /// <summary>How near it has to be for its blow; who shoots is near enough anywhere.</summary>
    private float Reach => GetSkill(0)?.Info is { MinRange: 0 } blow ? blow.MaxRange * 0.85f : float.PositiveInfinity;

    /// <summary>By hand, who stands on the ground strikes as far as he reaches, whatever the other's feet do.</summary>
    private bool Reaches(EnemySkill skill) => skill is { Slot: 0, Info.MinRange: 0 } && !IsFlyingCharacter
        ? IsUnitInAttackRange(Type.Enemy)
        : IsUnitInSkillRange(Type.Enemy, skill.Slot) || ReachesOverOthers(skill);

    private bool ReachesOverOthers(EnemySkill skill) => Sight.IsEnemyInSight && NearestPlace + EnemyRoom.Gap > skill.Info!.MaxRange && skill.Shoots
        && skill.IsInRange(WayToTarget - Vector2.Normalize(WayToTarget) * OverOthers);

    /// <summary>Its next steps would take it off the ledge on which it is posted.</summary>
    private bool IsAtEdge() => _postRange > 0 && Movement.MoveDir.X != 0
        && !Terrain.FindGround(Position2D + new Vector2(0.5f * MathF.Sign(Movement.MoveDir.X), 0.5f), out _, deep: 1.5f);

    /// <summary>Who is posted up there doesn't leap down at somebody.</summary>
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

    /// <summary>Above its foe, whom it follows down even where it doesn't see him, or else above the place that it keeps to.</summary>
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
