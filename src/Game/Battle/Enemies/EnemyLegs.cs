using System.Numerics;

namespace Eightfold;

/// <summary>Movement of an enemy: patrols, approaches its target, and keeps its distance.</summary>
public sealed class EnemyLegs(EnemyController enemy)
{
    /// <summary>Minimum distance from a hole when the enemy steps aside for others.</summary>
    private const float Brink = 0.7f;

    /// <summary>Distance from the end of the patrol area at which the enemy turns around.</summary>
    private const float TolerateGoal = 0.5f;

    /// <summary>Seconds for which the enemy waits before it turns around.</summary>
    private const float TurnDelayTime = 2;

    /// <summary>Horizontal distance below which a target counts as directly above or below. The enemy doesn't turn or walk towards it.</summary>
    public const float Beside = 0.4f;

    /// <summary>Animation for turning around. Only some enemies have it.</summary>
    private const string Turn = "turn";

    /// <summary>Distance below which the enemy walks instead of running, so that the player can see it coming.</summary>
    private const float Near = 4;

    /// <summary>Minimum and maximum distance from the target at which the enemy waits until it may approach.</summary>
    private static readonly Vector2 Waiting = new(2.5f, 4);

    /// <summary>Deviation from the waiting distance at which the enemy starts to move, and at which it stops again.</summary>
    private const float Restlessness = 0.9f, Arrived = 0.15f;

    /// <summary>Seconds for which the enemy still counts as running away after its last step.</summary>
    private const double Stride = 0.1;

    /// <summary>Vertical movement of flying enemies per fixed step: the fraction of the remaining distance, and the maximum in world units.</summary>
    private const float Lift = 0.06f, MostLift = 0.07f;

    /// <summary>Whether the enemy patrols to the left end of its area. Null before the first patrol, which starts in the facing direction.</summary>
    private bool? _isMoveLeft;

    private double _turnsUntil;

    /// <summary>Time at which the enemy turns to the target behind it; 0 if the target isn't behind it.</summary>
    private double _facesAt;
    private float _place;
    private double _placeUntil;
    private bool _isOnItsWay;
    private bool _flees;
    private double _runsUntil;

    /// <summary>Direction in which a cornered enemy runs past its target: −1 or 1. 0 while it doesn't.</summary>
    private int _slips;

    /// <summary>Keeps the distance to other enemies.</summary>
    public EnemyRoom Room { get; } = new(enemy);

    /// <summary>Whether the enemy can't move back any further.</summary>
    public bool IsCornered { get; private set; }

    /// <summary>Whether the enemy runs away, with its back to the target.</summary>
    public bool IsRunningAway => World.Time.Now < _runsUntil;

    /// <summary>Left and right end of the patrol area.</summary>
    public Vector2 GuardPosition { get; set; }

    private EnemyWallTrigger? Walls { get; } = enemy.Object.GetInChildren<EnemyWallTrigger>(includeInactive: true);

    /// <param name="reach">Distance to either side, if the area is a single position.</param>
    public void Patrol(EnemyAIMove.Style style, float reach)
    {
        var (left, right) = (GuardPosition.X, GuardPosition.Y);
        var isLeft = _isMoveLeft ??= enemy.State.FlipChar;
        var goal = isLeft ? left : right;
        if (left == right) goal += isLeft ? -reach : reach;
        var way = goal - enemy.Position2D.X;
        if (_turnsUntil > World.Time.Now) enemy.SetAnimIdle();
        else if (MathF.Abs(way) < TolerateGoal) TurnAround();
        else
        {
            enemy.SetPlayerFlip(way < 0);
            if (Room.IsBlockedAhead || Walls.OrNull()?.CheckWallFront() == true) TurnAround();
            else Go(style);
        }
    }

    /// <summary>Y position of the spawn.</summary>
    public float Home { get; private set; }

    /// <summary>Resets the state for a new spawn.</summary>
    public void Forget() => (Home, _isMoveLeft, _facesAt, _flees, _isOnItsWay, _runsUntil, _slips) = (enemy.Position2D.Y, null, 0, false, false, 0, 0);

    /// <summary>Turns the enemy to its target. Some kinds need time for that.</summary>
    /// <returns>Whether the enemy now faces the target, or the target is directly above or below.</returns>
    public bool Face(Vector2 way)
    {
        var isBehind = MathF.Abs(way.X) > Beside && way.X < 0 != enemy.State.FlipChar;
        if (!isBehind || enemy.TurnDelay > 0 && IsRunningAway) _facesAt = 0;
        else if (_facesAt == 0 && enemy.TurnDelay > 0)
        {
            _facesAt = World.Time.Now + enemy.TurnDelay;
            if (enemy.SpineController.GetAnimationDuration(Turn) > 0) enemy.SpineController.SetAnimation(SpineController.MainTrack, Turn);
            else enemy.SetAnimIdle();
        }
        else if (World.Time.Now >= _facesAt)
        {
            enemy.SetPlayerFlip(way.X < 0);
            isBehind = false;
        }
        return !isBehind;
    }

    /// <summary>Approaches the target up to a distance.</summary>
    public void Hunt(EnemyAIMove.Style style, Vector2 way, float keepDistance)
    {
        var distance = MathF.Abs(way.X);
        if (distance <= MathF.Max(keepDistance, Beside) || Room.IsBlockedAhead) enemy.SetAnimIdle();
        else Go(distance > Near ? style : EnemyAIMove.Style.Move);
    }

    /// <summary>
    /// Approaches the target up to a distance, but retreats when the target comes too close. At a walk, the enemy steps
    /// back facing the target. At a run, it turns its back, and escapes from a corner by running past the target.
    /// </summary>
    public void KeepDistance(EnemyAIMove.Style style, Vector2 way, float keepDistance)
    {
        var (distance, runs) = (MathF.Abs(way.X), style == EnemyAIMove.Style.Run);
        _flees = distance < enemy.Flees || _flees && distance < (enemy.Flees + keepDistance) / 2;
        var isStuck = _flees && IsBarredAway(way);
        if (!_flees || _slips * way.X < 0) _slips = 0;
        else if (isStuck && runs && !enemy.IsFlyingCharacter) _slips = MathF.Sign(way.X);
        if (!_flees || _slips == 0 && (Room.IsBlockedBehind || isStuck)) Hunt(style, way, keepDistance);
        else
        {
            if (runs)
            {
                _runsUntil = World.Time.Now + Stride;
                enemy.SetPlayerFlip(_slips == 0 ? way.X > 0 : _slips < 0);
            }
            Go(style, isBack: !runs);
        }
    }

    /// <summary>Ends the retreat, because the way is blocked.</summary>
    public void Halt() => _runsUntil = 0;

    /// <summary>Waits at a changing distance from the target, out of the way of other enemies.</summary>
    public void Linger(EnemyAIMove.Style style, Vector2 way)
    {
        if (World.Time.Now >= _placeUntil) (_place, _placeUntil) = (RandNumber.Random(Waiting.X, Waiting.Y), World.Time.Now + RandNumber.Random(1.5f, 3));
        var missing = MathF.Abs(way.X) - MathF.Max(_place, Room.NearestPlace);
        _isOnItsWay = MathF.Abs(missing) > (_isOnItsWay ? Arrived : Restlessness);
        var isBack = missing < 0;
        if (!_isOnItsWay || (isBack ? Room.IsBlockedBehind || IsBarredAway(way) : Room.IsBlockedAhead)) enemy.SetAnimIdle();
        else Go(isBack || missing < Near ? EnemyAIMove.Style.Move : style, isBack, isHasty: MathF.Abs(way.X) < Room.NearestPlace);
    }

    /// <summary>Returns the vertical movement of a flying enemy for the next fixed step.</summary>
    public float Rise(float height) => Math.Clamp((height - enemy.Position2D.Y) * Lift, -MostLift, MostLift);

    /// <summary>Moves aside for other enemies, as far as there is ground.</summary>
    public void MakeRoom()
    {
        Room.Measure(passesFoe: _slips != 0);
        IsCornered = !TryStepAside(Room.StepAside) || Room.IsCorneredByOthers;
    }

    /// <returns>Whether the enemy covered at least half the distance.</returns>
    private bool TryStepAside(float way)
    {
        if (way == 0) return true;
        var before = enemy.Position2D.X;
        if (!IsHoleAt(MathF.Sign(way))) enemy.Movement.MoveToWithPhysicsCheck(new Vector2(way, 0));
        return MathF.Abs(enemy.Position2D.X - before) >= MathF.Abs(way) / 2;
    }

    /// <summary>Whether there is a hole on one side. Enemies can be knocked into holes, but never step into one to make room.</summary>
    private bool IsHoleAt(int side) => !enemy.IsFlyingCharacter && Holes.IsBelow(enemy.Position2D + new Vector2(side * Brink, 0.5f));

    private void TurnAround()
    {
        _isMoveLeft = !_isMoveLeft;
        _turnsUntil = World.Time.Now + TurnDelayTime;
        enemy.SetAnimIdle();
    }

    /// <summary>Whether a wall or a hole prevents the enemy from moving away from its target.</summary>
    private bool IsBarredAway(Vector2 way) => IsHoleAt(way.X < 0 ? 1 : -1) ||
        Walls.OrNull() is { } walls && (way.X < 0 == enemy.State.FlipChar ? walls.CheckWallBehind() : walls.CheckWallFront());

    private void Go(EnemyAIMove.Style style, bool isBack = false, bool isHasty = false)
    {
        // Enemies without a movement speed would cause a division by zero.
        var share = style == EnemyAIMove.Style.Move && !isHasty && enemy.Stat.MoveSpeed.Value > 0 ? enemy.Stat.WalkSpeed.Value / enemy.Stat.MoveSpeed.Value : 1;
        enemy.Movement.MoveHorizontal(enemy.Movement.DirX * (isBack ? -share : share));
        if (style == EnemyAIMove.Style.Move) enemy.SpineController.Walk();
        else enemy.SpineController.Run(enemy.Movement.DirX);
    }
}
