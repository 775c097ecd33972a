using System.Numerics;

namespace Eightfold;

/// <summary>Flies until it meets somebody, something solid or its end.</summary>
public sealed class Bullet : DamageController
{
    /// <summary>So near to its aim it flies on as it flies.</summary>
    private const float Close = 1;

    /// <summary>World units a second, while it hangs in the air.</summary>
    private const float Drift = 0.3f;

    /// <summary>So far behind its goal ground is looked for.</summary>
    private const float Deep = 10;

    private BaseCharacterController? _aim;
    private Vector2 _way;
    private float _left;
    private bool _isLeft;
    private bool _isSpent;
    private bool _isStuck;

    /// <summary>Seconds for which it still hangs, and whom it finds then.</summary>
    private float _hangs;
    private Vector2 _sight;
    private bool _isWild;
    private Lent? _mark;

    public Bullet() => (IsBullet, IsCameOut) = (true, true);

    /// <summary>World units a second.</summary>
    public float Speed { get; set; } = 30;

    /// <summary>What it loses of its speed upwards in each second: a thrown thing falls.</summary>
    public float Gravity { get; set; }

    /// <summary>Thrown to come down at its goal after so many seconds, however far that is; 0 flies at its own speed.</summary>
    public float AirTime { get; set; }

    /// <summary>Lies where it will come down, for as long as it is in the air.</summary>
    public string Mark { get; set; } = "";

    /// <summary>Seconds until it is gone by itself.</summary>
    public float LifeTime { get; set; } = 0.6f;

    /// <summary>Seen where it meets something solid.</summary>
    public string Impact { get; set; } = "";

    /// <summary>What it bursts into, whoever or whatever it meets: that hurts too.</summary>
    public string Explosion { get; set; } = "";

    /// <summary>That alone hurts: whom it meets isn't struck twice.</summary>
    public bool IsBomb { get; set; }

    /// <summary>Whose numbers that has: another row of who shot it. Below 0 its own.</summary>
    public int ExplosionPart { get; set; } = -1;

    /// <summary>Seconds for which it sticks in the ground when it comes down on it.</summary>
    public float Sticks { get; set; }

    /// <summary>Seconds in which solid things don't stop it yet.</summary>
    public float Passes { get; set; }

    /// <summary>Goes on through whom it hits.</summary>
    public bool IsPiercing { get; set; }

    /// <summary>Solid things throw it back, and so does the edge of the screen where that is shut.</summary>
    public bool Bounces { get; set; }

    /// <summary>Degrees that it can turn in a second to reach whom it was aimed at.</summary>
    public float Seeks { get; set; }

    /// <summary>Others that left with it have hurt these.</summary>
    internal List<BaseCharacterController>? Spared { get; set; }

    public override bool IsPersistentAoe => IsBomb;

    private Vector2 Here => Transform.Position.AsVector2();

    /// <param name="goal">Where to; it flies on from there.</param>
    /// <param name="turn">Degrees against the clock by which it leaves beside the straight way.</param>
    /// <param name="aim">Whom it follows, if it can.</param>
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

    /// <summary>It begins so much further on its way.</summary>
    public void Skip(float way) => Transform.Position += new Vector3(Vector2.Normalize(_way) * way, 0);

    /// <summary>It hangs in the air first, and then looks for somebody its owner sees; without one it goes its way.</summary>
    /// <param name="sight">As <see cref="Foes.Ahead"/> takes it; 0 looks for nobody.</param>
    /// <param name="isWild">Not for the nearest, but for anybody.</param>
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
        // Another hero may have come in for him.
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

    /// <summary>It looks where it flies.</summary>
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
