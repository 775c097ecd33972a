using System.Numerics;

namespace Eightfold;

/// <summary>Projectile. Flies until it hits a unit or an obstacle, or until its lifetime ends.</summary>
public sealed class Bullet : DamageController
{
    /// <summary>Distance to the target below which a homing projectile no longer steers.</summary>
    private const float Close = 1;

    /// <summary>Speed while the projectile hovers, in world units per second.</summary>
    private const float Drift = 0.3f;

    /// <summary>Maximum distance behind the target position at which the ground is looked for.</summary>
    private const float Deep = 10;

    private BaseCharacterController? _aim;
    private Vector2 _way;
    private float _left;
    private bool _isLeft;
    private bool _isSpent;
    private bool _isStuck;

    /// <summary>Remaining seconds of hovering, and how the target is chosen afterwards.</summary>
    private float _hangs;
    private Vector2 _sight;
    private bool _isWild;
    private Lent? _mark;

    public Bullet() => (IsBullet, IsCameOut) = (true, true);

    /// <summary>In world units per second.</summary>
    public float Speed { get; set; } = 30;

    /// <summary>Downward acceleration in world units per second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>Flight time in seconds of a thrown projectile, regardless of the distance. 0 for a flight at constant speed.</summary>
    public float AirTime { get; set; }

    /// <summary>Effect that marks the point of impact during the flight. Empty for none.</summary>
    public string Mark { get; set; } = "";

    /// <summary>Maximum flight time in seconds.</summary>
    public float LifeTime { get; set; } = 0.6f;

    /// <summary>Effect shown on impact with an obstacle.</summary>
    public string Impact { get; set; } = "";

    /// <summary>Effect spawned when the projectile ends for any reason. It can deal damage too.</summary>
    public string Explosion { get; set; } = "";

    /// <summary>Whether only the explosion deals damage, so that a target isn't hit twice.</summary>
    public bool IsBomb { get; set; }

    /// <summary>Index of the explosion's damage data, in the shooter's table. Below 0 for the projectile's own.</summary>
    public int ExplosionPart { get; set; } = -1;

    /// <summary>Seconds for which the projectile sticks in the ground after landing. 0 to disappear at once.</summary>
    public float Sticks { get; set; }

    /// <summary>Seconds after firing during which obstacles don't stop the projectile.</summary>
    public float Passes { get; set; }

    /// <summary>Whether the projectile passes through the units that it hits.</summary>
    public bool IsPiercing { get; set; }

    /// <summary>Whether the projectile bounces off obstacles, and off the screen's edges while those are closed.</summary>
    public bool Bounces { get; set; }

    /// <summary>Maximum turn rate of a homing projectile in degrees per second. 0 for a straight flight.</summary>
    public float Seeks { get; set; }

    /// <summary>Units that other projectiles of the same shot have hurt already. They can't be hit again.</summary>
    internal List<BaseCharacterController>? Spared { get; set; }

    public override bool IsPersistentAoe => IsBomb;

    private Vector2 Here => Transform.Position.AsVector2();

    /// <param name="goal">Target position. The projectile continues beyond it.</param>
    /// <param name="turn">Counterclockwise deviation from the straight direction, in degrees.</param>
    /// <param name="aim">Target of a homing projectile.</param>
    public void Fly(Vector2 goal, float turn = 0, BaseCharacterController? aim = null)
    {
        var way = goal - Here;
        (_aim, _isLeft) = (aim, way.X < 0);
        _way = AirTime > 0
            ? way / AirTime + new Vector2(0, Gravity * AirTime / 2)
            : Vector2.TransformNormal(Vector2.Normalize(way), Matrix3x2.CreateRotation(float.DegreesToRadians(turn))) * Speed;
        Turn();
        if (Mark == "") return;
        var fall = _way - new Vector2(0, Gravity * AirTime);
        if (World.Collisions.Raycast(goal, fall, Deep, out var ground, GameManager.LayerGroundMask, triggers: false))
            _mark = new Lent(BattleFx.Instance.Play(Mark, ground.Point, color: Color));
    }

    /// <summary>Moves the projectile ahead along its path.</summary>
    public void Skip(float way) => Transform.Position += new Vector3(Vector2.Normalize(_way) * way, 0);

    /// <summary>Lets the projectile hover, then flies at an opponent in its owner's sight, or straight ahead without one.</summary>
    /// <param name="sight">Size of the searched area, as for <see cref="Foes.Ahead"/>. Zero for no search.</param>
    /// <param name="isWild">Whether to choose a random opponent instead of the nearest one.</param>
    public void Hang(float seconds, Vector2 sight, bool isWild) => (_hangs, _sight, _isWild) = (seconds, sight, isWild);

    public override bool CanHit(BaseCharacterController unit) => !_isSpent && Spared?.Contains(unit) != true && base.CanHit(unit);

    public override Vector3 GetMoveDirection() => new(_way, 0);

    public override void OnAttackSucceed(BaseCharacterController unit)
    {
        if (Weight != HitWeight.Light) BattleFx.Instance.Stop(Weight);
        _isSpent |= !IsPiercing;
        Spared?.Add(unit);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        (_left, _hangs, _isSpent, _isStuck, Spared) = (LifeTime, 0, false, false, null);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _mark?.GiveBack();
        _mark = null;
    }

    protected override void OnFixedStep()
    {
        if (_hangs > 0 && !_isSpent)
        {
            Transform.Position += new Vector3(Vector2.Normalize(_way) * (Drift * World.Time.Delta), 0);
            if ((_hangs -= World.Time.Delta) <= 0) Leave();
            return;
        }
        _left -= World.Time.Delta;
        if (_left <= 0 || _isSpent && !_isStuck) End();
        else if (_isStuck) return;
        else
        {
            if (Bounces) Bounce();
            Transform.Position += new Vector3(_way * World.Time.Delta, 0);
            if (Seeks > 0) Seek();
            if (Gravity == 0) return;
            _way.Y -= Gravity * World.Time.Delta;
            Turn();
        }
    }

    protected override void OnContactBegin(Collider other)
    {
        if (IsBomb && other.IsTrigger && other.Unit() is { TakesHits: true } unit) _isSpent |= CanHit(unit);
        if (_isSpent || Bounces || LifeTime - _left < Passes || other.IsTrigger || (1 << other.Object.Layer & GameManager.LayerGroundMask) == 0) return;
        _isSpent = true;
        if (Sticks > 0 && _way.Y < 0) (_isStuck, _left) = (true, Sticks);
        if (Impact != "") BattleFx.Instance.Play(Impact, Here, _isLeft, Color);
        if (Weight == HitWeight.Heavy) BattleFx.Instance.Shake(ShakeStrength.Medium);
    }

    private void Leave()
    {
        if (_sight == Vector2.Zero || CharacterController.OrNull() is not { } owner) return;
        var seen = Foes.Ahead(owner, _sight);
        var aim = !_isWild ? Foes.Nearest(owner, _sight) : seen.Count == 0 ? null : seen[RandNumber.Random(0, seen.Count)];
        if (aim.OrNull() is { } found) Fly(found.Middle, aim: found);
    }

    private void Bounce()
    {
        if (!World.Collisions.Raycast(Here, _way, Speed * World.Time.Delta + Close / 2, out var wall, GameManager.LayerBounceMask, triggers: false)) return;
        if (Vector2.Dot(_way, wall.Normal) >= 0) return;
        _way = Vector2.Reflect(_way, wall.Normal);
        Turn();
    }

    private void Seek()
    {
        // The hero may have been replaced by another one.
        if (CharacterController.OrNull() is EnemyController enemy) _aim = enemy.Target;
        else if (_aim.OrNull() is PlayerController hero && ManagerModeBase.Instance is { } battle) _aim = battle.Fighter(hero.IsHeroAI);
        if (_aim.OrNull() is not { State.IsDead: false } aim) return;
        var want = aim.Middle - Here;
        if (want.LengthSquared() <= Close) return;
        var most = float.DegreesToRadians(Seeks) * World.Time.Delta;
        var angle = MathF.Atan2(_way.X * want.Y - _way.Y * want.X, Vector2.Dot(_way, want));
        _way = Vector2.TransformNormal(_way, Matrix3x2.CreateRotation(Math.Clamp(angle, -most, most)));
        Turn();
    }

    /// <summary>Rotates the projectile into its flight direction.</summary>
    private void Turn()
    {
        var side = _isLeft ? -1 : 1;
        Transform.LocalEuler = new Vector3(0, 0, MathF.Atan2(_way.Y, _way.X * side) * side * (180 / MathF.PI));
    }

    private void End()
    {
        if (Explosion != "" && BattleFx.Instance.Play(Explosion, Here, _isLeft, Color).Get<DamageController>() is { } blast)
        {
            PassTo(blast);
            if (ExplosionPart >= 0) blast.IndexAttack = ExplosionPart;
        }
        SmartPool.Instance.Despawn(Object);
    }
}
