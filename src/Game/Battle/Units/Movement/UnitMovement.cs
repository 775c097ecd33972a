using System.Numerics;

namespace Eightfold;

/// <summary>
/// Moves a unit through the map in fixed steps: over slopes, against walls, up through platforms and onto them.
/// Velocities and forces are distances per fixed step. The physics solver isn't involved.
/// </summary>
public sealed class UnitMovement(BaseCharacterController unit)
{
    /// <summary>Distance kept from obstacles.</summary>
    public const float Gap = 0.01f;

    public const float BaseGravityModifier = 0.1f;

    /// <summary>Vertical velocity from which a landing counts as hard.</summary>
    public const float HardLandingVelocity = -0.9f;

    /// <summary>Distance per fixed step at a move speed of 1.</summary>
    private const float WayOfSpeed = 1 / 60f;

    /// <summary>Maximum time and time step for predicting a jump, in seconds.</summary>
    private const float LongestRise = 5, Moment = 1 / 60f;

    /// <summary>Speed factor while the unit attacks.</summary>
    private const float ShareWhileAttacking = 0.25f;

    /// <summary>Steepest slope on which a unit keeps contact with the ground, as height per distance.</summary>
    private const float Steepest = 1.2f;

    /// <summary>Height above the ground up to which a unit still counts as grounded.</summary>
    private const float GroundReach = 0.4f;

    /// <summary>Duration in seconds of forces that last until they are removed.</summary>
    private const float UntilCleared = 99;

    /// <summary>Distance tolerance below which the height isn't corrected.</summary>
    private const float Grain = 0.0005f;

    private readonly TimedForces[] _forces = [new(), new(), new()];

    /// <summary>Whether a falling unit bounces off the next wall.</summary>
    private bool _bouncesOff;

    /// <summary>Desired direction, from −1 to 1.</summary>
    public Vector2 MoveDir;

    /// <summary>Velocity by forces and gravity.</summary>
    public Vector2 MoveVelocity;

    /// <summary>Movement by walking or running, per fixed step.</summary>
    public Vector2 MoveInput;

    /// <summary>Factor for the gravity that affects the unit.</summary>
    public float GravityModifier => unit.Holds.Has(Hold.Weightless) || HasWings ? 0 : BaseGravityModifier;

    /// <summary>Deceleration per fixed step, on the ground or while flying.</summary>
    public float ReduceVelocityX { get; set; } = 0.02f;

    /// <summary>Whether the unit falls after a knockback and can't control its movement.</summary>
    public bool IsFalling { get; set; }

    /// <summary>Whether the unit was knocked back and bounces off walls.</summary>
    public bool IsKnockBack { get; set; }

    /// <summary>Whether the unit tilts in the air until it lands.</summary>
    public bool IsTouchGroundWhenFall { get; set; }

    /// <summary>Whether horizontal forces continue after landing.</summary>
    public bool DisableClearXOnTouchGround { get; set; }

    /// <summary>Whether the map changes the unit's speed, for example by wind.</summary>
    public bool IsInfluencedByEnvironment { get; set; }

    public bool HardLanding { get; private set; }

    /// <summary>Whether the unit stands on a platform instead of solid ground.</summary>
    public bool IsGroundPlatform { get; private set; }

    public Vector2 GroundNormal { get; private set; } = Vector2.UnitY;

    /// <summary>Slope of the ground in the facing direction, as height per distance. 0 in the air.</summary>
    public float Slope => unit.State.IsGrounded ? -GroundNormal.X / GroundNormal.Y * DirX : 0;

    /// <summary>Distance moved in the last fixed step.</summary>
    public Vector2 LastMoved { get; private set; }

    /// <summary>Facing direction: −1 for left, 1 for right.</summary>
    public float DirX => unit.State.FlipChar ? -1 : 1;

    /// <summary>Whether the body overlaps the ground. Always false for a trigger collider.</summary>
    public bool Overlaps => !Body.IsTrigger && World.Collisions.Sweep(Body, Vector2.UnitY, 0, out _, GameManager.LayerGroundMask);

    /// <summary>Whether the unit is flying. Not while it is knocked back or frozen.</summary>
    private bool HasWings => unit.IsFlyingCharacter && !IsFalling && !unit.EffectManager.HaveEffect(EffectId.Freeze);

    private CapsuleCollider Body => unit.LinksHelper.MyCollider2D;

    /// <summary>Converts the desired direction into movement per fixed step.</summary>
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

    /// <summary>
    /// Stops the unit and removes its forces along the given axes. The forces are removed first, because the end of a
    /// dash may set new movement input.
    /// </summary>
    public void StopWithForces(params ReadOnlySpan<ForceType> axes)
    {
        foreach (var axis in axes) ClearListForceOnCollide(axis);
        Stop();
    }

    public void StopX() => MoveVelocity.X = 0;

    public void StopY() => MoveVelocity.Y = 0;

    /// <summary>Moves the unit, ignoring obstacles.</summary>
    public void MoveTransform(Vector2 way) => unit.Transform.Position += new Vector3(way, 0);

    /// <summary>Moves the unit along slopes and up to obstacles.</summary>
    public void MoveToWithPhysicsCheck(Vector2 way)
    {
        var left = way.Length();
        if (GoUpTo(Vector2.Normalize(way), ref left, out var hit) && hit.Normal.Y > 0) GoUpTo(Along(hit.Normal, way.X), ref left, out _);
    }

    /// <summary>Looks for ground in a direction by moving the collider of the body. Finds nothing for a trigger collider.</summary>
    public bool RayCast(Vector2 direction, float distance, out Hit hit)
    {
        hit = default;
        return !Body.IsTrigger && World.Collisions.Sweep(Body, direction, distance + Gap, out hit, GameManager.LayerGroundMask);
    }

    /// <summary>Adds an impulse to the velocity.</summary>
    /// <param name="isForce">Whether the unit loses control and falls.</param>
    /// <param name="isClear">Whether to clear the vertical velocity first.</param>
    public void AddForce(Vector2 force, bool isForce = false, bool isClear = false)
    {
        if (isClear) MoveVelocity.Y = 0;
        MoveVelocity += force;
        if (!isForce) return;
        MoveInput = Vector2.Zero;
        IsFalling = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>Adds an impulse after a delay in seconds.</summary>
    public void AddForceDelay(Vector2 force, float timeDelay, bool isForce = false, bool isClear = false) =>
        unit.StartDelayMethod(timeDelay, () => AddForce(force, isForce, isClear));

    /// <summary>Throws the unit up and keeps it at the highest point for a while. Must be started as a coroutine of the unit.</summary>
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

    /// <summary>
    /// Moves the unit along an axis for the duration of the curve. Vertical forces replace gravity and vertical
    /// velocity meanwhile.
    /// </summary>
    /// <param name="isFlip">Whether the direction is reversed.</param>
    /// <param name="clearOnCollide">Whether a collision ends the force.</param>
    /// <param name="onEndForce">Called once when the force ends for any reason.</param>
    public void AddForceOverTime(
        Curve curve, ForceType forceType, bool isFlip = false, bool clearOnCollide = true, Action? onEndForce = null, float forceAmplifier = 1)
    {
        var duration = curve.Keys.Count > 0 ? curve.Length - curve.Keys[0].Time : 0;
        Forces(forceType).Add(new PhysicsForce(curve, World.Time.Now, duration, isFlip, clearOnCollide, forceAmplifier, onEndForce));
    }

    /// <summary>Moves the unit along an axis until the force is removed.</summary>
    public void AddForceOverTime2(
        Curve curve, ForceType forceType, bool isFlip = false, bool clearOnCollide = true, Action? onEndForce = null, float forceAmplifier = 1) =>
        Forces(forceType).Add(new PhysicsForce(curve, World.Time.Now, UntilCleared, isFlip, clearOnCollide, forceAmplifier, onEndForce));

    public bool HaveForce(ForceType forceType) => Forces(forceType).Any;

    /// <summary>Returns the sum of the forces along an axis and removes the expired ones. These count one last time.</summary>
    public float GetTotalForce(ForceType forceType) => Forces(forceType).Take(World.Time.Now);

    /// <summary>Returns the sum of the forces along an axis at another time, without removing any.</summary>
    public float GetTotalForceAtTime(ForceType forceType, double time) => Forces(forceType).At(time);

    /// <summary>Predicts the seconds until the unit reaches its highest point. 0 if it isn't rising.</summary>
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

    /// <summary>Weakens the forces along an axis. Removes them at 0.</summary>
    public void ClearListForceOnCollide(ForceType forceType, ForceSide side = ForceSide.All, float amplifier = 0) =>
        Forces(forceType).Reduce(side, amplifier);

    /// <summary>Starts or ends a fall in which the unit can't control its movement.</summary>
    public void SetFall(bool value)
    {
        IsFalling = value;
        if (!value) return;
        IsTouchGroundWhenFall = _bouncesOff = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>Drops the unit through the platform below it.</summary>
    public bool Drop()
    {
        if (!unit.State.IsGrounded || !IsGroundPlatform) return false;
        // Platforms only stop units above them.
        MoveTransform(new Vector2(0, -3 * Gap));
        unit.State.IsGrounded = false;
        return true;
    }

    /// <summary>Lifts the unit until it no longer overlaps the ground.</summary>
    public void BackToGround()
    {
        for (var lifts = 0; lifts < 200; lifts++)
        {
            if (!World.Collisions.Sweep(Body, Vector2.UnitY, Gap, out _, GameManager.LayerGroundMask)) return;
            MoveTransform(new Vector2(0, 0.1f));
        }
    }

    /// <summary>Moves the unit by one fixed step.</summary>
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
        // A unit that only hovers above the ground doesn't land.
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
        // Slopes only deflect the unit. For a flying unit, this includes sloped ceilings.
        var isSlope = hit.Normal.Y > 0 || unit.IsFlyingCharacter && hit.Normal.Y is > -1 and < 0;
        if (!isSlope || GoUpTo(Along(hit.Normal, way), ref left, out _))
        {
            if (way < 0) unit.OnMoveLeftCollideWall();
            else unit.OnMoveRightCollideWall();
        }
        if (IsKnockBack || IsFalling && _bouncesOff) BounceOff(hit);
    }

    /// <summary>Moves the unit up to the first obstacle.</summary>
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
        // Only ceilings stop an upward movement.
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
        // Keeps contact with the ground when walking downhill.
        var reach = -way + (wasGrounded ? MathF.Abs(LastMoved.X) * Steepest : 0);
        if (!FindFloor(reach, out var floor, out var isPlatform))
        {
            Go(new Vector2(0, way));
            LeaveGroundIfHigh();
            return;
        }
        // Also corrects upwards, because rounding errors would push the unit into the slopes of a large map.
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

    /// <summary>Finds the ground below the body, or a platform below the centre of its feet. Platforms that overlap the feet don't count.</summary>
    private bool FindFloor(float reach, out Hit floor, out bool isPlatform)
    {
        var isFound = RayCast(-Vector2.UnitY, reach, out floor) && floor.Normal.Y > 0;
        var bounds = Body.Bounds;
        var feet = new Vector2(bounds.Center.X, bounds.Min.Y);
        isPlatform = World.Collisions.Raycast(feet, -Vector2.UnitY, reach + Gap, out var platform, GameManager.LayerPlatformMask, triggers: false)
            && platform.Distance > 0 && (!isFound || platform.Distance < floor.Distance)
            // Flying units can pass down through platforms, except over a pit.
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

    /// <summary>Returns the direction along a surface, to the left if the given x is negative, otherwise to the right.</summary>
    private static Vector2 Along(Vector2 normal, float directionX) =>
        directionX < 0 == normal.Y >= 0 ? new Vector2(-normal.Y, normal.X) : new Vector2(normal.Y, -normal.X);
}
