using System.Numerics;

namespace Eightfold;

/// <summary>Projectile. Flies until it hits a unit or an obstacle, or until its lifetime ends.</summary>
public sealed class Bullet : DamageController
{
    /// <summary>Distance to the target below which a homing projectile no longer steers.</summary>
    private const float MinSteeringDistance = 1;

    /// <summary>Speed while the projectile hovers, in world units per second.</summary>
    private const float HoverSpeed = 0.3f;

    /// <summary>Maximum distance beyond the target position at which the ground is looked for.</summary>
    private const float MaxGroundDistance = 10;

    private BaseCharacterController? _target;
    private Vector2 _velocity;
    private float _secondsLeft;
    private bool _isFacingLeft;
    private bool _isSpent;
    private bool _isStuck;

    /// <summary>Whether the projectile has reached an obstacle in the current fixed step.</summary>
    private bool _isBlocked;

    /// <summary>Remaining seconds of hovering.</summary>
    private float _hoverSeconds;

    /// <summary>Size of the area in which a hovering projectile looks for its target. Zero for no search.</summary>
    private Vector2 _searchArea;
    private bool _isTargetRandom;
    private PoolHandle? _impactMarker;

    public Bullet() => (IsBullet, IsIndependent) = (true, true);

    /// <summary>Flight speed in world units per second.</summary>
    public float Speed { get; set; } = 30;

    /// <summary>Downward acceleration in world units per second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>Flight time in seconds of a thrown projectile, regardless of the distance. 0 for a flight at constant speed.</summary>
    public float ThrowSeconds { get; set; }

    /// <summary>Effect that marks the point of impact during the flight. Empty for none.</summary>
    public string ImpactMarkerEffect { get; set; } = "";

    /// <summary>Maximum flight time in seconds.</summary>
    public float MaxFlightSeconds { get; set; } = 0.6f;

    /// <summary>Effect shown on impact with an obstacle.</summary>
    public string ImpactEffect { get; set; } = "";

    /// <summary>Effect spawned when the projectile ends for any reason. It can deal damage too.</summary>
    public string ExplosionEffect { get; set; } = "";

    /// <summary>Whether the projectile itself deals no damage, only its explosion. Otherwise a target would be hit twice.</summary>
    public bool IsBomb { get; set; }

    /// <summary>Index of the explosion's damage data, in the shooter's table. Below 0 for the projectile's own.</summary>
    public int ExplosionDamageIndex { get; set; } = -1;

    /// <summary>Seconds for which the projectile sticks in the ground after landing. 0 to disappear at once.</summary>
    public float StickSeconds { get; set; }

    /// <summary>Seconds after firing during which obstacles don't stop the projectile.</summary>
    public float IgnoreObstaclesSeconds { get; set; }

    /// <summary>Whether the projectile passes through the units that it hits. A <see cref="Shot"/> sets its own value.</summary>
    public bool IsPiercing { get; set; }

    /// <summary>Whether the projectile bounces off obstacles, and off the edges of the screen if a skill has added a collider there.</summary>
    public bool Bounces { get; set; }

    /// <summary>Maximum turn rate of a homing projectile in degrees per second. 0 for a straight flight.</summary>
    public float HomingTurnRate { get; set; }

    /// <summary>Units that other projectiles of the same shot have hurt already. They can't be hit again.</summary>
    internal List<BaseCharacterController>? ExcludedUnits { get; set; }

    public override bool DetectsContacts => IsBomb;

    private Vector2 Position2D => Transform.Position.AsVector2();

    /// <param name="targetPosition">Target position. The projectile continues beyond it.</param>
    /// <param name="deviation">Counterclockwise deviation from the straight direction, in degrees.</param>
    /// <param name="target">Target of a homing projectile.</param>
    public void Fly(Vector2 targetPosition, float deviation = 0, BaseCharacterController? target = null)
    {
        var offset = targetPosition - Position2D;
        (_target, _isFacingLeft) = (target, offset.X < 0);
        _velocity = ThrowSeconds > 0
            ? offset / ThrowSeconds + new Vector2(0, Gravity * ThrowSeconds / 2)
            : Vector2.TransformNormal(Vector2.Normalize(offset), Matrix3x2.CreateRotation(float.DegreesToRadians(deviation))) * Speed;
        RotateToDirection();
        if (ImpactMarkerEffect == "") return;
        var impactVelocity = _velocity - new Vector2(0, Gravity * ThrowSeconds);
        if (World.Collisions.Raycast(targetPosition, impactVelocity, MaxGroundDistance, out var ground, GameManager.LayerGroundMask, includeTriggers: false))
            _impactMarker = new PoolHandle(BattleFx.Instance.Play(ImpactMarkerEffect, ground.Point, color: Color));
    }

    /// <summary>Moves the projectile ahead along its path, unless that leads into an obstacle.</summary>
    public void MoveAhead(float offset)
    {
        if (World.Collisions.Sweep(Object.Get<Collider>()!, _velocity, offset, out _, GameManager.LayerBounceMask)) return;
        Transform.Position += new Vector3(Vector2.Normalize(_velocity) * offset, 0);
    }

    /// <summary>
    /// Lets the projectile hover. Afterwards it flies at an opponent in the searched area, or straight ahead without one.
    /// An enemy's projectile flies at the enemy's target.
    /// </summary>
    /// <param name="searchArea">Size of the searched area, as for <see cref="TargetFinder.FindAhead"/>. Zero for no search.</param>
    /// <param name="isTargetRandom">Whether to choose a random opponent instead of the nearest one.</param>
    public void Hover(float seconds, Vector2 searchArea, bool isTargetRandom) =>
        (_hoverSeconds, _searchArea, _isTargetRandom) = (seconds, searchArea, isTargetRandom);

    /// <summary>A unit in front of an obstacle can still be hit in the step in which the projectile reaches both.</summary>
    public override bool CanHit(BaseCharacterController unit) => !_isSpent && ExcludedUnits?.Contains(unit) != true && base.CanHit(unit)
        && !(_isBlocked && unit.IsShieldedFrom(Owner.OrNull()));

    public override Vector3 GetMoveDirection() => new(_velocity, 0);

    public override void OnHitLanded(BaseCharacterController unit)
    {
        if (Weight != HitWeight.Light) BattleFx.Instance.PauseAndShake(Weight);
        _isSpent |= !IsPiercing;
        ExcludedUnits?.Add(unit);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        (_secondsLeft, _hoverSeconds, _isSpent, _isStuck, _isBlocked, ExcludedUnits) = (MaxFlightSeconds, 0, false, false, false, null);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _impactMarker?.Return();
        _impactMarker = null;
    }

    protected override void OnFixedStep()
    {
        _isSpent |= _isBlocked;
        if (_hoverSeconds > 0 && !_isSpent)
        {
            Transform.Position += new Vector3(Vector2.Normalize(_velocity) * (HoverSpeed * World.Time.Delta), 0);
            if ((_hoverSeconds -= World.Time.Delta) <= 0) Launch();
            return;
        }
        _secondsLeft -= World.Time.Delta;
        if (_secondsLeft <= 0 || _isSpent && !_isStuck) End();
        else if (_isStuck) return;
        else
        {
            if (Bounces) Bounce();
            Transform.Position += new Vector3(_velocity * World.Time.Delta, 0);
            if (HomingTurnRate > 0) SteerToTarget();
            if (Gravity == 0) return;
            _velocity.Y -= Gravity * World.Time.Delta;
            RotateToDirection();
        }
    }

    protected override void OnContactBegin(Collider other)
    {
        if (IsBomb && other.IsTrigger && other.Unit() is { CanTakeHits: true } unit) _isSpent |= CanHit(unit);
        OnContactStay(other);
    }

    /// <summary>
    /// Ends the flight when the front half of the projectile reaches an obstacle in its path. A large projectile also
    /// touches slopes, ledges, and walls behind it.
    /// </summary>
    protected override void OnContactStay(Collider other)
    {
        if (_isSpent || _isBlocked || Bounces || MaxFlightSeconds - _secondsLeft < IgnoreObstaclesSeconds
            || !World.Collisions.Raycast(Bounds.Center, _velocity, Bounds.Size.Length(), out var obstacle, GameManager.LayerGroundMask, includeTriggers: false)
            || obstacle.Collider != other || !Bounds.Contains(obstacle.Point))
            return;
        _isBlocked = true;
        if (StickSeconds > 0 && _velocity.Y < 0) (_isStuck, _secondsLeft) = (true, StickSeconds);
        if (ImpactEffect != "") BattleFx.Instance.Play(ImpactEffect, Position2D, _isFacingLeft, Color).Transform.LocalScale *= Transform.LocalScale.Y;
        if (Weight == HitWeight.Heavy) BattleFx.Instance.Shake(ShakeStrength.Strong);
    }

    private void Launch()
    {
        if (_searchArea == Vector2.Zero || Owner.OrNull() is not { } owner) return;
        if (owner.OrNull() is EnemyController enemy)
        {
            // An enemy also aims at a hero who is behind it, or who is dashing. Its death ends the projectile.
            _isSpent = enemy.State.IsDead;
            if (enemy.Target.OrNull() is { } hero) Fly(hero.Middle, target: hero);
            return;
        }
        var opponents = TargetFinder.FindAhead(owner, _searchArea);
        var target = !_isTargetRandom ? TargetFinder.FindNearest(owner, _searchArea) : opponents.Count == 0 ? null
            : opponents[RandNumber.Random(0, opponents.Count)];
        if (target.OrNull() is { } found) Fly(found.Middle, target: found);
    }

    private void Bounce()
    {
        if (!World.Collisions.Raycast(Position2D, _velocity, Speed * World.Time.Delta + MinSteeringDistance / 2, out var wall, GameManager.LayerBounceMask,
            includeTriggers: false))
            return;
        if (Vector2.Dot(_velocity, wall.Normal) >= 0) return;
        _velocity = Vector2.Reflect(_velocity, wall.Normal);
        RotateToDirection();
    }

    private void SteerToTarget()
    {
        // The hero may have been replaced by another one.
        if (Owner.OrNull() is EnemyController enemy) _target = enemy.Target;
        else if (_target.OrNull() is PlayerController hero && ManagerModeBase.Instance is { } battle) _target = battle.GetHeroOnField(hero.IsBot);
        if (_target.OrNull() is not { State.IsDead: false } target) return;
        var toTarget = target.Middle - Position2D;
        if (toTarget.LengthSquared() <= MinSteeringDistance) return;
        var maxAngle = float.DegreesToRadians(HomingTurnRate) * World.Time.Delta;
        var angle = MathF.Atan2(_velocity.X * toTarget.Y - _velocity.Y * toTarget.X, Vector2.Dot(_velocity, toTarget));
        _velocity = Vector2.TransformNormal(_velocity, Matrix3x2.CreateRotation(Math.Clamp(angle, -maxAngle, maxAngle)));
        RotateToDirection();
    }

    /// <summary>Rotates the projectile into its flight direction.</summary>
    private void RotateToDirection()
    {
        var side = _isFacingLeft ? -1 : 1;
        Transform.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(_velocity.Y, _velocity.X * side) * side));
    }

    private void End()
    {
        if (ExplosionEffect != "" && BattleFx.Instance.Play(ExplosionEffect, Position2D, _isFacingLeft, Color).Get<DamageController>() is { } explosion)
        {
            if (ExplosionDamageIndex >= 0 && Attack is { } attack) attack.SetDamageOwner(explosion, ExplosionDamageIndex);
            else PassDamageTo(explosion);
        }
        SmartPool.Instance.Despawn(Object);
    }
}
