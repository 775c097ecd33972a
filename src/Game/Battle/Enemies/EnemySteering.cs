using System.Numerics;

namespace Eightfold;

/// <summary>Movement of an enemy: patrols, approaches its target, and keeps its distance.</summary>
public sealed class EnemySteering(EnemyController enemy)
{
    /// <summary>Minimum distance from a hole when the enemy steps aside for others.</summary>
    private const float HoleMargin = 0.7f;

    /// <summary>Distance from the end of the patrol area at which the enemy turns around.</summary>
    private const float PatrolTolerance = 0.5f;

    /// <summary>Seconds for which a patrolling enemy waits before it walks back.</summary>
    private const float PatrolPauseSeconds = 2;

    /// <summary>Horizontal distance below which a target counts as directly above or below. The enemy doesn't turn or walk towards it.</summary>
    public const float OverheadTolerance = 0.4f;

    /// <summary>Animation for turning around. Only some enemies have it.</summary>
    private const string TurnAnimation = "turn";

    /// <summary>Distance below which the enemy walks instead of running, so that the player can see it coming.</summary>
    private const float WalkDistance = 4;

    /// <summary>Minimum and maximum distance from the target at which the enemy waits until it may approach.</summary>
    private static readonly Vector2 WaitingDistances = new(2.5f, 4);

    /// <summary>Deviation from the waiting distance at which the enemy starts to move, and at which it stops again.</summary>
    private const float RepositionThreshold = 0.9f, ArrivalTolerance = 0.15f;

    /// <summary>Seconds for which the enemy still counts as running away after its last step.</summary>
    private const double RunningAwayGraceSeconds = 0.1;

    /// <summary>Vertical movement of flying enemies per fixed step: the fraction of the remaining distance, and the maximum in world units.</summary>
    private const float LiftRate = 0.06f, MaxLift = 0.07f;

    /// <summary>Whether the enemy patrols to the left end of its area. Null before the first patrol, which starts in the facing direction.</summary>
    private bool? _isPatrollingLeft;

    private double _patrolPauseEnd;

    /// <summary>Time at which the enemy turns to the target behind it; 0 if the target isn't behind it.</summary>
    private double _turnsAt;
    private float _waitingDistance;
    private double _nextWaitingDistanceTime;
    private bool _isRepositioning;
    private bool _isRetreating;
    private double _runsAwayUntil;

    /// <summary>Direction in which a cornered enemy runs past its target: −1 or 1. 0 while it doesn't.</summary>
    private int _escapeDirection;

    /// <summary>Keeps the distance to other enemies.</summary>
    public EnemySeparation Separation { get; } = new(enemy);

    /// <summary>Whether the enemy couldn't step aside, because its path is blocked.</summary>
    public bool IsCornered { get; private set; }

    /// <summary>Whether the enemy runs away, with its back to the target.</summary>
    public bool IsRunningAway => World.Time.Now < _runsAwayUntil;

    /// <summary>Left and right end of the patrol area.</summary>
    public Vector2 PatrolArea { get; set; }

    private WallDetector? WallSensor { get; } = enemy.Object.GetInChildren<WallDetector>(includeInactive: true);

    /// <param name="range">Distance to either side, if the area is a single position.</param>
    public void Patrol(EnemyAIMove.Style style, float range)
    {
        var (left, right) = (PatrolArea.X, PatrolArea.Y);
        var isLeft = _isPatrollingLeft ??= enemy.State.IsFacingLeft;
        var goalX = isLeft ? left : right;
        if (left == right) goalX += isLeft ? -range : range;
        var offset = goalX - enemy.Position2D.X;
        if (_patrolPauseEnd > World.Time.Now) enemy.PlayIdle();
        else if (MathF.Abs(offset) < PatrolTolerance) TurnAround();
        else
        {
            enemy.SetFacingLeft(offset < 0);
            var direction = enemy.Movement.FacingDirection;
            if (Separation.IsBlockedOnSide(direction) || WallSensor.OrNull()?.IsWallAhead() == true || enemy.IsAtGuardLimit(direction)) TurnAround();
            else Move(style);
        }
    }

    /// <summary>Y position of the spawn.</summary>
    public float SpawnY { get; private set; }

    /// <summary>Resets the state for a new spawn.</summary>
    public void Reset()
    {
        (SpawnY, _isPatrollingLeft, _escapeDirection) = (enemy.Position2D.Y, null, 0);
        (_turnsAt, _runsAwayUntil, _isRetreating, _isRepositioning) = (0, 0, false, false);
        Separation.Reset();
    }

    /// <summary>Turns the enemy to its target. Some kinds need time for that.</summary>
    /// <returns>Whether the enemy now faces the target, or the target is directly above or below.</returns>
    public bool FaceTarget(Vector2 offset)
    {
        var isBehind = MathF.Abs(offset.X) > OverheadTolerance && offset.X < 0 != enemy.State.IsFacingLeft;
        if (!isBehind || enemy.TurnDelay > 0 && IsRunningAway) _turnsAt = 0;
        else if (_turnsAt == 0 && enemy.TurnDelay > 0)
        {
            _turnsAt = World.Time.Now + enemy.TurnDelay;
            if (enemy.Animator.GetAnimationDuration(TurnAnimation) > 0) enemy.Animator.SetAnimation(UnitAnimator.MainTrack, TurnAnimation);
            else enemy.PlayIdle();
        }
        else if (World.Time.Now >= _turnsAt)
        {
            enemy.SetFacingLeft(offset.X < 0);
            isBehind = false;
        }
        return !isBehind;
    }

    /// <summary>Approaches the target up to a distance.</summary>
    public void Approach(EnemyAIMove.Style style, Vector2 offset, float distanceToKeep)
    {
        var distance = MathF.Abs(offset.X);
        if (distance <= MathF.Max(distanceToKeep, OverheadTolerance) || Separation.IsBlockedAhead) enemy.PlayIdle();
        else Move(distance > WalkDistance ? style : EnemyAIMove.Style.Move);
    }

    /// <summary>
    /// Approaches the target up to a distance, but retreats when the target comes too close. At a walk, the enemy steps
    /// back facing the target. At a run, it turns its back, and escapes from a corner by running past the target.
    /// </summary>
    public void KeepDistance(EnemyAIMove.Style style, Vector2 offset, float distanceToKeep)
    {
        var (distance, isRunning) = (MathF.Abs(offset.X), style == EnemyAIMove.Style.Run);
        _isRetreating = distance < enemy.FleeDistance || _isRetreating && distance < (enemy.FleeDistance + distanceToKeep) / 2;
        var isStuck = _isRetreating && IsRetreatBlocked(offset);
        if (!_isRetreating || _escapeDirection * offset.X < 0) _escapeDirection = 0;
        else if (isStuck && isRunning && !enemy.IsFlyingCharacter) _escapeDirection = MathF.Sign(offset.X);
        if (!_isRetreating || _escapeDirection == 0 && (Separation.IsBlockedBehind || isStuck)) Approach(style, offset, distanceToKeep);
        else
        {
            if (isRunning)
            {
                _runsAwayUntil = World.Time.Now + RunningAwayGraceSeconds;
                enemy.SetFacingLeft(_escapeDirection == 0 ? offset.X > 0 : _escapeDirection < 0);
            }
            Move(style, isBackwards: !isRunning);
        }
    }

    /// <summary>Waits at a changing distance from the target, out of the way of other enemies.</summary>
    public void KeepWaitingDistance(EnemyAIMove.Style style, Vector2 offset)
    {
        if (World.Time.Now >= _nextWaitingDistanceTime)
        {
            _waitingDistance = RandNumber.Random(WaitingDistances.X, WaitingDistances.Y);
            _nextWaitingDistanceTime = World.Time.Now + RandNumber.Random(1.5f, 3);
        }
        var deviation = MathF.Abs(offset.X) - MathF.Max(_waitingDistance, Separation.NearestFreeDistance);
        _isRepositioning = MathF.Abs(deviation) > (_isRepositioning ? ArrivalTolerance : RepositionThreshold);
        var isBackwards = deviation < 0;
        if (!_isRepositioning || (isBackwards ? Separation.IsBlockedBehind || IsRetreatBlocked(offset) : Separation.IsBlockedAhead)) enemy.PlayIdle();
        else Move(isBackwards || deviation < WalkDistance ? EnemyAIMove.Style.Move : style, isBackwards,
            isHurrying: MathF.Abs(offset.X) < Separation.NearestFreeDistance);
    }

    /// <summary>Returns the vertical movement of a flying enemy for the next fixed step.</summary>
    public float HoverStep(float height) => Math.Clamp((height - enemy.Position2D.Y) * LiftRate, -MaxLift, MaxLift);

    /// <summary>Moves aside for other enemies, as far as there is ground.</summary>
    public void StepAside()
    {
        Separation.Measure(passesTarget: _escapeDirection != 0);
        IsCornered = !TryStepAside(Separation.SideStep) || Separation.IsCorneredByOthers;
    }

    /// <returns>Whether the enemy covered at least half the distance.</returns>
    private bool TryStepAside(float offset)
    {
        if (offset == 0) return true;
        var oldX = enemy.Position2D.X;
        if (!IsHoleAt(MathF.Sign(offset))) enemy.Movement.MoveWithCollisions(new Vector2(offset, 0));
        return MathF.Abs(enemy.Position2D.X - oldX) >= MathF.Abs(offset) / 2;
    }

    /// <summary>Whether there is a hole on one side. Enemies can be knocked into holes, but never step into one to make room.</summary>
    private bool IsHoleAt(int direction) => !enemy.IsFlyingCharacter && Holes.IsBelow(enemy.Position2D + new Vector2(direction * HoleMargin, 0.5f));

    private void TurnAround()
    {
        _isPatrollingLeft = !_isPatrollingLeft;
        _patrolPauseEnd = World.Time.Now + PatrolPauseSeconds;
        enemy.PlayIdle();
    }

    /// <summary>Whether a wall, a hole or the end of the guarded area prevents the enemy from moving away from its target.</summary>
    private bool IsRetreatBlocked(Vector2 offset)
    {
        var direction = offset.X < 0 ? 1 : -1;
        return IsHoleAt(direction) || enemy.IsAtGuardLimit(direction) ||
            WallSensor.OrNull() is { } wallSensor && (offset.X < 0 == enemy.State.IsFacingLeft ? wallSensor.IsWallBehind() : wallSensor.IsWallAhead());
    }

    /// <summary>Moves the enemy, but never out of the area that it guards.</summary>
    private void Move(EnemyAIMove.Style style, bool isBackwards = false, bool isHurrying = false)
    {
        var direction = enemy.Movement.FacingDirection * (isBackwards ? -1 : 1);
        if (enemy.IsAtGuardLimit(direction))
        {
            _runsAwayUntil = 0;
            enemy.PlayIdle();
            return;
        }
        // Enemies without a movement speed would cause a division by zero.
        var speedFactor = style == EnemyAIMove.Style.Move && !isHurrying && enemy.Stats.MoveSpeed.Value > 0
            ? enemy.Stats.WalkSpeed.Value / enemy.Stats.MoveSpeed.Value : 1;
        enemy.Movement.SetInputDirection(direction * speedFactor);
        if (style == EnemyAIMove.Style.Move) enemy.Animator.EnsureWalkPlaying();
        else enemy.Animator.EnsureRunPlaying(enemy.Movement.FacingDirection);
    }
}
