using System.Numerics;

namespace Eightfold;

/// <summary>
/// Projectiles that orbit their owner, as child objects. They appear one after the other, and each shot removes one.
/// They break when the owner dies.
/// </summary>
public sealed class Circling : SceneComponent
{
    private static readonly SortingLayer InFront = "Effect", Behind = "PrePlayer";

    private readonly List<SpriteRenderer> _things = [];
    private EnemyController _owner = null!;
    private int _count;
    private double _next;
    private float _turn;

    public Vector2 Radius { get; set; } = new(1, 0.25f);

    /// <summary>Seconds per orbit.</summary>
    public float Round { get; set; } = 4;

    /// <summary>Seconds between two new projectiles, and from a shot to the next new one.</summary>
    public float Pause { get; set; } = 0.67f;

    /// <inheritdoc cref="Pause"/>
    public float Rest { get; set; } = 1.2f;

    public string Bursts { get; set; } = "";

    public bool IsFull => _count == _things.Count;

    /// <summary>Removes a projectile and returns its position, from where the shot starts. Null if there is none.</summary>
    public Vector2? Take()
    {
        if (_count == 0) return null;
        var thing = _things[--_count];
        thing.Object.ActiveSelf = false;
        _next = World.Time.Now + Rest;
        return thing.Transform.Position.AsVector2();
    }

    protected override void OnCreated()
    {
        _owner = Object.GetInParents<EnemyController>()!;
        Object.GetAllInChildren(_things, includeInactive: true);
    }

    protected override void OnDeactivated()
    {
        _count = 0;
        foreach (var thing in _things) thing.Object.ActiveSelf = false;
    }

    protected override void OnEveryFrame()
    {
        if (_owner.State.IsDead)
            while (Take() is { } place)
                BattleFx.Instance.Play(Bursts, place);
        else if (!_owner.IsShowTime && !IsFull && World.Time.Now >= _next)
        {
            _things[_count++].Object.ActiveSelf = true;
            _next = World.Time.Now + Pause;
        }
        _turn += World.Time.Delta / Round;
        for (var i = 0; i < _count; i++)
        {
            var (sin, cos) = MathF.SinCos((_turn + i / (float)_things.Count) * MathF.Tau);
            _things[i].Transform.LocalPosition = new Vector3(cos * Radius.X, -sin * Radius.Y, 0);
            _things[i].SortingLayer = sin > 0 ? InFront : Behind;
        }
    }
}

/// <summary>Attack that throws the projectiles of <see cref="Circling"/>. It is ready when all of them are there.</summary>
public sealed class Volley : EnemySkill
{
    private Circling _ring = null!;

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        _ring = enemy.Object.GetInChildren<Circling>(includeInactive: true)!;
        Strikes.Muzzle = _ring.Take;
    }

    public override bool CanCast() => base.CanCast() && _ring.IsFull;
}
