using System.Numerics;

namespace Eightfold;

/// <summary>Eye whose iris follows the enemy's target. It looks straight ahead while its enemy fires several rays at once.</summary>
public sealed class Stare : SceneComponent
{
    /// <summary>Fraction of the remaining movement applied per frame.</summary>
    private const float Haste = 0.1f;

    private EnemyController _enemy = null!;
    private Skeleton _figure = null!;
    private Transform _look = null!;
    private Vector2 _aside;

    /// <summary>Names of the skeleton parts: the eyeball and the iris.</summary>
    public string Socket { get; set; } = "eye";

    /// <inheritdoc cref="Socket"/>
    public string Iris { get; set; } = "iris";

    /// <summary>Maximum distance of the iris from the centre of the eye.</summary>
    public float Reach { get; set; } = 0.22f;

    protected override void OnFirstFrame()
    {
        (_enemy, _figure) = (Object.GetInParents<EnemyController>()!, Object.GetInChildren<Skeleton>()!);
        _look = new SceneObject("look").Transform;
        _look.SetParent(Transform);
    }

    protected override void OnEveryFrame()
    {
        if (_figure.Part(Iris) is not { } iris || _figure.Part(Socket) is not { } socket) return;
        iris.Driver = _enemy.State.IsDead || _enemy.IsShowTime ? null : _look;
        var way = _enemy.Target.OrNull() is { State.IsDead: false } hero ? hero.Middle - socket.Position : Vector2.Zero;
        var goal = way == Vector2.Zero || _enemy.Skill is EyeRays { Count: > 1 } ? Vector2.Zero : Vector2.Normalize(way) * Reach;
        _aside += (goal - _aside) * Haste;
        _look.Position = new Vector3(socket.Position + _aside, 0);
    }
}
