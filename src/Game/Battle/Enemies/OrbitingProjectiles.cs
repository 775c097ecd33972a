using System.Numerics;

namespace Eightfold;

/// <summary>
/// Projectiles that orbit their owner, as child objects. They appear one after the other, and each shot removes one.
/// They break when the owner dies.
/// </summary>
public sealed class OrbitingProjectiles : SceneComponent
{
    private static readonly SortingLayer InFront = "Effect", Behind = "PrePlayer";

    private readonly List<SpriteRenderer> _projectiles = [];
    private EnemyController _owner = null!;
    private int _visibleCount;
    private double _nextSpawnAt;
    private float _rotation;

    /// <summary>Horizontal and vertical radius of the orbit, in world units.</summary>
    public Vector2 Radius { get; set; } = new(1, 0.25f);

    /// <summary>Seconds per orbit.</summary>
    public float OrbitSeconds { get; set; } = 4;

    /// <summary>Seconds between two new projectiles.</summary>
    public float SpawnInterval { get; set; } = 0.67f;

    /// <summary>Seconds from a shot to the next new projectile.</summary>
    public float RespawnDelay { get; set; } = 1.2f;

    public string BreakEffect { get; set; } = "";

    public bool IsFull => _visibleCount == _projectiles.Count;

    /// <summary>Removes a projectile and returns its position, from where the shot starts. Null if there is none.</summary>
    public Vector2? TakeProjectile()
    {
        if (_visibleCount == 0) return null;
        var projectile = _projectiles[--_visibleCount];
        projectile.Object.ActiveSelf = false;
        _nextSpawnAt = World.Time.Now + RespawnDelay;
        return projectile.Transform.Position.AsVector2();
    }

    protected override void OnCreated()
    {
        _owner = Object.GetInParents<EnemyController>()!;
        Object.GetAllInChildren(_projectiles, includeInactive: true);
    }

    protected override void OnDeactivated()
    {
        (_visibleCount, _nextSpawnAt, _rotation) = (0, 0, 0);
        foreach (var projectile in _projectiles) projectile.Object.ActiveSelf = false;
    }

    protected override void OnEveryFrame()
    {
        if (_owner.State.IsDead)
            while (TakeProjectile() is { } position)
                BattleFx.Instance.Play(BreakEffect, position);
        else if (!_owner.IsAppearing && !IsFull && World.Time.Now >= _nextSpawnAt)
        {
            _projectiles[_visibleCount++].Object.ActiveSelf = true;
            _nextSpawnAt = World.Time.Now + SpawnInterval;
        }
        _rotation += World.Time.Delta / OrbitSeconds;
        for (var i = 0; i < _visibleCount; i++)
        {
            var (sin, cos) = MathF.SinCos((_rotation + i / (float)_projectiles.Count) * MathF.Tau);
            _projectiles[i].Transform.LocalPosition = new Vector3(cos * Radius.X, -sin * Radius.Y, 0);
            _projectiles[i].SortingLayer = sin > 0 ? InFront : Behind;
        }
    }
}

/// <summary>Attack that throws the projectiles of <see cref="OrbitingProjectiles"/>. It can only be used while none of them is missing.</summary>
public sealed class Volley : EnemySkill
{
    private OrbitingProjectiles _projectiles = null!;

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        _projectiles = enemy.Object.GetInChildren<OrbitingProjectiles>(includeInactive: true)!;
        Runner.GetMuzzlePosition = _projectiles.TakeProjectile;
    }

    public override bool CanCast() => base.CanCast() && _projectiles.IsFull;
}
