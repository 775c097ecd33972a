using System.Numerics;

namespace Eightfold;

/// <summary>
/// Keeps enemies from overlapping. Those that fight a hero from the same side line up in front of the hero. The
/// distances are measured once per fixed step, and <see cref="EnemySteering"/> uses them until the next.
/// </summary>
public sealed class EnemySeparation(EnemyController enemy)
{
    /// <summary>Minimum gap between the bodies of two enemies.</summary>
    private const float BodySpacing = 0.9f;

    /// <summary>Minimum gap between two enemies that may both attack. It is so small that the second one still reaches the target.</summary>
    private const float AttackerSpacing = 0.35f;

    /// <summary>Minimum distance between the centres of an enemy and its target, and of an attacking enemy and any other.</summary>
    private const float CenterSpacing = 1.25f;

    /// <summary>
    /// Additional free distance at which a blocked enemy moves on. This hysteresis keeps it from following every small
    /// step of the one in front.
    /// </summary>
    public const float BlockedHysteresis = 0.8f;

    /// <summary>Maximum body width that is taken into account. Wider enemies may be overlapped at their edges.</summary>
    private const float MaxBodyWidth = 2.4f;

    /// <summary>Fraction of the missing distance by which an enemy steps aside per fixed step, and the maximum in world units.</summary>
    private const float YieldRate = 0.13f, MaxYield = 0.07f;

    /// <summary>Maximum step while the enemy overlaps another one and doesn't attack.</summary>
    private const float MaxOverlapYield = 0.14f;

    private static readonly Collider[] OverlapResults = new Collider[64];

    /// <summary>Movement that other enemies demand in this step: away from the target, and towards it.</summary>
    private float _stepAway, _stepTowards;

    /// <summary>Whether the enemy overlaps another one.</summary>
    private bool _isOverlapping;

    /// <summary>Direction away from the target: −1 or 1.</summary>
    private int _awayDirection = 1;

    /// <summary>Whether another enemy, or the target itself, is close in front.</summary>
    public bool IsBlockedAhead { get; private set; }

    /// <summary>Whether another enemy is close behind.</summary>
    public bool IsBlockedBehind { get; private set; }

    /// <summary>Whether the enemy behind this one can't move back any further, so that this one can't either.</summary>
    public bool IsCorneredByOthers { get; private set; }

    /// <summary>Distance from the target to the nearest position behind the enemies in front; 0 if there are none.</summary>
    public float NearestFreeDistance { get; private set; }

    /// <summary>Distance by which the enemy has to step aside in this fixed step; below 0 to the left.</summary>
    public float SideStep { get; private set; }

    /// <summary>Whether another enemy is close on one side, wherever the target is.</summary>
    /// <param name="direction">−1 for the left side, 1 for the right.</param>
    public bool IsBlockedOnSide(float direction) => direction == _awayDirection ? IsBlockedBehind : IsBlockedAhead;

    /// <summary>Forgets the other enemies.</summary>
    public void Reset() => (IsBlockedAhead, IsBlockedBehind, IsCorneredByOthers, NearestFreeDistance) = (false, false, false, 0);

    /// <summary>Measures the distances to other enemies, and how far this enemy has to step aside for them.</summary>
    /// <param name="passesTarget">Whether the enemy is running past its target, so that the target doesn't block it.</param>
    public void Measure(bool passesTarget)
    {
        var hysteresis = IsBlockedAhead ? BlockedHysteresis : 0;
        Reset();
        (_stepAway, _stepTowards, _isOverlapping) = (0, 0, false);
        var targetX = enemy.Target.OrNull() is { State.IsDead: false } target ? target.Position2D.X : enemy.Position2D.X;
        var awayDirection = _awayDirection = targetX > enemy.Position2D.X ? -1 : 1;
        var count = World.Collisions.OverlapCircle(enemy.Position2D + Vector2.UnitY, HalfWidth(enemy) + BodySpacing + BlockedHysteresis, OverlapResults,
            GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
        {
            if (OverlapResults[i].Unit() is not { State.IsDead: false, CanBeTargeted: true } other || other == enemy || other.IsAppearing) continue;
            var distance = (enemy.Position2D.X - other.Position2D.X) * awayDirection;
            if (other.OrNull() is EnemyController neighbor) AddNeighbor(neighbor, distance, hysteresis, (enemy.Position2D.X - targetX) * awayDirection);
            else if (!passesTarget)
            {
                _stepAway += MathF.Sign(distance) * YieldRate * MathF.Max(0, CenterSpacing - MathF.Abs(distance));
                IsBlockedAhead |= distance * awayDirection * enemy.Movement.FacingDirection < 0 && MathF.Abs(distance) < CenterSpacing + hysteresis;
            }
        }
        var maxStep = _isOverlapping && enemy.CurrentSkill is null ? MaxOverlapYield : MaxYield;
        // A retreating enemy makes room anyway.
        if (enemy.Movement.WalkVelocity.X * enemy.Movement.FacingDirection < 0) maxStep -= MaxYield;
        SideStep = Math.Clamp(((IsCorneredByOthers ? 0 : _stepAway) - (enemy.CurrentSkill is null ? _stepTowards : 0)) * awayDirection, -maxStep, maxStep);
    }

    /// <param name="distance">How much further this enemy is from the target than the other one; below 0 if it is nearer.</param>
    /// <param name="targetDistance">Distance of this enemy from the target.</param>
    private void AddNeighbor(EnemyController neighbor, float distance, float hysteresis, float targetDistance)
    {
        if (enemy.PassesOthers && neighbor.Id != enemy.Id) return;
        // An enemy that still looks for the target walks past guards. They might never move out of its way.
        if (!enemy.Sight.IsTargetInSight && neighbor.IsHeldBack && !enemy.IsHeldBack) return;
        var (scale, contactDistance) = (MathF.Max(enemy.Transform.LocalScale.Y, neighbor.Transform.LocalScale.Y), HalfWidth(enemy) + HalfWidth(neighbor));
        var isBehind = distance > 0 || distance == 0 && enemy.UnitGuid.CompareTo(neighbor.UnitGuid) > 0;
        _isOverlapping |= MathF.Abs(distance) < contactDistance;
        // The other enemy lets this one pass to the front.
        if (distance > -contactDistance && AttackTokens.GivesWayTo(neighbor, enemy)) _stepTowards += MaxYield * scale;
        else if (isBehind || distance < contactDistance && AttackTokens.GivesWayTo(enemy, neighbor))
        {
            // An attacking enemy may overlap those that only wait.
            if (enemy.CurrentSkill is not null && neighbor.CurrentSkill is null && !neighbor.HasApproachSlot) return;
            var spacing = enemy.CurrentSkill is null
                ? contactDistance + scale * (enemy.HasApproachSlot && neighbor.HasApproachSlot ? AttackerSpacing : BodySpacing) : CenterSpacing;
            _stepAway += YieldRate * MathF.Max(0, spacing - distance);
            NearestFreeDistance = MathF.Max(NearestFreeDistance, targetDistance - distance + spacing);
            IsBlockedAhead |= distance < spacing + hysteresis;
        }
        else
        {
            IsBlockedBehind |= -distance < contactDistance + AttackerSpacing;
            // Leaves space for an enemy that can't step aside.
            if (-distance >= contactDistance || !neighbor.IsCornered && neighbor.CurrentSkill is null && !neighbor.Statuses.Has(UnitStatus.Rooted)) return;
            _stepTowards += YieldRate * (contactDistance + distance);
            IsCorneredByOthers |= neighbor.IsCornered;
        }
    }

    private static float HalfWidth(BaseCharacterController unit) => Math.Min(unit.Links.HitCollider.OrNull()?.Bounds.Width ?? 0, MaxBodyWidth) / 2;
}
