using System.Numerics;

namespace Eightfold;

/// <summary>
/// The room that others leave an enemy. Nobody stands in anybody: whoever fights the same hero from the same side forms a row
/// before him. It is measured once in a step, and the enemy's <see cref="EnemyLegs"/> go by it until the next.
/// </summary>
public sealed class EnemyRoom(EnemyController enemy)
{
    /// <summary>With less air between their bodies, two give way.</summary>
    private const float Air = 0.9f;

    /// <summary>The same between those whose turn it is: from behind the first, the second reaches their foe, too.</summary>
    private const float Elbow = 0.35f;

    /// <summary>From middle to middle, between it and whom it has to reach, and between all as long as it strikes.</summary>
    private const float Close = 1.25f;

    /// <summary>Who waits behind another one goes on when there is so much more room: not at each of his steps.</summary>
    public const float Gap = 0.8f;

    /// <summary>Broader ones are walked around.</summary>
    private const float Broadest = 2.4f;

    /// <summary>The share of what is missing that it gives way in a step, and the most.</summary>
    private const float Politeness = 0.13f, Haste = 0.07f;

    /// <summary>The most as long as it stands in another one, unless it strikes.</summary>
    private const float Shove = 0.14f;

    private static readonly Collider[] Others = new Collider[64];

    /// <summary>How far the others would have it go in this step: away from its foe, and towards him.</summary>
    private float _back, _ahead;

    /// <summary>It stands in another one.</summary>
    private bool _isInside;

    /// <summary>Another one stands between it and its foe, or he himself is right before it.</summary>
    public bool IsBlockedAhead { get; private set; }

    /// <summary>Another one stands close behind it.</summary>
    public bool IsBlockedBehind { get; private set; }

    /// <summary>Who stands behind it can't step back any further, and so it can't either.</summary>
    public bool IsCorneredByOthers { get; private set; }

    /// <summary>How far from its foe the nearest place is that those before it leave it; 0 if nobody stands there.</summary>
    public float NearestPlace { get; private set; }

    /// <summary>How far it has to give way in this step; below 0 to the left.</summary>
    public float StepAside { get; private set; }

    /// <param name="passesFoe">It is about to run past its foe: he isn't in its way.</param>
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
        // Who steps back is making room already.
        if (enemy.Movement.MoveInput.X * enemy.Movement.DirX < 0) most -= Haste;
        StepAside = Math.Clamp(((IsCorneredByOthers ? 0 : _back) - (enemy.Skill is null ? _ahead : 0)) * back, -most, most);
    }

    /// <param name="distance">How far it stands behind him, seen from whom it fights; below 0 before him.</param>
    /// <param name="away">How far it is from its foe.</param>
    private void Regard(EnemyController rival, float distance, float gap, float away)
    {
        var (size, touch) = (MathF.Max(enemy.Transform.LocalScale.Y, rival.Transform.LocalScale.Y), HalfOf(enemy) + HalfOf(rival));
        var isBehind = distance > 0 || distance == 0 && enemy.UnitGuid.CompareTo(rival.UnitGuid) > 0;
        _isInside |= MathF.Abs(distance) < touch;
        // It comes forward past him.
        if (distance > -touch && Turns.Passes(rival, enemy)) _ahead += Haste * size;
        else if (isBehind || distance < touch && Turns.Passes(enemy, rival))
        {
            // A blow goes past who only waits.
            if (enemy.Skill is not null && rival.Skill is null && !rival.IsForemost) return;
            var room = enemy.Skill is null ? touch + size * (enemy.IsForemost && rival.IsForemost ? Elbow : Air) : Close;
            _back += Politeness * MathF.Max(0, room - distance);
            NearestPlace = MathF.Max(NearestPlace, away - distance + room);
            IsBlockedAhead |= distance < room + gap;
        }
        else
        {
            IsBlockedBehind |= -distance < touch + Elbow;
            // Who can't give way is left his place.
            if (-distance >= touch || !rival.IsCornered && rival.Skill is null && !rival.Holds.Has(Hold.Rooted)) return;
            _ahead += Politeness * (touch + distance);
            IsCorneredByOthers |= rival.IsCornered;
        }
    }

    private static float HalfOf(BaseCharacterController unit) => Math.Min(unit.LinksHelper.AnimationCollider.OrNull()?.Bounds.Width ?? 0, Broadest) / 2;
}
