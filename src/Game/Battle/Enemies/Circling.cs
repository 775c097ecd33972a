using System.Numerics;

namespace Eightfold;

/// <summary>
/// What its owner throws gathers around him first, one after the other, and goes round there: its children. Each of his shots
/// takes one of them away. When he dies, all of them burst.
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

    /// <summary>Seconds for once round.</summary>
    public float Round { get; set; } = 4;

    /// <summary>Seconds from one to the next, and after a shot until they gather again.</summary>
    public float Pause { get; set; } = 0.67f;

    /// <inheritdoc cref="Pause"/>
    public float Rest { get; set; } = 1.2f;

    public string Bursts { get; set; } = "";

    public bool IsFull => _count == _things.Count;

    /// <summary>The place of the next one, which leaves; null without any.</summary>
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

    /// <summary>The next life begins with none.</summary>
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

/// <summary>Throws what is <see cref="Circling"/> around its owner, once all of it is there.</summary>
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
