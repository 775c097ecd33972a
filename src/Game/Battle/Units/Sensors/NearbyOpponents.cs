using System.Numerics;

namespace Eightfold;

/// <summary>
/// Keeps track of opponents that have come near, from which pets choose the nearest as their target. Opponents that move
/// away again stay in the list until the object is reactivated.
/// </summary>
public sealed class NearbyOpponents : SceneComponent
{
    /// <summary>Maximum squared distance to a target.</summary>
    private const float MaxSquaredDistance = 9999;

    private readonly List<BaseCharacterController> _nearby = [];

    /// <summary>Hero whose opponents are tracked. For a pet, its hero.</summary>
    public BaseCharacterController? Owner { get; set; }

    /// <summary>Returns the living opponent nearest to a position, or null.</summary>
    /// <param name="maxHeightDifference">Maximum height difference of targets that fly or stand on a platform.</param>
    public BaseCharacterController? FindNearest(Vector2 position, float maxHeightDifference = float.PositiveInfinity)
    {
        BaseCharacterController? nearest = null;
        var minDistance = MaxSquaredDistance;
        foreach (var unit in _nearby)
        {
            if (!IsTarget(unit) || (unit.IsFlyingCharacter || unit.Movement.IsOnPlatform) && MathF.Abs(unit.Position2D.Y - position.Y) > maxHeightDifference)
                continue;
            var distance = Vector2.DistanceSquared(unit.Middle, position);
            if (distance <= minDistance) (minDistance, nearest) = (distance, unit);
        }
        return nearest;
    }

    /// <summary>Adds all living opponents to the list, in the order in which they came near.</summary>
    public void CollectLiving(List<BaseCharacterController> found)
    {
        foreach (var unit in _nearby)
            if (IsTarget(unit))
                found.Add(unit);
    }

    protected override void OnActivated() => _nearby.Clear();

    protected override void OnContactBegin(Collider other) => Track(other);

    protected override void OnContactStay(Collider other) => Track(other);

    private void Track(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit && !_nearby.Contains(unit) && IsTarget(unit)) _nearby.Add(unit);
    }

    /// <summary>Whether the unit is an enemy that can be hurt, or an opposing hero. Heroes who were switched out are alive but inactive.</summary>
    private bool IsTarget(BaseCharacterController unit)
    {
        if (unit == null || !unit.Object.IsActive || unit.State.IsDead) return false;
        if (unit.OrNull() is not PlayerController hero) return unit.CanLoseHealth;
        return Owner.OrNull() is PlayerController owner && owner != hero && owner.IsBot != hero.IsBot;
    }
}
