using System.Numerics;

namespace Eightfold;

/// <summary>Marks an elite enemy with flames and a name plate.</summary>
public sealed class EliteMarker : SceneComponent
{
    /// <summary>Height of the name plate above the enemy's head, in world units.</summary>
    private const float PlateOffsetY = 0.75f;

    /// <summary>Smoothing rate, per second, at which a plate moves away from another one.</summary>
    private const float PlateMoveRate = 10;

    /// <summary>Height of the strip at the upper edge of the view that the HUD covers, in world units.</summary>
    private const float HudHeight = 1.15f;

    private static readonly List<EliteMarker> ActiveMarkers = [];

    private EnemyController? _enemy;
    private Area _plateArea;
    private float _stackOffset;

    /// <summary>Flames. At scale 1, they fit an enemy two units high.</summary>
    [FromTemplate] private Transform Fire { get; set; } = null!;

    [FromTemplate] private SceneObject Plate { get; set; } = null!;
    [FromTemplate] private WorldText EnemyName { get; set; } = null!;

    public void Follow(EnemyController enemy)
    {
        _enemy = enemy;
        EnemyName.Content = AssetPaths.EnemyInfoConfig.Get()!.GetEnemyName(enemy.Id);
        Fire.LocalScale = new Vector3(Math.Clamp((enemy.HeadPosition.Y - enemy.Position2D.Y) / 2, 0.7f, 2.5f));
        _stackOffset = 0;
        OnLateFrame();
    }

    protected override void OnActivated() => ActiveMarkers.Add(this);

    protected override void OnDeactivated()
    {
        ActiveMarkers.Remove(this);
        _plateArea = default;
    }

    protected override void OnLateFrame()
    {
        if (_enemy.OrNull() is not { State.IsDead: false } enemy || !enemy.Object.IsActive)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        var position = enemy.Transform.DrawnPosition;
        Transform.Teleport(position);
        Fire.Object.ActiveSelf = !enemy.IsInvisible;
        // The name plate appears after the enemy's spawn animation.
        Plate.ActiveSelf = !enemy.IsInvisible && !enemy.IsAppearing;
        var height = enemy.HeadPosition.Y - enemy.Position2D.Y + PlateOffsetY;
        if (World.Painter.MainCamera.OrNull() is { } camera) height = MathF.Min(height, camera.View.Max.Y - HudHeight - position.Y);
        _stackOffset += (PlacePlateAboveOthers(position.AsVector2() + new Vector2(0, height)) - _stackOffset) * Math.Min(1, PlateMoveRate * World.Time.Delta);
        Plate.Transform.LocalPosition = new Vector3(0, height + _stackOffset, 0);
    }

    /// <summary>Returns how far the name plate has to rise to stand on top of those of nearby elites.</summary>
    private float PlacePlateAboveOthers(Vector2 position)
    {
        var size = EnemyName.PreferredSize;
        _plateArea = new Area(position - size / 2, size);
        foreach (var other in ActiveMarkers)
        {
            if (other == this) break;
            if (Plate.IsActive && other.Plate.IsActive && _plateArea.Intersect(other._plateArea) is { Width: > 0, Height: > 0 })
                _plateArea = new Area(new Vector2(_plateArea.Min.X, other._plateArea.Max.Y), size);
        }
        return _plateArea.Center.Y - position.Y;
    }
}
