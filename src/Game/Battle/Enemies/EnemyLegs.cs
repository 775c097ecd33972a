using System.Numerics;

namespace Eightfold;

/// <summary>How an enemy gets about: it keeps watch where it came from, and goes after whom it fights.</summary>
public sealed class EnemyLegs(EnemyController enemy)
{
    /// <summary>Nobody stands inside of anybody: with less air between their bodies, two give way.</summary>
    private const float Room = 0.9f;

    /// <summary>The same between those whose turn it is: from behind the first, the second reaches their foe, too.</summary>
    private const float Elbow = 0.35f;

    /// <summary>From middle to middle, between it and whom it has to reach, and between all as long as it strikes.</summary>
    private const float Close = 1.25f;

    /// <summary>Who waits behind another one goes on when there is so much more room: not at each of his steps.</summary>
    public const float Gap = 0.8f;

    /// <summary>Broader ones are walked around.</summary>
    private const float Broadest = 2.4f;

    /// <summary>The share of what is missing that it gives way in a step, and the most.</summary>
    private const float Politeness = 0.13f, Haste = 0.07f;

    /// <summary>The most as long as it stands in another one, unless it strikes.</summary>
    private const float Shove = 0.14f;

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

    private static readonly Collider[] Others = new Collider[64];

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

    /// <summary>Another one stands in its way.</summary>
    private bool _waits;

    /// <summary>Another one stands close behind it.</summary>
    private bool _isBacked;

    /// <summary>So far from its foe whoever goes first leaves it room.</summary>
    public float Behind { get; private set; }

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
            if (_waits || Walls.OrNull()?.CheckWallFront() == true) TurnAround();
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
        if (distance <= MathF.Max(keepDistance, Beside) || _waits) enemy.SetAnimIdle();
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
        if (!_flees || _slips == 0 && (_isBacked || isStuck)) Hunt(style, way, keepDistance);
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
        var missing = MathF.Abs(way.X) - MathF.Max(_place, Behind);
        _isOnItsWay = MathF.Abs(missing) > (_isOnItsWay ? Arrived : Restlessness);
        var isBack = missing < 0;
        if (!_isOnItsWay || (isBack ? _isBacked || IsBarredAway(way) : _waits)) enemy.SetAnimIdle();
        else Go(isBack || missing < Near ? EnemyAIMove.Style.Move : style, isBack, isHasty: MathF.Abs(way.X) < Behind);
    }

    /// <summary>The way up or down of the next step, for those who fly: they hang above their foe, or where they keep watch.</summary>
    public float Rise(float height) => Math.Clamp((height - enemy.Position2D.Y) * Lift, -MostLift, MostLift);

    /// <summary>Nobody stands in anybody: whoever fights the same hero from the same side forms a row before him.</summary>
    public void MakeRoom()
    {
        var (way, gap) = (default(Way), _waits ? Gap : 0);
        var foe = enemy.Target.OrNull() is { State.IsDead: false } target ? target.Position2D.X : enemy.Position2D.X;
        var back = foe > enemy.Position2D.X ? -1 : 1;
        (_waits, Behind, _isBacked) = (false, 0, false);
        var count = World.Collisions.OverlapCircle(enemy.Position2D + Vector2.UnitY, HalfOf(enemy) + Room + Gap, Others, GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
        {
            if (Others[i].Unit() is not { State.IsDead: false, CanBeInSight: true } other || other == enemy || other.IsShowTime) continue;
            // How far it stands behind the other one, seen from whom it fights.
            var distance = (enemy.Position2D.X - other.Position2D.X) * back;
            if (other.OrNull() is EnemyController rival) MakeRoom(rival, distance, gap, (enemy.Position2D.X - foe) * back, ref way);
            else if (_slips == 0)
            {
                way.Back += MathF.Sign(distance) * Politeness * MathF.Max(0, Close - MathF.Abs(distance));
                _waits |= distance * back * enemy.Movement.DirX < 0 && MathF.Abs(distance) < Close + gap;
            }
        }
        Yield(((way.IsBarred ? 0 : way.Back) - (enemy.Skill is null ? way.Ahead : 0)) * back, way.IsInside && enemy.Skill is null ? Shove : Haste);
        IsCornered |= way.IsBarred;
    }

    private void MakeRoom(EnemyController rival, float distance, float gap, float away, ref Way way)
    {
        var (size, touch) = (MathF.Max(enemy.Transform.LocalScale.Y, rival.Transform.LocalScale.Y), HalfOf(enemy) + HalfOf(rival));
        way.IsInside |= MathF.Abs(distance) < touch;
        if (distance > -touch && Turns.Passes(rival, enemy)) way.Ahead += Haste * size;
        else if (distance < touch && Turns.Passes(enemy, rival) || distance > 0 || distance == 0 && enemy.UnitGuid.CompareTo(rival.UnitGuid) > 0)
        {
            // A blow goes past who only waits.
            if (enemy.Skill is not null && rival.Skill is null && !rival.IsForemost) return;
            var room = enemy.Skill is null ? touch + size * (enemy.IsForemost && rival.IsForemost ? Elbow : Room) : Close;
            way.Back += Politeness * MathF.Max(0, room - distance);
            Behind = MathF.Max(Behind, away - distance + room);
            _waits |= distance < room + gap;
        }
        else
        {
            _isBacked |= -distance < touch + Elbow;
            // Who can't give way is left his place.
            if (-distance >= touch || !rival.IsCornered && rival.Skill is null && !rival.Holds.Has(Hold.Rooted)) return;
            way.Ahead += Politeness * (touch + distance);
            way.IsBarred |= rival.IsCornered;
        }
    }

    private void Yield(float way, float most)
    {
        IsCornered = false;
        // Who steps back is making room already.
        if (enemy.Movement.MoveInput.X * enemy.Movement.DirX < 0) most -= Haste;
        if (way == 0 || most <= 0) return;
        var before = enemy.Position2D.X;
        way = Math.Clamp(way, -most, most);
        if (!IsHoleAt(MathF.Sign(way))) enemy.Movement.MoveToWithPhysicsCheck(new Vector2(way, 0));
        IsCornered = MathF.Abs(enemy.Position2D.X - before) < MathF.Abs(way) / 2;
    }

    /// <summary>Whoever is struck may fall, but nobody steps into it to be elsewhere.</summary>
    private bool IsHoleAt(int side)
    {
        var place = enemy.Position2D + new Vector2(side * Brink, 0.5f);
        return !enemy.IsFlyingCharacter && !Terrain.FindGround(place, out _, place.Y - Holes.Bottom);
    }

    private static float HalfOf(BaseCharacterController unit) => Math.Min(unit.LinksHelper.AnimationCollider.OrNull()?.Bounds.Width ?? 0, Broadest) / 2;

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

    /// <summary>What the others leave it: how far it would go back from its foe, and towards him.</summary>
    private struct Way
    {
        public float Back, Ahead;

        /// <summary>It stands in another one.</summary>
        public bool IsInside;

        /// <summary>Who stands behind it can't go back either.</summary>
        public bool IsBarred;
    }
}
