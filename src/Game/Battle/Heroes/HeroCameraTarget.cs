using System.Numerics;

namespace Eightfold;

/// <summary>
/// Point that the camera follows. It is between the hero and the ground below, so that both are visible. It shifts up
/// or down to show enemies at other heights.
/// </summary>
public sealed class HeroCameraTarget : SceneComponent
{
    /// <summary>Position of the point between the hero (0) and the ground below (1).</summary>
    private const float GroundFollowRatio = 0.75f;

    /// <summary>Lowest position of the point relative to the hero, so that a hero high in the air stays visible.</summary>
    private const float MinOffsetY = -2.6f;

    /// <summary>Maximum distance of ground below the hero that the camera takes into account.</summary>
    private const float MaxGroundDistance = 6;

    /// <summary>
    /// Maximum speed in units per second at which the point follows the ground below. At the edge of a ledge, the camera
    /// would otherwise jump.
    /// </summary>
    private const float GroundFollowSpeed = 12;

    /// <summary>Distance that the camera shows from the point to each side, and upwards.</summary>
    private static readonly Vector2 ViewExtent = new(7, 5.4f);

    /// <summary>Maximum upward shift for enemies above, at which the ground is still visible, and speed of the shift in units per second.</summary>
    private const float MaxShiftUp = 1.3f, ShiftSpeed = 2.5f;

    /// <summary>Minimum distance below the point at which the health bar covers an enemy, and maximum downward shift to avoid that.</summary>
    private const float HealthBarDistance = 0.4f, MaxShiftDown = 2.2f;

    /// <summary>Lowest position of the point relative to the hero, even for enemies below, so that the hero's head stays in view.</summary>
    private const float MinShiftedOffsetY = -3;

    /// <summary>Duration of the transition between the hero and an enemy who holds the hero.</summary>
    private const float HolderBlendSeconds = 0.3f;

    private PlayerController _hero = null!;

    /// <summary>Not a child of the hero, whom an enemy may carry lying.</summary>
    private Transform _point = null!;

    /// <summary>Height of the ground that the point follows; null until the hero has taken up a position.</summary>
    private float? _groundY;

    private float _shiftY;

    /// <summary>Last enemy that held the hero, and how much the point follows this enemy instead of the hero, 0 to 1.</summary>
    private BaseCharacterController? _holder;
    private float _holderWeight;

    public static Transform GetOrCreate(PlayerController hero)
    {
        var target = hero.Object.Get<HeroCameraTarget>() ?? hero.Object.Add<HeroCameraTarget>();
        // The hero may have just been placed.
        target._groundY = null;
        target.UpdatePosition();
        return target._point;
    }

    protected override void OnCreated() => (_hero, _point) = (Object.Get<PlayerController>()!, new SceneObject("eye").Transform);

    protected override void OnTeardown() => _point.Object.Destroy();

    protected override void OnActivated() => _groundY = null;

    protected override void OnEveryFrame() => UpdatePosition();

    private void UpdatePosition()
    {
        // The position of a standing hero's feet.
        var feet = _hero.Links.CenterPoint.DrawnPosition - _hero.Links.CenterPoint.LocalPosition;
        feet.X = FollowHolder(feet.X);
        var groundY = Terrain.FindGround(feet.AsVector2() + Vector2.UnitY, out var ground, MaxGroundDistance + 1, includePlatforms: false) ? ground.Point.Y
            : _hero.State.IsGrounded ? feet.Y : _groundY ?? feet.Y;
        var maxChange = GroundFollowSpeed * World.Time.Delta;
        if (_groundY is { } previousY) groundY = Math.Clamp(groundY, previousY - maxChange, previousY + maxChange);
        _groundY = groundY;
        var offsetY = Math.Clamp((groundY - feet.Y) * GroundFollowRatio, MinOffsetY, 0);
        var (lowest, highest) = GetEnemyHeightRange();
        var change = Math.Clamp(highest - feet.Y - offsetY - ViewExtent.Y, 0, MaxShiftUp)
            + Math.Clamp(lowest - feet.Y - offsetY + HealthBarDistance, -MaxShiftDown, 0) - _shiftY;
        _shiftY += Math.Clamp(change, -ShiftSpeed * World.Time.Delta, ShiftSpeed * World.Time.Delta);
        _point.Teleport(feet + new Vector3(0, Math.Max(offsetY + _shiftY, MinShiftedOffsetY), 0));
    }

    /// <summary>Keeps the view steady while an enemy swings the hero around.</summary>
    private float FollowHolder(float heroX)
    {
        var isHeld = _hero.Holder.OrNull() is not null;
        if (isHeld) _holder = _hero.Holder;
        _holderWeight = Math.Clamp(_holderWeight + (isHeld ? 1 : -1) * World.Time.Delta / HolderBlendSeconds, 0, 1);
        return _holder.OrNull() is { } holder ? float.Lerp(heroX, holder.Transform.DrawnPosition.X, Easing.Apply(Ease.InOutSine, _holderWeight)) : heroX;
    }

    /// <summary>Returns the vertical range that nearby enemies cover, from feet to head.</summary>
    private (float Lowest, float Highest) GetEnemyHeightRange()
    {
        var (lowest, highest) = (float.PositiveInfinity, float.NegativeInfinity);
        if (ManagerModeBase.Instance is not { } battle) return (lowest, highest);
        for (var i = 0; i < battle.Enemies.Count; i++)
        {
            var enemy = battle.Enemies[i];
            if (!enemy.CanLoseHealth || enemy.IsBoss || MathF.Abs(enemy.Position2D.X - _hero.Position2D.X) >= ViewExtent.X) continue;
            (lowest, highest) = (Math.Min(lowest, enemy.Position2D.Y), Math.Max(highest, enemy.HeadPosition.Y));
        }
        return (lowest, highest);
    }
}
