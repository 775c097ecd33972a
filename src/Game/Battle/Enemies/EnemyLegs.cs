using System.Numerics;

namespace Eightfold;

/// <summary>How an enemy gets about: it keeps watch where it came from, and goes after whom it fights.</summary>
public sealed class EnemyLegs(EnemyController enemy)
{
    /// <summary>So near to a hole it gives way no further.</summary>
    private const float Brink = 0.7f;

    /// <summary>So near to the end of its watch it turns round.</summary>
    private const float TolerateGoal = 0.5f;

    /// <summary>Seconds for which it looks about before.</summary>
    private const float TurnDelayTime = 2;

    /// <summary>Who is straight above or below can't be walked up to.</summary>
    public const float Beside = 0.4f;

    /// <summary>What some are seen to do while they turn.</summary>
    private const string Turn = "turn";

    /// <summary>So near it doesn't run any more: one sees it coming.</summary>
    private const float Near = 4;

    /// <summary>Where it waits until it may come closer.</summary>
    private static readonly Vector2 Waiting = new(2.5f, 4);

    /// <summary>How far it may be from where it wants to wait before it goes there, and when it has arrived.</summary>
    private const float Restlessness = 0.9f, Arrived = 0.15f;

    /// <summary>Seconds since its last step away from its foe in which it still runs.</summary>
    private const double Stride = 0.1;

    /// <summary>Of a flyer: the share of what is missing that it rises in a step, and the most.</summary>
    private const float Lift = 0.06f, MostLift = 0.07f;

    /// <summary>Which end of its watch it goes to; null before the first, which is the one it looks at.</summary>
    private bool? _isMoveLeft;

    private double _turnsUntil;

    /// <summary>When it looks at who has got behind it; 0 as long as nobody has.</summary>
    private double _facesAt;
    private float _place;
    private double _placeUntil;
    private bool _isOnItsWay;
    private bool _flees;
    private double _runsUntil;

    /// <summary>The side to which it runs past its foe, out of a corner; 0 while it doesn't.</summary>
    private int _slips;

    /// <summary>What the others leave it.</summary>
    public EnemyRoom Room { get; } = new(enemy);

    /// <summary>It can't step back any further.</summary>
    public bool IsCornered { get; private set; }

    /// <summary>It runs away, and shows its back on purpose.</summary>
    public bool IsRunningAway => World.Time.Now < _runsUntil;

    /// <summary>The left and the right end of its watch.</summary>
    public Vector2 GuardPosition { get; set; }

    private EnemyWallTrigger? Walls { get; } = enemy.Object.GetInChildren<EnemyWallTrigger>(includeInactive: true);

    /// <param name="reach">How far it goes to either side, if it guards a place and not a range.</param>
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

    /// <summary>How high up it has come into the fight.</summary>
    public float Home { get; private set; }

    /// <summary>Another life begins.</summary>
    public void Forget() => (Home, _isMoveLeft, _facesAt, _flees, _isOnItsWay, _runsUntil, _slips) = (enemy.Position2D.Y, null, 0, false, false, 0, 0);

    /// <summary>Turns it to its foe. Some take their time, and show their backs meanwhile.</summary>
    /// <returns>Whether it looks at him, or he is right above or below.</returns>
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

    /// <summary>Goes as near as it likes to be, and stops there.</summary>
    public void Hunt(EnemyAIMove.Style style, Vector2 way, float keepDistance)
    {
        var distance = MathF.Abs(way.X);
        if (distance <= MathF.Max(keepDistance, Beside) || Room.IsBlockedAhead) enemy.SetAnimIdle();
        else Go(distance > Near ? style : EnemyAIMove.Style.Move);
    }

    /// <summary>
    /// The same, but it goes away from who comes too close: it steps back with its eyes on him, or it runs, out of a corner
    /// past him.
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

    /// <summary>It may go no further.</summary>
    public void Halt() => _runsUntil = 0;

    /// <summary>Walks up and down where it is in nobody's way.</summary>
    public void Linger(EnemyAIMove.Style style, Vector2 way)
    {
        if (World.Time.Now >= _placeUntil) (_place, _placeUntil) = (RandNumber.Random(Waiting.X, Waiting.Y), World.Time.Now + RandNumber.Random(1.5f, 3));
        var missing = MathF.Abs(way.X) - MathF.Max(_place, Room.NearestPlace);
        _isOnItsWay = MathF.Abs(missing) > (_isOnItsWay ? Arrived : Restlessness);
        var isBack = missing < 0;
        if (!_isOnItsWay || (isBack ? Room.IsBlockedBehind || IsBarredAway(way) : Room.IsBlockedAhead)) enemy.SetAnimIdle();
        else Go(isBack || missing < Near ? EnemyAIMove.Style.Move : style, isBack, isHasty: MathF.Abs(way.X) < Room.NearestPlace);
    }

    /// <summary>The way up or down of the next step, for those who fly: they hang above their foe, or where they keep watch.</summary>
    public float Rise(float height) => Math.Clamp((height - enemy.Position2D.Y) * Lift, -MostLift, MostLift);

    /// <summary>Gives way to the others, as far as there is ground.</summary>
    public void MakeRoom()
    {
        Room.Measure(passesFoe: _slips != 0);
        IsCornered = !TryStepAside(Room.StepAside) || Room.IsCorneredByOthers;
    }

    /// <returns>Whether it got at least half as far.</returns>
    private bool TryStepAside(float way)
    {
        if (way == 0) return true;
        var before = enemy.Position2D.X;
        if (!IsHoleAt(MathF.Sign(way))) enemy.Movement.MoveToWithPhysicsCheck(new Vector2(way, 0));
        return MathF.Abs(enemy.Position2D.X - before) >= MathF.Abs(way) / 2;
    }

    /// <summary>Whoever is struck may fall, but nobody steps into it to be elsewhere.</summary>
    private bool IsHoleAt(int side) => !enemy.IsFlyingCharacter && Holes.IsBelow(enemy.Position2D + new Vector2(side * Brink, 0.5f));

    private void TurnAround()
    {
        _isMoveLeft = !_isMoveLeft;
        _turnsUntil = World.Time.Now + TurnDelayTime;
        enemy.SetAnimIdle();
    }

    /// <summary>Whether a wall or a hole is on the side away from its foe.</summary>
    private bool IsBarredAway(Vector2 way) => IsHoleAt(way.X < 0 ? 1 : -1) ||
        Walls.OrNull() is { } walls && (way.X < 0 == enemy.State.FlipChar ? walls.CheckWallBehind() : walls.CheckWallFront());

    private void Go(EnemyAIMove.Style style, bool isBack = false, bool isHasty = false)
    {
        // Who can't go at all has no share of it.
        var share = style == EnemyAIMove.Style.Move && !isHasty && enemy.Stat.MoveSpeed.Value > 0 ? enemy.Stat.WalkSpeed.Value / enemy.Stat.MoveSpeed.Value : 1;
        enemy.Movement.MoveHorizontal(enemy.Movement.DirX * (isBack ? -share : share));
        if (style == EnemyAIMove.Style.Move) enemy.SpineController.Walk();
        else enemy.SpineController.Run(enemy.Movement.DirX);
    }
}
