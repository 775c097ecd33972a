using System.Numerics;

namespace Eightfold;

/// <summary>
/// Moves a unit through the map in fixed steps: over slopes, against walls, up through platforms and onto them.
/// Velocities and forces are distances per fixed step. The physics solver isn't involved.
/// </summary>
public sealed class UnitMovement(BaseCharacterController unit)
{
    /// <summary>Distance kept from obstacles.</summary>
    public const float SkinWidth = 0.01f;

    public const float DefaultGravityFactor = 0.1f;

    /// <summary>Vertical velocity from which a landing counts as hard.</summary>
    public const float HardLandingVelocity = -0.9f;

    /// <summary>Distance per fixed step at a move speed of 1.</summary>
    private const float DistancePerSpeed = 1 / 60f;

    /// <summary>Maximum time and time step for predicting a jump, in seconds.</summary>
    private const float MaxPredictedSeconds = 5, PredictionStepSeconds = 1 / 60f;

    /// <summary>Speed factor while the unit attacks.</summary>
    private const float AttackingSpeedFactor = 0.25f;

    /// <summary>Steepest slope on which a unit keeps contact with the ground, as height per distance.</summary>
    private const float MaxSlope = 1.2f;

    /// <summary>Height above the ground up to which a unit still counts as grounded.</summary>
    private const float GroundedTolerance = 0.4f;

    /// <summary>Duration in seconds of forces that last until they are removed.</summary>
    private const float UnlimitedSeconds = 99;

    /// <summary>Distance tolerance below which the height isn't corrected.</summary>
    private const float HeightTolerance = 0.0005f;

    /// <summary>Maximum height above <see cref="LandingY"/> at which a unit lands on a platform.</summary>
    private const float MaxLandingHeight = 1;

    /// <summary>Distance from a hole at which a unit stops that avoids holes.</summary>
    private const float HoleMargin = 0.5f;

    private readonly TimedForces[] _forces = [new(), new(), new()];

    /// <summary>Whether a falling unit bounces off the next wall.</summary>
    private bool _bouncesOffNextWall;

    /// <summary>Desired direction, from −1 to 1.</summary>
    public Vector2 InputDirection;

    /// <summary>Velocity from impulses, vertical forces and gravity, in units per fixed step.</summary>
    public Vector2 Velocity;

    /// <summary>Velocity of walking or running, in units per fixed step.</summary>
    public Vector2 WalkVelocity;

    /// <summary>Factor for the gravity that affects the unit.</summary>
    public float GravityFactor => unit.Statuses.Has(UnitStatus.Weightless) || IsFlying ? 0 : DefaultGravityFactor;

    /// <summary>Deceleration per fixed step, on the ground or while flying.</summary>
    public float Deceleration { get; set; } = 0.02f;

    /// <summary>Whether the unit falls after a knockback and can't control its movement.</summary>
    public bool IsFalling { get; set; }

    /// <summary>Whether the unit was knocked back and bounces off walls.</summary>
    public bool IsKnockedBack { get; set; }

    /// <summary>Whether the unit tilts in the air until it lands.</summary>
    public bool TiltsUntilLanding { get; set; }

    /// <summary>
    /// Height of the target on which the unit comes down. The unit falls through platforms above the target, except over a
    /// pit. Infinite for a unit that lands on every platform.
    /// </summary>
    public float LandingY { get; set; } = float.PositiveInfinity;

    /// <summary>Whether horizontal forces continue after landing.</summary>
    public bool KeepsForcesOnLanding { get; set; }

    /// <summary>Whether the map changes the unit's speed, for example by wind.</summary>
    public bool IsInfluencedByEnvironment { get; set; }

    public bool IsHardLanding { get; private set; }

    /// <summary>Whether the unit stands on a platform instead of solid ground.</summary>
    public bool IsOnPlatform { get; private set; }

    public Vector2 GroundNormal { get; private set; } = Vector2.UnitY;

    /// <summary>Slope of the ground in the facing direction, as height per distance. 0 in the air.</summary>
    public float Slope => unit.State.IsGrounded ? -GroundNormal.X / GroundNormal.Y * FacingDirection : 0;

    /// <summary>Distance moved in the last fixed step.</summary>
    public Vector2 LastMovement { get; private set; }

    /// <summary>Facing direction: −1 for left, 1 for right.</summary>
    public float FacingDirection => unit.State.IsFacingLeft ? -1 : 1;

    /// <summary>Whether the body overlaps the ground. Always false for a trigger collider.</summary>
    public bool OverlapsGround => !Body.IsTrigger && World.Collisions.Sweep(Body, Vector2.UnitY, 0, out _, GameManager.LayerGroundMask);

    /// <summary>Whether the unit is flying. Not while it is knocked back or frozen.</summary>
    private bool IsFlying => unit.IsFlyingCharacter && !IsFalling && !unit.EffectManager.HasEffect(EffectId.Freeze);

    private CapsuleCollider Body => unit.Links.GroundCollider;

    /// <summary>Converts the desired direction into movement per fixed step.</summary>
    public void UpdateWalkVelocity()
    {
        // Several slowdowns can add up to more than 100 %.
        var movement = Math.Max(0, unit.Stats.MoveSpeed.Value) * InputDirection.X * DistancePerSpeed;
        if (unit.State.IsAttacking) movement *= AttackingSpeedFactor;
        if (movement != 0 && IsInfluencedByEnvironment) movement *= BattleMapBase.Instance.GetWindFactor(InputDirection.X);
        WalkVelocity = new Vector2(movement, 0);
    }

    public void SetInputDirection(float x) => InputDirection = new Vector2(x, 0);

    public void StopWalking() => WalkVelocity = Vector2.Zero;

    public void Stop() => WalkVelocity = Velocity = InputDirection = Vector2.Zero;

    /// <summary>
    /// Stops the unit and removes its forces along the given axes. Forces are removed first, because their end
    /// callbacks may set new movement input.
    /// </summary>
    public void StopWithForces(params ReadOnlySpan<ForceAxis> axes)
    {
        foreach (var axis in axes) RemoveForces(axis);
        Stop();
    }

    public void StopX() => Velocity.X = 0;

    public void StopY() => Velocity.Y = 0;

    /// <summary>Moves the unit, ignoring obstacles.</summary>
    public void Translate(Vector2 movement) => unit.Transform.Position += new Vector3(movement, 0);

    /// <summary>Moves the unit along slopes and up to obstacles.</summary>
    public void MoveWithCollisions(Vector2 movement)
    {
        var remainingDistance = movement.Length();
        if (MoveUntilBlocked(Vector2.Normalize(movement), ref remainingDistance, out var hit) && hit.Normal.Y > 0)
            MoveUntilBlocked(AlongSurface(hit.Normal, movement.X), ref remainingDistance, out _);
    }

    /// <summary>Looks for ground or walls in a direction by moving the body's collider. Finds nothing if the body is a trigger collider.</summary>
    public bool SweepBody(Vector2 direction, float distance, out Hit hit)
    {
        hit = default;
        return !Body.IsTrigger && World.Collisions.Sweep(Body, direction, distance + SkinWidth, out hit, GameManager.LayerGroundMask);
    }

    /// <summary>Adds an impulse to the velocity.</summary>
    /// <param name="losesControl">Whether the unit loses control and falls.</param>
    /// <param name="clearsVertical">Whether to clear the vertical velocity first.</param>
    public void AddImpulse(Vector2 impulse, bool losesControl = false, bool clearsVertical = false)
    {
        if (clearsVertical) Velocity.Y = 0;
        Velocity += impulse;
        if (!losesControl) return;
        WalkVelocity = Vector2.Zero;
        IsFalling = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>Adds an impulse after a delay in seconds.</summary>
    public void AddImpulseAfter(Vector2 impulse, float delaySeconds, bool losesControl = false, bool clearsVertical = false) =>
        unit.InvokeAfter(delaySeconds, () => AddImpulse(impulse, losesControl, clearsVertical));

    /// <summary>Throws the unit up and keeps it at the highest point for a while. Must be started as a coroutine of the unit.</summary>
    public IEnumerator<Wait> ThrowUpAndHold(Vector2 impulse, float holdSeconds, bool losesControl, bool clearsVertical)
    {
        AddImpulse(impulse, losesControl, clearsVertical);
        while (Velocity.Y > 0) yield return Wait.NextFrame;
        Stop();
        for (var progress = 0f; progress < 1; progress += World.Time.Delta / holdSeconds)
        {
            Velocity = Vector2.Zero;
            yield return Wait.NextFrame;
        }
    }

    /// <summary>
    /// Moves the unit along an axis for the duration of the curve. Vertical forces replace gravity and vertical
    /// velocity meanwhile.
    /// </summary>
    /// <param name="isReversed">Whether the direction is reversed.</param>
    /// <param name="endsOnCollision">Whether the ground ends a vertical force, and a ceiling a reversed one. Horizontal forces ignore this.</param>
    /// <param name="onEnded">Called once when the force ends for any reason.</param>
    public void AddForceOverTime(
        Curve curve, ForceAxis axis, bool isReversed = false, bool endsOnCollision = true, Action? onEnded = null, float amplifier = 1) =>
        GetForces(axis).Add(new TimedForce(curve, World.Time.Now, curve.Length, isReversed, endsOnCollision, amplifier, onEnded));

    /// <summary>Moves the unit along an axis until the force is removed.</summary>
    public void AddForceUntilCleared(
        Curve curve, ForceAxis axis, bool isReversed = false, bool endsOnCollision = true, Action? onEnded = null, float amplifier = 1) =>
        GetForces(axis).Add(new TimedForce(curve, World.Time.Now, UnlimitedSeconds, isReversed, endsOnCollision, amplifier, onEnded));

    public bool HasForce(ForceAxis axis) => GetForces(axis).HasForces;

    /// <summary>Returns the sum of the forces along an axis and removes the expired ones. An expired force counts one last time.</summary>
    public float SumForcesAndRemoveExpired(ForceAxis axis) => GetForces(axis).SumAndRemoveExpired(World.Time.Now);

    /// <summary>Returns the sum of the forces along an axis at another time, without removing any.</summary>
    public float GetTotalForceAt(ForceAxis axis, double time) => GetForces(axis).SumAt(time);

    /// <summary>Predicts the seconds until the unit reaches its highest point. 0 if it isn't rising.</summary>
    public float PredictSecondsToTop()
    {
        var (seconds, movement) = (0f, Velocity.Y);
        while (movement > 0 && seconds < MaxPredictedSeconds)
        {
            seconds += PredictionStepSeconds;
            if (movement + GetTotalForceAt(ForceAxis.Y, World.Time.Now + seconds) <= 0) break;
            movement += PredictionStepSeconds * GravityFactor * World.Collisions.Gravity.Y;
        }
        return seconds;
    }

    /// <summary>Removes the forces along an axis. An amplifier above 0 keeps them and changes their strength instead.</summary>
    public void RemoveForces(ForceAxis axis, ForceFilter filter = ForceFilter.All, float amplifier = 0) =>
        GetForces(axis).SetAmplifier(filter, amplifier);

    /// <summary>Turns the horizontal forces to the other side.</summary>
    public void ReverseForces() => GetForces(ForceAxis.X).Reverse(1);

    /// <summary>Starts or ends a fall in which the unit can't control its movement.</summary>
    public void SetFalling(bool value)
    {
        IsFalling = value;
        if (!value) return;
        TiltsUntilLanding = _bouncesOffNextWall = true;
        unit.State.IsGrounded = false;
    }

    /// <summary>Drops the unit through the platform on which it stands. Returns false if it doesn't stand on one.</summary>
    public bool DropThroughPlatform()
    {
        if (!unit.State.IsGrounded || !IsOnPlatform) return false;
        // Platforms only stop units above them.
        Translate(new Vector2(0, -3 * SkinWidth));
        unit.State.IsGrounded = false;
        return true;
    }

    /// <summary>Lifts the unit until it no longer overlaps the ground.</summary>
    public void LiftOutOfGround()
    {
        for (var lifts = 0; lifts < 200; lifts++)
        {
            if (!World.Collisions.Sweep(Body, Vector2.UnitY, SkinWidth, out _, GameManager.LayerGroundMask)) return;
            Translate(new Vector2(0, 0.1f));
        }
    }

    /// <summary>Moves the unit by one fixed step.</summary>
    public void UpdateFixedStep()
    {
        if (unit.Statuses.Has(UnitStatus.Immovable)) return;
        // A force that ends in this step, such as that of a dash, may let the unit walk on. Both together would jolt.
        var walkVelocity = WalkVelocity;
        var forceX = SumForcesAndRemoveExpired(ForceAxis.X);
        if (HasForce(ForceAxis.Y)) Velocity.Y = SumForcesAndRemoveExpired(ForceAxis.Y);
        var movement = Velocity + walkVelocity + new Vector2(forceX, 0);
        LastMovement = Vector2.Zero;
        if (movement.X != 0) MoveHorizontally(movement.X);
        if (Body.IsTrigger)
        {
            TranslateAndRecord(new Vector2(0, movement.Y));
            unit.State.IsGrounded = false;
        }
        else if (movement.Y > 0) MoveUp(movement.Y);
        // A unit that only hovers above the ground doesn't land.
        else if (movement.Y < 0 || unit.State.IsGrounded) MoveDown(movement.Y);

        var isFlying = IsFlying;
        if (unit.State.IsGrounded || isFlying) Velocity.X = Decelerate(Velocity.X);
        if (isFlying) Velocity.Y = Decelerate(Velocity.Y);
        Velocity.Y += World.Time.Delta * GravityFactor * World.Collisions.Gravity.Y;
    }

    private float Decelerate(float velocity) => MathF.CopySign(Math.Max(0, MathF.Abs(velocity) - Deceleration), velocity);

    private void MoveHorizontally(float movement)
    {
        // A unit that passes through walls can also leave the map.
        if (unit.AvoidsHoles && !Body.IsTrigger && IsAtHole(movement))
        {
            OnBlocked(movement);
            return;
        }
        var remainingDistance = MathF.Abs(movement);
        var direction = unit.State.IsGrounded ? AlongSurface(GroundNormal, movement) : new Vector2(MathF.Sign(movement), 0);
        if (!MoveUntilBlocked(direction, ref remainingDistance, out var hit)) return;
        // Slopes only deflect the unit. For a flying unit, this includes sloped ceilings.
        var isSlope = hit.Normal.Y > 0 || unit.IsFlyingCharacter && hit.Normal.Y is > -1 and < 0;
        if (!isSlope || MoveUntilBlocked(AlongSurface(hit.Normal, movement), ref remainingDistance, out _)) OnBlocked(movement);
        if (IsKnockedBack || IsFalling && _bouncesOffNextWall) BounceOff(hit);
    }

    private void OnBlocked(float movement)
    {
        if (movement < 0) unit.OnBlockedOnLeft();
        else unit.OnBlockedOnRight();
    }

    /// <summary>Whether the unit is about to leave the ground at the edge of a hole.</summary>
    private bool IsAtHole(float movement)
    {
        var feet = unit.Position2D + new Vector2(0, 0.5f);
        // A fast unit would otherwise skip the margin.
        var distance = MathF.CopySign(Math.Max(HoleMargin, MathF.Abs(movement)), movement);
        return Holes.IsBelow(feet + new Vector2(distance, 0)) && !Holes.IsBelow(feet);
    }

    /// <summary>Moves the unit up to the first obstacle.</summary>
    private bool MoveUntilBlocked(Vector2 direction, ref float remainingDistance, out Hit hit)
    {
        var isBlocked = SweepBody(direction, remainingDistance, out hit);
        var freeDistance = isBlocked ? Math.Clamp(hit.Distance - SkinWidth, 0, remainingDistance) : remainingDistance;
        TranslateAndRecord(direction * freeDistance);
        remainingDistance -= freeDistance;
        return isBlocked;
    }

    private void BounceOff(in Hit wall)
    {
        unit.OnThrownAgainstWall();
        unit.OnImpact(isWall: true, wall.Point);
        var factor = unit.Links.BounceFactor;
        Velocity.X *= -factor;
        if (GetForces(ForceAxis.X).Reverse(factor) || Velocity.X != 0) unit.TurnRound();
        _bouncesOffNextWall = IsKnockedBack = false;
    }

    private void MoveUp(float movement)
    {
        // Only ceilings stop an upward movement.
        var isBlocked = SweepBody(Vector2.UnitY, movement, out var ceiling) && ceiling.Normal.Y < 0;
        TranslateAndRecord(new Vector2(0, isBlocked ? Math.Clamp(ceiling.Distance - SkinWidth, 0, movement) : movement));
        if (isBlocked)
        {
            StopY();
            RemoveForces(ForceAxis.Y, ForceFilter.Reversed);
        }
        LeaveGroundIfHigh();
    }

    private void MoveDown(float movement)
    {
        var wasGrounded = unit.State.IsGrounded;
        // Keeps contact with the ground when walking downhill.
        var maxDistance = -movement + (wasGrounded ? MathF.Abs(LastMovement.X) * MaxSlope : 0);
        if (!FindFloor(maxDistance, out var floor, out var isPlatform))
        {
            TranslateAndRecord(new Vector2(0, movement));
            LeaveGroundIfHigh();
            return;
        }
        // Also corrects upwards, because rounding errors would push the unit into the slopes of a large map.
        if (MathF.Abs(SkinWidth - floor.Distance) > HeightTolerance) TranslateAndRecord(new Vector2(0, SkinWidth - floor.Distance));
        (GroundNormal, IsOnPlatform) = (floor.Normal, isPlatform);
        if (!wasGrounded) Land(movement, floor.Point);
        RemoveForces(ForceAxis.Y, ForceFilter.NotReversed);
        StopY();
    }

    private void Land(float movement, Vector2 position)
    {
        IsHardLanding = movement <= HardLandingVelocity;
        unit.State.IsGrounded = true;
        unit.Tilt.Reset();
        TiltsUntilLanding = _bouncesOffNextWall = false;
        unit.OnImpact(isWall: false, position);
    }

    private void LeaveGroundIfHigh()
    {
        if (unit.State.IsGrounded && !FindFloor(GroundedTolerance, out _, out _)) unit.State.IsGrounded = false;
    }

    /// <summary>Finds the ground below the body, or a platform below the centre of its feet. Platforms that overlap the feet don't count.</summary>
    private bool FindFloor(float maxDistance, out Hit floor, out bool isPlatform)
    {
        var isFound = SweepBody(-Vector2.UnitY, maxDistance, out floor) && floor.Normal.Y > 0;
        var bounds = Body.Bounds;
        var feet = new Vector2(bounds.Center.X, bounds.Min.Y);
        isPlatform = World.Collisions.Raycast(feet, -Vector2.UnitY, maxDistance + SkinWidth, out var platform, GameManager.LayerPlatformMask,
            includeTriggers: false)
            && platform.Distance > 0 && (!isFound || platform.Distance < floor.Distance)
            // Flying units, and those that come down on a target, pass down through platforms, except over a pit.
            && !((IsFlying || platform.Point.Y > LandingY + MaxLandingHeight) && !Holes.IsBelow(feet, includePlatforms: false));
        if (isPlatform) floor = platform;
        return isFound || isPlatform;
    }

    private void TranslateAndRecord(Vector2 movement)
    {
        if (movement == Vector2.Zero) return;
        Translate(movement);
        LastMovement += movement;
    }

    private TimedForces GetForces(ForceAxis axis) => _forces[(int)axis];

    /// <summary>Returns the direction along a surface, to the left if the given x is negative, otherwise to the right.</summary>
    private static Vector2 AlongSurface(Vector2 normal, float directionX) =>
        directionX < 0 == normal.Y >= 0 ? new Vector2(-normal.Y, normal.X) : new Vector2(normal.Y, -normal.X);
}
