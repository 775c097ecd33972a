using System.Numerics;

namespace Eightfold;

/// <summary>Marks an elite enemy with flames and a name plate.</summary>
public sealed class EliteMark : SceneComponent
{
    /// <summary>
    /// Height of the name plate above the enemy's head, and the fraction of the missing distance per second by which it
    /// moves away from another name plate.
    /// </summary>
    private const float Above = 0.55f, Haste = 10;

    /// <summary>Height of the strip at the upper edge of the view that the HUD covers, in world units.</summary>
    private const float Edge = 1.15f;

    private static readonly List<EliteMark> Seen = [];

    private EnemyController? _enemy;
    private Area _air;
    private float _lift;

    /// <summary>Flames. At scale 1, they fit an enemy two units high.</summary>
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
        // The name plate appears after the enemy's spawn animation.
        Plate.ActiveSelf = !enemy.IsShowTime;
        var height = enemy.Head.Y - enemy.Position2D.Y + Above;
        if (World.Painter.MainCamera.OrNull() is { } camera) height = MathF.Min(height, camera.View.Max.Y - Edge - enemy.Position2D.Y);
        _lift += (FindLift(enemy.Position2D + new Vector2(0, height)) - _lift) * Math.Min(1, Haste * World.Time.Delta);
        Plate.Transform.LocalPosition = new Vector3(0, height + _lift, 0);
    }

    /// <summary>Returns how far the name plate has to rise to stand on top of those of nearby elites.</summary>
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
