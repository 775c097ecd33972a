using System.Numerics;

namespace Eightfold;

/// <summary>Knows who came near, for heroes and pets that aim at the nearest. It forgets them when it is switched on again.</summary>
public sealed class FindingNearestEnemy : SceneComponent
{
    /// <summary>Nobody aims further.</summary>
    private const float FarthestSquared = 9999;

    private readonly List<BaseCharacterController> _seen = [];

    /// <summary>On whose behalf it looks; for a pet, its hero.</summary>
    public BaseCharacterController? OwnerCharacterController { get; set; }

    /// <summary>The living one next to a place, or null.</summary>
    /// <param name="height">How much higher or lower he may fly, or stand on a ledge.</param>
    public BaseCharacterController? CalculateNearestEnemyLiving(Vector2 place, float height = float.PositiveInfinity)
    {
        BaseCharacterController? nearest = null;
        var least = FarthestSquared;
        foreach (var unit in _seen)
        {
            if (!IsTarget(unit) || (unit.IsFlyingCharacter || unit.Movement.IsGroundPlatform) && MathF.Abs(unit.Position2D.Y - place.Y) > height) continue;
            var distance = Vector2.DistanceSquared(unit.Middle, place);
            if (distance <= least) (least, nearest) = (distance, unit);
        }
        return nearest;
    }

    /// <summary>Adds all that live, in the order in which they came near.</summary>
    public void CalculateAnyEnemiesLiving(List<BaseCharacterController> found)
    {
        foreach (var unit in _seen)
            if (IsTarget(unit))
                found.Add(unit);
    }

    protected override void OnActivated() => _seen.Clear();

    protected override void OnContactBegin(Collider other) => See(other);

    protected override void OnContactStay(Collider other) => See(other);

    private void See(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit && !_seen.Contains(unit) && IsTarget(unit)) _seen.Add(unit);
    }

    /// <summary>An enemy that can be hurt, or a hero of the other side. Who has left the field to another hero lives, too.</summary>
    private bool IsTarget(BaseCharacterController unit)
    {
        if (unit == null || !unit.Object.IsActive || unit.State.IsDead) return false;
        if (unit.OrNull() is not PlayerController hero) return unit.CanHurt;
        return OwnerCharacterController.OrNull() is PlayerController owner && owner != hero && owner.IsHeroAI != hero.IsHeroAI;
    }
}
