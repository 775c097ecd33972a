using System.Numerics;

namespace Eightfold;

/// <summary>
/// Keeps enemies from overlapping. Those that fight a hero from the same side line up in front of the hero. The
/// distances are measured once per fixed step, and <see cref="EnemyLegs"/> uses them until the next.
/// </summary>
public sealed class EnemyRoom(EnemyController enemy)
{
    /// <summary>Minimum gap between the bodies of two enemies.</summary>
    private const float Air = 0.9f;

    /// <summary>Minimum gap between two enemies that may both attack. It is so small that the second one still reaches the target.</summary>
    private const float Elbow = 0.35f;

    /// <summary>Minimum distance between the centres of an enemy and its target, and of an attacking enemy and any other.</summary>
    private const float Close = 1.25f;

    /// <summary>
    /// Additional free distance at which a blocked enemy moves on. This hysteresis keeps it from following every small
    /// step of the one in front.
    /// </summary>
    public const float Gap = 0.8f;

    /// <summary>Maximum body width that is taken into account. Wider enemies may be overlapped at their edges.</summary>
    private const float Broadest = 2.4f;

    /// <summary>Fraction of the missing distance by which an enemy steps aside per fixed step, and the maximum in world units.</summary>
    private const float Politeness = 0.13f, Haste = 0.07f;

    /// <summary>Maximum step while the enemy overlaps another one and doesn't attack.</summary>
    private const float Shove = 0.14f;

    private static readonly Collider[] Others = new Collider[64];

    /// <summary>Movement that other enemies demand in this step: away from the target, and towards it.</summary>
    private float _back, _ahead;

    /// <summary>Whether the enemy overlaps another one.</summary>
    private bool _isInside;

    /// <summary>Whether another enemy, or the target itself, is close in front.</summary>
    public bool IsBlockedAhead { get; private set; }

    /// <summary>Whether another enemy is close behind.</summary>
    public bool IsBlockedBehind { get; private set; }

    /// <summary>Whether the enemy behind this one can't move back any further, so that this one can't either.</summary>
    public bool IsCorneredByOthers { get; private set; }

    /// <summary>Distance from the target to the nearest position behind the enemies in front; 0 if there are none.</summary>
    public float NearestPlace { get; private set; }

    /// <summary>Distance by which the enemy has to step aside in this fixed step; below 0 to the left.</summary>
    public float StepAside { get; private set; }

    /// <param name="passesFoe">Whether the enemy is running past its target, so that the target doesn't block it.</param>
    public void Measure(bool passesFoe)
    {
        var gap = IsBlockedAhead ? Gap : 0;
        (IsBlockedAhead, IsBlockedBehind, IsCorneredByOthers, NearestPlace) = (false, false, false, 0);
        (_back, _ahead, _isInside) = (0, 0, false);
        var foe = enemy.Target.OrNull() is { State.IsDead: false } target ? target.Position2D.X : enemy.Position2D.X;
        var back = foe > enemy.Position2D.X ? -1 : 1;
        var count = World.Collisions.OverlapCircle(enemy.Position2D + Vector2.UnitY, HalfOf(enemy) + Air + Gap, Others,
            GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
        {
            if (Others[i].Unit() is not { State.IsDead: false, CanBeInSight: true } other || other == enemy || other.IsShowTime) continue;
            var distance = (enemy.Position2D.X - other.Position2D.X) * back;
            if (other.OrNull() is EnemyController rival) Regard(rival, distance, gap, (enemy.Position2D.X - foe) * back);
            else if (!passesFoe)
            {
                _back += MathF.Sign(distance) * Politeness * MathF.Max(0, Close - MathF.Abs(distance));
                IsBlockedAhead |= distance * back * enemy.Movement.DirX < 0 && MathF.Abs(distance) < Close + gap;
            }
        }
        var most = _isInside && enemy.Skill is null ? Shove : Haste;
        // A retreating enemy makes room anyway.
        if (enemy.Movement.MoveInput.X * enemy.Movement.DirX < 0) most -= Haste;
        StepAside = Math.Clamp(((IsCorneredByOthers ? 0 : _back) - (enemy.Skill is null ? _ahead : 0)) * back, -most, most);
    }

    /// <param name="distance">How much further this enemy is from the target than the other one; below 0 if it is nearer.</param>
    /// <param name="away">Distance of this enemy from the target.</param>
    private void Regard(EnemyController rival, float distance, float gap, float away)
    {
        var (size, touch) = (MathF.Max(enemy.Transform.LocalScale.Y, rival.Transform.LocalScale.Y), HalfOf(enemy) + HalfOf(rival));
        var isBehind = distance > 0 || distance == 0 && enemy.UnitGuid.CompareTo(rival.UnitGuid) > 0;
        _isInside |= MathF.Abs(distance) < touch;
        // The other enemy lets this one pass to the front.
        if (distance > -touch && Turns.Passes(rival, enemy)) _ahead += Haste * size;
        else if (isBehind || distance < touch && Turns.Passes(enemy, rival))
        {
            // An attacking enemy may overlap those that only wait.
            if (enemy.Skill is not null && rival.Skill is null && !rival.IsForemost) return;
            var room = enemy.Skill is null ? touch + size * (enemy.IsForemost && rival.IsForemost ? Elbow : Air) : Close;
            _back += Politeness * MathF.Max(0, room - distance);
            NearestPlace = MathF.Max(NearestPlace, away - distance + room);
            IsBlockedAhead |= distance < room + gap;
        }
        else
        {
            IsBlockedBehind |= -distance < touch + Elbow;
            // Leaves space for an enemy that can't step aside.
            if (-distance >= touch || !rival.IsCornered && rival.Skill is null && !rival.Holds.Has(Hold.Rooted)) return;
            _ahead += Politeness * (touch + distance);
            IsCorneredByOthers |= rival.IsCornered;
        }
    }

    private static float HalfOf(BaseCharacterController unit) => Math.Min(unit.LinksHelper.AnimationCollider.OrNull()?.Bounds.Width ?? 0, Broadest) / 2;
}
