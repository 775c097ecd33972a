using System.Numerics;

namespace Eightfold;

/// <summary>Fires one or more projectiles.</summary>
public sealed class Shot : AttackAction
{
    /// <summary>Size of the area in which a hero on the ground looks for enemies below the line of fire.</summary>
    private static readonly Vector2 LowTargetArea = new(9, 3);

    /// <summary>Distance from the top of the enemy's head to the point at which a shot at an enemy below is aimed.</summary>
    private const float AimDistanceBelowHead = 0.3f;

    /// <summary>
    /// Minimum distance to a wall at which a hero's projectile starts. Closer to the wall, it would end there before it
    /// hits an enemy in between.
    /// </summary>
    private const float MinWallDistance = 1;

    /// <summary>Units that were hurt by the projectiles fired last.</summary>
    private readonly List<BaseCharacterController> _hurtUnits = [];

    /// <summary>Number of shots fired in this step.</summary>
    private int _shotsFired;

    public Shot() => StartEvent = "shoot";

    public string ProjectileTemplate { get; set; } = "";

    /// <summary>Muzzle flash effect.</summary>
    public string MuzzleFlash { get; set; } = "";

    /// <summary>Skeleton part whose tip is the muzzle. Without such a part, the shot starts in the middle of the unit.</summary>
    public string SkeletonPart { get; set; } = "weapon";

    /// <summary>Skeleton part for every second shot, if the hands alternate. Empty if they don't.</summary>
    public string AlternateSkeletonPart { get; set; } = "";

    /// <summary>Offset from the muzzle, for a unit that faces right.</summary>
    public Vector2 Offset { get; set; }

    public ShotAim Aim { get; set; }

    /// <summary>Downward angle relative to the aimed direction, in degrees.</summary>
    public float Angle { get; set; }

    /// <summary>Number of projectiles fired at once.</summary>
    public int ProjectileCount { get; set; } = 1;

    /// <summary>Angle between neighbouring projectiles, in degrees.</summary>
    public float SpreadAngle { get; set; }

    /// <summary>Distance from the muzzle at which each projectile starts.</summary>
    public float StartDistance { get; set; }

    /// <summary>Maximum random deviation in degrees, alternately up and down.</summary>
    public float MaxDeviation { get; set; }

    /// <summary>
    /// Time in the animation, in seconds, until which the projectile hovers before it flies off. An aimed projectile
    /// chooses its target only then.
    /// </summary>
    public float LaunchTime { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public bool IsPiercing { get; set; }

    /// <summary>Whether a target can be hurt by only one of the projectiles fired at once.</summary>
    public bool HitsTargetOnce { get; set; }

    protected internal override void UseCostumeEffects(Func<string, int, string> getPreloadedPath) =>
        (ProjectileTemplate, MuzzleFlash) = (getPreloadedPath(ProjectileTemplate, 4), getPreloadedPath(MuzzleFlash, 1));

    protected internal override void Execute(AttackRunner attack)
    {
        var unit = attack.Unit;
        if (!IsSimultaneous) attack.PlaySound();
        var muzzle = attack.GetMuzzlePosition?.Invoke()
            ?? unit.SkeletonAnimation.Part(AlternateSkeletonPart != "" && _shotsFired % 2 == 1 ? AlternateSkeletonPart : SkeletonPart)?.Tip
            ?? unit.Position2D + new Vector2(0, unit.Transform.LocalScale.Y);
        muzzle += Offset * new Vector2(unit.Movement.FacingDirection, 1);
        var start = GetStartBeforeWall(unit, muzzle);
        var delay = LaunchTime - attack.CurrentAnimation?.Time ?? 0;
        var targetPosition = Aim switch
        {
            ShotAim.Target when delay <= 0 && attack.UpdateTarget() is { } target => target.Middle,
            ShotAim.TargetStart => attack.TargetStartPosition + Vector2.UnitY,
            ShotAim.AlongGround => start + AimAlongGround(attack, start),
            _ => start + AimAhead(attack, start),
        };
        var isLeft = targetPosition.X < start.X;
        if (MuzzleFlash != "") BattleFx.Instance.Play(MuzzleFlash, muzzle, isLeft, unit.Color);
        _hurtUnits.Clear();
        var deviation = MaxDeviation * (_shotsFired++ % 2 == 0 ? -RandNumber.Random01() : RandNumber.Random01());
        for (var i = 0; i < ProjectileCount; i++)
        {
            var angle = Angle + deviation + SpreadAngle * (i - (ProjectileCount - 1) / 2f);
            var bullet = attack.SpawnEffect(ProjectileTemplate, start, isLeft).Get<Bullet>()!;
            attack.SetDamageOwner(bullet, DamageIndex);
            (bullet.Weight, bullet.IsPiercing, bullet.ExcludedUnits) = (Weight, IsPiercing, HitsTargetOnce ? _hurtUnits : null);
            bullet.Fly(targetPosition, isLeft ? angle : -angle, attack.Target);
            if (StartDistance > 0) bullet.MoveAhead(StartDistance);
            if (delay > 0)
                bullet.Hover(delay, Aim is ShotAim.Target or ShotAim.RandomTarget ? attack.Step.TargetArea : Vector2.Zero, Aim == ShotAim.RandomTarget);
        }
    }

    protected internal override void End(AttackRunner attack) => _shotsFired = 0;

    private static Vector2 GetStartBeforeWall(BaseCharacterController unit, Vector2 muzzle)
    {
        if (unit.OrNull() is not PlayerController) return muzzle;
        var (origin, offset) = (muzzle with { X = unit.Position2D.X }, muzzle.X - unit.Position2D.X);
        // A hand that is drawn back can be inside a wall behind the hero.
        var direction = offset == 0 ? unit.Movement.FacingDirection : MathF.Sign(offset);
        var length = MathF.Abs(offset) + MinWallDistance;
        return World.Collisions.Raycast(origin, new Vector2(direction, 0), length, out var wall, GameManager.LayerGroundMask, includeTriggers: false)
            ? muzzle with { X = wall.Point.X - direction * MinWallDistance }
            : muzzle;
    }

    /// <summary>Returns the direction ahead: up or down if the ground below the target was higher or lower when the step began.</summary>
    private static Vector2 AimAlongGround(AttackRunner attack, Vector2 muzzle)
    {
        var (direction, target) = (attack.Unit.Movement.FacingDirection, attack.TargetStartPosition);
        var distance = direction * (target.X - muzzle.X);
        return distance > 1 && Terrain.FindGround(target + Vector2.UnitY, out var ground)
            ? new Vector2(direction * distance, ground.Point.Y - attack.Unit.Position2D.Y)
            : new Vector2(direction, 0);
    }

    /// <summary>
    /// Returns the direction straight ahead. A hero on the ground aims higher if the attack has lifted its target above
    /// the line of fire, and lower if the nearest enemy is below it.
    /// </summary>
    private Vector2 AimAhead(AttackRunner attack, Vector2 muzzle)
    {
        var unit = attack.Unit;
        var direction = new Vector2(unit.Movement.FacingDirection, 0);
        if (Angle < 0 || unit.OrNull() is not PlayerController { State.IsGrounded: true }) return direction;
        if (attack.UpdateTarget()?.Links.HitCollider.OrNull() is { } lifted && lifted.Bounds.Min.Y > muzzle.Y) return AimAt(lifted.Bounds.Center);
        if (TargetFinder.FindNearest(unit, LowTargetArea).OrNull()?.Links.HitCollider.OrNull() is not { } body || muzzle.Y <= body.Bounds.Max.Y)
            return direction;
        return AimAt(body.Bounds.Center with { Y = body.Bounds.Max.Y - AimDistanceBelowHead });

        Vector2 AimAt(Vector2 position) => direction * Math.Max(1, MathF.Abs(position.X - muzzle.X)) + new Vector2(0, position.Y - muzzle.Y);
    }
}

public enum ShotAim
{
    /// <summary>Straight ahead.</summary>
    Ahead,

    /// <summary>At the target of the attack.</summary>
    Target,

    /// <summary>Each projectile at a random opponent in sight.</summary>
    RandomTarget,

    /// <summary>At the position of the target when the step began.</summary>
    TargetStart,

    /// <summary>Ahead, along the ground up or down to the target.</summary>
    AlongGround,
}
