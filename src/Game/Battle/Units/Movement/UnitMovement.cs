using System.Numerics;

namespace Eightfold;

/// <summary>
/// Moves a unit through its map, once a fixed step: over slopes, against walls, up through platforms and onto them.
/// Velocities and forces are ways a step; the solver has no hand in it.
/// </summary>
public sealed class UnitMovement(BaseCharacterController unit)
{
    /// <summary>What units keep from all that is solid.</summary>
    public const float Gap = 0.01f;

    public const float BaseGravityModifier = 0.1f;

    /// <summary>Who comes down this fast lands hard.</summary>
    public const float HardLandingVelocity = -0.9f;

    /// <summary>What a unit with a speed of 1 walks in a step.</summary>
    private const float WayOfSpeed = 1 / 60f;

    /// <summary>Seconds: how far and how finely it looks ahead.</summary>
    private const float LongestRise = 5, Moment = 1 / 60f;

    /// <summary>While it attacks, a unit gets on slowly.</summary>
    private const float ShareWhileAttacking = 0.25f;

    /// <summary>The rise of the steepest slope that units keep to, for each unit ahead.</summary>
    private const float Steepest = 1.2f;

    /// <summary>A unit that is no higher above the ground hasn't left it.</summary>
    private const float GroundReach = 0.4f;

    /// <summary>Seconds: no fight holds a unit in one force for so long.</summary>
    private const float UntilCleared = 99;

    /// <summary>Differences that aren't worth a move.</summary>
    private const float Grain = 0.0005f;

    private readonly TimedForces[] _forces = [new(), new(), new()];

    /// <summary>The next bump into a wall throws a falling unit back.</summary>
    private bool _bouncesOff;

    /// <summary>Where the unit wants to go: −1 to 1, and its speed makes a way of it.</summary>
    public Vector2 MoveDir;

    /// <summary>What pushes and pulls have left it with.</summary>
    public Vector2 MoveVelocity;

    /// <summary>How far it goes by itself in each step.</summary>
    public Vector2 MoveInput;

    /// <summary>How much of the world's gravity pulls it.</summary>
    public float GravityModifier => unit.Holds.Has(Hold.Weightless) || HasWings ? 0 : BaseGravityModifier;

    /// <summary>What the ground takes of its velocity each step, or the air where wings carry it.</summary>
    public float ReduceVelocityX { get; set; } = 0.02f;

    /// <summary>It was thrown or dropped, and has no hold until somebody ends its fall.</summary>
    public bool IsFalling { get; set; }

    /// <summary>It flies away from a blow: walls throw it back.</summary>
    public bool IsKnockBack { get; set; }

    /// <summary>It turns in the air until it lands.</summary>
    public bool IsTouchGroundWhenFall { get; set; }

    /// <summary>Landing doesn't end what pushes it sideways.</summary>
    public bool DisableClearXOnTouchGround { get; set; }

    /// <summary>The ground of the map carries or hinders it.</summary>
    public bool IsInfluencedByEnvironment { get; set; }

    /// <summary>The last landing was a hard one.</summary>
    public bool HardLanding { get; private set; }

    /// <summary>It stands on a platform, not on ground.</summary>
    public bool IsGroundPlatform { get; private set; }

    public Vector2 GroundNormal { get; private set; } = Vector2.UnitY;

    /// <summary>How much the ground rises for each unit ahead of it; 0 in the air.</summary>
    public float Slope => unit.State.IsGrounded ? -GroundNormal.X / GroundNormal.Y * DirX : 0;

    /// <summary>How far it went in the last step.</summary>
    public Vector2 LastMoved { get; private set; }

    /// <summary>−1 when it faces left, else 1.</summary>
    public float DirX => unit.State.FlipChar ? -1 : 1;

    /// <summary>It stands in the ground; a body that isn't solid never does.</summary>
    public bool Overlaps => !Body.IsTrigger && World.Collisions.Sweep(Body, Vector2.UnitY, 0, out _, GameManager.LayerGroundMask);

    /// <summary>It flies by itself, as long as nothing throws it and no ice is on its wings.</summary>
    private bool HasWings => unit.IsFlyingCharacter && !IsFalling && !unit.EffectManager.HaveEffect(EffectId.Freeze);

    private CapsuleCollider Body => unit.LinksHelper.MyCollider2D;

    /// <summary>Turns the direction it wants to go into a way for the steps to come.</summary>
    public void Move()
    {
        var way = unit.Stat.MoveSpeed.Value * MoveDir.X * WayOfSpeed;
        if (unit.State.IsAttack) way *= ShareWhileAttacking;
        if (way != 0 && IsInfluencedByEnvironment) way *= ManagerMapBase.Instance.GetRatioSpeed(MoveDir.X);
        MoveInput = new Vector2(way, 0);
    }

    public void MoveHorizontal(float x) => MoveDir = new Vector2(x, 0);

    public void ClearMoveInput() => MoveInput = Vector2.Zero;

    public void Stop() => MoveInput = MoveVelocity = MoveDir = Vector2.Zero;

    /// <summary>The same with what pushes it along these axes. That ends first: whoever comes out of a dash by it would walk on.</summary>
    public void StopWithForces(params ReadOnlySpan<ForceType> axes)
    {
        foreach (var axis in axes) ClearListForceOnCollide(axis);
        Stop();
    }

    public void StopX() => MoveVelocity.X = 0;

    public void StopY() => MoveVelocity.Y = 0;

    /// <summary>Puts it that much further, through everything.</summary>
    public void MoveTransform(Vector2 way) => unit.Transform.Position += new Vector3(way, 0);

    /// <summary>The same, but not into the ground: up and down its slopes.</summary>
    public void MoveToWithPhysicsCheck(Vector2 way)
    {
        var left = way.Length();
        if (GoUpTo(Vector2.Normalize(way), ref left, out var hit) && hit.Normal.Y > 0) GoUpTo(Along(hit.Normal, way.X), ref left, out _);
    }

    /// <summary>Whether the body would meet ground on a way; a body that isn't solid never does.</summary>
    public bool RayCast(Vector2 direction, float distance, out Hit hit)
    {
        hit = default;
        return !Body.IsTrigger && World.Collisions.Sweep(Body, direction, distance + Gap, out hit, GameManager.LayerGroundMask);
    }

    /// <summary>Pushes it once.</summary>
    /// <param name="isForce">It loses its hold and falls.</param>
    /// <param name="isClear">What it had upwards or downwards is gone first.</param>
    public void AddForce(Vector2 force, bool isForce = false, bool isClear = false)
    {
        if (isClear) MoveVelocity.Y = 0;
        MoveVelocity += force;
        if (!isForce) return;
        MoveInput = Vector2.Zero;
        IsFalling = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>The same some seconds later.</summary>
    public void AddForceDelay(Vector2 force, float timeDelay, bool isForce = false, bool isClear = false) =>
        unit.StartDelayMethod(timeDelay, () => AddForce(force, isForce, isClear));

    /// <summary>Throws it up and holds it at the top for a while. The unit runs it.</summary>
    public IEnumerator<Wait> AddForceGravity(Vector2 force, float delayTime, bool isForce, bool isClear)
    {
        AddForce(force, isForce, isClear);
        while (MoveVelocity.Y > 0) yield return Wait.NextFrame;
        Stop();
        for (var progress = 0f; progress < 1; progress += World.Time.Delta / delayTime)
        {
            MoveVelocity = Vector2.Zero;
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Pushes it along an axis as long as the curve goes. Upwards and downwards nothing else counts meanwhile.</summary>
    /// <param name="isFlip">It pushes the other way.</param>
    /// <param name="clearOnCollide">Collisions end it.</param>
    /// <param name="onEndForce">Told once, however it ends.</param>
    public void AddForceOverTime(
        Curve curve, ForceType forceType, bool isFlip = false, bool clearOnCollide = true, Action? onEndForce = null, float forceAmplifier = 1)
    {
        var duration = curve.Keys.Count > 0 ? curve.Length - curve.Keys[0].Time : 0;
        Forces(forceType).Add(new PhysicsForce(curve, World.Time.Now, duration, isFlip, clearOnCollide, forceAmplifier, onEndForce));
    }

    /// <summary>The same until something ends it.</summary>
    public void AddForceOverTime2(
        Curve curve, ForceType forceType, bool isFlip = false, bool clearOnCollide = true, Action? onEndForce = null, float forceAmplifier = 1) =>
        Forces(forceType).Add(new PhysicsForce(curve, World.Time.Now, UntilCleared, isFlip, clearOnCollide, forceAmplifier, onEndForce));

    public bool HaveForce(ForceType forceType) => Forces(forceType).Any;

    /// <summary>What pushes it along an axis in this step. Forces that are over count a last time, and are gone.</summary>
    public float GetTotalForce(ForceType forceType) => Forces(forceType).Take(World.Time.Now);

    /// <summary>What pushes it along an axis at some time; no force ends by that.</summary>
    public float GetTotalForceAtTime(ForceType forceType, double time) => Forces(forceType).At(time);

    /// <summary>Seconds until it stops rising; 0 if it doesn't rise. Who is pulled by nothing is followed for a few seconds.</summary>
    public float GetWillBeTopPositionyTime()
    {
        var (seconds, way) = (0f, MoveVelocity.Y);
        while (way > 0 && seconds < LongestRise)
        {
            seconds += Moment;
            if (way + GetTotalForceAtTime(ForceType.Y, World.Time.Now + seconds) <= 0) break;
            way += Moment * GravityModifier * World.Collisions.Gravity.Y;
        }
        return seconds;
    }

    /// <summary>Weakens what pushes it along an axis; with nothing left, it ends.</summary>
    public void ClearListForceOnCollide(ForceType forceType, ForceSide side = ForceSide.All, float amplifier = 0) =>
        Forces(forceType).Reduce(side, amplifier);

    /// <summary>Takes its hold, or gives it back.</summary>
    public void SetFall(bool value)
    {
        IsFalling = value;
        if (!value) return;
        IsTouchGroundWhenFall = _bouncesOff = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>Lets it fall through the platform that it stands on.</summary>
    public bool Drop()
    {
        if (!unit.State.IsGrounded || !IsGroundPlatform) return false;
        // Whoever is inside of a platform isn't held by it.
        MoveTransform(new Vector2(0, -3 * Gap));
        unit.State.IsGrounded = false;
        return true;
    }

    /// <summary>Lifts a unit out of the ground that it stands in.</summary>
    public void BackToGround()
    {
        for (var lifts = 0; lifts < 200; lifts++)
        {
            if (!World.Collisions.Sweep(Body, Vector2.UnitY, Gap, out _, GameManager.LayerGroundMask)) return;
            MoveTransform(new Vector2(0, 0.1f));
        }
    }

    /// <summary>One fixed step.</summary>
    public void BaseFixUpdate()
    {
        if (unit.Holds.Has(Hold.Still)) return;
        var pushed = GetTotalForce(ForceType.X);
        if (HaveForce(ForceType.Y)) MoveVelocity.Y = GetTotalForce(ForceType.Y);
        var way = MoveVelocity + MoveInput + new Vector2(pushed, 0);
        LastMoved = Vector2.Zero;
        if (way.X != 0) GoAhead(way.X);
        if (Body.IsTrigger)
        {
            Go(new Vector2(0, way.Y));
            unit.State.IsGrounded = false;
        }
        else if (way.Y > 0) Rise(way.Y);
        // The ground catches nobody who only hovers over it.
        else if (way.Y < 0 || unit.State.IsGrounded) Sink(way.Y);

        var hasWings = HasWings;
        if (unit.State.IsGrounded || hasWings) MoveVelocity.X = Brake(MoveVelocity.X);
        if (hasWings) MoveVelocity.Y = Brake(MoveVelocity.Y);
        MoveVelocity.Y += World.Time.Delta * GravityModifier * World.Collisions.Gravity.Y;
    }

    private float Brake(float velocity) => MathF.CopySign(Math.Max(0, MathF.Abs(velocity) - ReduceVelocityX), velocity);

    private void GoAhead(float way)
    {
        var left = MathF.Abs(way);
        var direction = unit.State.IsGrounded ? Along(GroundNormal, way) : new Vector2(MathF.Sign(way), 0);
        if (!GoUpTo(direction, ref left, out var hit)) return;
        // What rises or, for a flyer, hangs down at an angle only changes the direction.
        var isSlope = hit.Normal.Y > 0 || unit.IsFlyingCharacter && hit.Normal.Y is > -1 and < 0;
        if (!isSlope || GoUpTo(Along(hit.Normal, way), ref left, out _))
        {
            if (way < 0) unit.OnMoveLeftCollideWall();
            else unit.OnMoveRightCollideWall();
        }
        if (IsKnockBack || IsFalling && _bouncesOff) BounceOff(hit);
    }

    /// <summary>Goes until something is in the way.</summary>
    private bool GoUpTo(Vector2 direction, ref float left, out Hit hit)
    {
        var isBlocked = RayCast(direction, left, out hit);
        var free = isBlocked ? Math.Clamp(hit.Distance - Gap, 0, left) : left;
        Go(direction * free);
        left -= free;
        return isBlocked;
    }

    private void BounceOff(in Hit wall)
    {
        unit.OnCollideWall();
        unit.OnTouchGround(isX: true, wall.Point);
        var share = unit.LinksHelper.BounceForceX;
        MoveVelocity.X *= -share;
        if (Forces(ForceType.X).Bounce(share) || MoveVelocity.X != 0) unit.ReversePlayerFlip();
        _bouncesOff = IsKnockBack = false;
    }

    private void Rise(float way)
    {
        // Ground below or beside it holds nobody who leaves it.
        var isBlocked = RayCast(Vector2.UnitY, way, out var ceiling) && ceiling.Normal.Y < 0;
        Go(new Vector2(0, isBlocked ? Math.Clamp(ceiling.Distance - Gap, 0, way) : way));
        if (isBlocked)
        {
            StopY();
            ClearListForceOnCollide(ForceType.Y, ForceSide.Flipped);
        }
        LeaveGroundIfHigh();
    }

    private void Sink(float way)
    {
        var wasGrounded = unit.State.IsGrounded;
        // Who walks downhill keeps to the ground.
        var reach = -way + (wasGrounded ? MathF.Abs(LastMoved.X) * Steepest : 0);
        if (!FindFloor(reach, out var floor, out var isPlatform))
        {
            Go(new Vector2(0, way));
            LeaveGroundIfHigh();
            return;
        }
        // Also upwards: rounding would press it into the slopes of a large map.
        if (MathF.Abs(Gap - floor.Distance) > Grain) Go(new Vector2(0, Gap - floor.Distance));
        (GroundNormal, IsGroundPlatform) = (floor.Normal, isPlatform);
        if (!wasGrounded) Land(way, floor.Point);
        ClearListForceOnCollide(ForceType.Y, ForceSide.Straight);
        StopY();
    }

    private void Land(float way, Vector2 place)
    {
        HardLanding = way <= HardLandingVelocity;
        unit.State.IsGrounded = true;
        unit.Tilt.ClearRotate();
        IsTouchGroundWhenFall = _bouncesOff = false;
        unit.OnTouchGround(isX: false, place);
    }

    private void LeaveGroundIfHigh()
    {
        if (unit.State.IsGrounded && !FindFloor(GroundReach, out _, out _)) unit.State.IsGrounded = false;
    }

    /// <summary>Ground below the body, or a platform below the middle of its feet that they aren't inside of.</summary>
    private bool FindFloor(float reach, out Hit floor, out bool isPlatform)
    {
        var isFound = RayCast(-Vector2.UnitY, reach, out floor) && floor.Normal.Y > 0;
        var bounds = Body.Bounds;
        var feet = new Vector2(bounds.Center.X, bounds.Min.Y);
        isPlatform = World.Collisions.Raycast(feet, -Vector2.UnitY, reach + Gap, out var platform, GameManager.LayerPlatformMask, triggers: false)
            && platform.Distance > 0 && (!isFound || platform.Distance < floor.Distance)
            // Wings carry it down through them, but into no hole.
            && !(HasWings && Terrain.FindGround(feet, out _, feet.Y - Holes.Bottom, platforms: false));
        if (isPlatform) floor = platform;
        return isFound || isPlatform;
    }

    private void Go(Vector2 way)
    {
        if (way == Vector2.Zero) return;
        MoveTransform(way);
        LastMoved += way;
    }

    private TimedForces Forces(ForceType forceType) => _forces[(int)forceType];

    /// <summary>The direction along a surface that leads to the left or to the right.</summary>
    private static Vector2 Along(Vector2 normal, float side) =>
        side < 0 == normal.Y >= 0 ? new Vector2(-normal.Y, normal.X) : new Vector2(normal.Y, -normal.X);
}
