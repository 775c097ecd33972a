using System.Numerics;

namespace Eightfold;

/// <summary>An elite is known from afar: by the fire in which it stands and by its name.</summary>
public sealed class EliteMark : SceneComponent
{
    /// <summary>Above its head, and how fast its name rises out of another one, in shares of the way a second.</summary>
    private const float Above = 0.55f, Haste = 10;

    /// <summary>So far down reaches what stands at the upper edge of the screen.</summary>
    private const float Edge = 1.15f;

    private static readonly List<EliteMark> Seen = [];

    private EnemyController? _enemy;
    private Area _air;
    private float _lift;

    /// <summary>The fire, drawn for somebody two units high.</summary>
    [FromTemplate] private Transform Fire { get; set; } = null!;

    [FromTemplate] private SceneObject Plate { get; set; } = null!;
    [FromTemplate] private WorldText EnemyName { get; set; } = null!;

    public void Follow(EnemyController enemy)
    {
        _enemy = enemy;
        EnemyName.Content = Loaders.EnemyInfoConfig.Get()!.GetEnemyName(enemy.Id);
        Fire.LocalScale = new Vector3(Math.Clamp((enemy.Head.Y - enemy.Position2D.Y) / 2, 0.7f, 2.5f));
        _lift = 0;
        OnLateFrame();
    }

    protected override void OnActivated() => Seen.Add(this);

    protected override void OnDeactivated()
    {
        Seen.Remove(this);
        _air = default;
    }

    protected override void OnLateFrame()
    {
        if (_enemy.OrNull() is not { State.IsDead: false } enemy || !enemy.Object.IsActive)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        Transform.Place(enemy.Transform.DrawnPosition);
        // Who still digs himself out has no name yet.
        Plate.ActiveSelf = !enemy.IsShowTime;
        var height = enemy.Head.Y - enemy.Position2D.Y + Above;
        if (World.Painter.MainCamera.OrNull() is { } camera) height = MathF.Min(height, camera.View.Max.Y - Edge - enemy.Position2D.Y);
        _lift += (FindLift(enemy.Position2D + new Vector2(0, height)) - _lift) * Math.Min(1, Haste * World.Time.Delta);
        Plate.Transform.LocalPosition = new Vector3(0, height + _lift, 0);
    }

    /// <summary>Where elites stand close, their names stand on each other.</summary>
    private float FindLift(Vector2 place)
    {
        var size = EnemyName.PreferredSize;
        _air = new Area(place - size / 2, size);
        foreach (var other in Seen)
        {
            if (other == this) break;
            if (Plate.IsActive && _air.Intersect(other._air) is { Width: > 0, Height: > 0 }) _air = new Area(new Vector2(_air.Min.X, other._air.Max.Y), size);
        }
        return _air.Center.Y - place.Y;
    }
}
