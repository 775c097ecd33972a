using System.Numerics;

namespace Eightfold;

/// <summary>What a hero who fights by himself sees coming. Some of it he notices, and a moment later he does something about it.</summary>
internal sealed class PlayerReflexes(PlayerController player)
{
    /// <summary>How much he notices, the seconds that he needs for it, and those until he looks again.</summary>
    private const float Notices = 0.7f, Reaction = 0.1f, Attention = 0.6f;

    /// <summary>Whoever strikes is feared from so near at least, and never from further away.</summary>
    private const float Near = 2.5f, Far = 7;

    /// <summary>What is so much higher or lower goes past him.</summary>
    private const float High = 3;

    /// <summary>So far from the dead who burst he is safe.</summary>
    private const float Burst = 4.2f;

    /// <summary>What hurts is seen so far around his body.</summary>
    private static readonly Vector2 Around = new(2.4f, 2.6f);

    private static readonly Collider[] Met = new Collider[48];

    private double _judgedAt = double.NegativeInfinity;
    private bool _isNoticed;
    private bool _isLasting;

    /// <summary>1 when he had better go to the right, −1 to the left, 0 when he fears nothing.</summary>
    public int WayOut(IReadOnlyList<BaseCharacterController> enemies)
    {
        if (FindDanger(enemies) is not { } danger)
        {
            _isLasting = false;
            return 0;
        }
        var now = World.Time.Now;
        // What doesn't go away he has to go through.
        if (now > _judgedAt + Attention) (_judgedAt, _isNoticed, _isLasting) = (now, !_isLasting && RandNumber.Random01() < Notices, true);
        if (!_isNoticed || now < _judgedAt + Reaction) return 0;
        return danger > player.Position2D.X ? -1 : 1;
    }

    private bool IsAboutToBurst(BaseCharacterController enemy) =>
        enemy.State.IsDead && Vector2.DistanceSquared(enemy.Position2D, player.Position2D) < Burst * Burst && enemy.Object.Get<BurstOnDead>().OrNull() is { IsTicking: true };

    /// <summary>How far the blow goes that can't be stopped any more; 0 without one.</summary>
    private static float ReachOf(BaseCharacterController unit) => unit.OrNull() switch
    {
        EnemyController { Skill: { IsCommitted: true } skill } => Math.Clamp(skill.Info?.MaxRange ?? 0, Near, Far),
        PlayerController { State.IsSkill: true } => Far,
        _ => 0,
    };

    /// <summary>Where harm comes from.</summary>
    private float? FindDanger(IReadOnlyList<BaseCharacterController> enemies)
    {
        for (var i = 0; i < enemies.Count; i++)
        {
            if (IsAboutToBurst(enemies[i])) return enemies[i].Position2D.X;
            var way = enemies[i].Position2D - player.Position2D;
            if (MathF.Abs(way.X) < ReachOf(enemies[i]) && MathF.Abs(way.Y) < High) return enemies[i].Position2D.X;
        }
        var count = World.Collisions.OverlapBox(player.Middle, Around, 0, Met);
        for (var i = 0; i < count; i++)
            if (Met[i].Object.Get<DamageController>() is { } harm && harm.CanHit(player))
                return Met[i].Bounds.Center.X;
        return null;
    }
}
