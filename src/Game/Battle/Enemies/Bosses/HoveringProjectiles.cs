using System.Numerics;

namespace Eightfold;

/// <summary>
/// Places hovering projectiles across the arena, as if an enemy dropped them while flying through it. After a delay,
/// each of them flies at the target. The enemy itself doesn't move, so it should be invisible during this attack.
/// </summary>
public sealed class HoveringProjectiles : AttackAction
{
    /// <summary>Seconds from the first projectile to the last.</summary>
    private const float SpreadSeconds = 1;

    /// <summary>Maximum random offset from the flight path.</summary>
    private const float MaxJitter = 1;

    /// <summary>Effect shown while a projectile hovers.</summary>
    public string HoverEffect { get; set; } = "";

    public string ProjectileTemplate { get; set; } = "";

    /// <summary>Number of projectiles: one value, or one for each difficulty.</summary>
    public List<int> ProjectileCounts { get; } = [];

    /// <summary>Height of the projectiles above the enemy's feet.</summary>
    public float Height { get; set; } = 3;

    /// <summary>Minimum and maximum time that a projectile hovers, in seconds.</summary>
    public Vector2 HoverSecondsRange { get; set; } = new(1, 1.5f);

    protected internal override void Execute(AttackRunner attack)
    {
        var (unit, damageIndex, count) = (attack.Unit, DamageIndex, ProjectileCounts.ForCurrentDifficulty());
        var (left, right) = Terrain.FindWalls(unit);
        var fliesRight = unit.Position2D.X < (left + right) / 2;
        for (var i = 0; i < count; i++)
        {
            var fraction = (i + 0.5f) / count;
            var position = new Vector2(left + 1 + (right - left - 2) * (fliesRight ? fraction : 1 - fraction), unit.Position2D.Y + Height)
                + new Vector2(RandNumber.Random(-MaxJitter, MaxJitter), RandNumber.Random(-MaxJitter, MaxJitter));
            var hoverSeconds = RandNumber.Random(HoverSecondsRange.X, HoverSecondsRange.Y);
            // No more projectiles appear or start after the enemy's death.
            unit.RunIfAliveAfter(SpreadSeconds * fraction,
                () => BattleFx.Instance.Play(HoverEffect, position, color: unit.Color).Get<VisualEffect>()!.Seconds = hoverSeconds);
            unit.RunIfAliveAfter(SpreadSeconds * fraction + hoverSeconds, () => Launch(attack, position, damageIndex));
        }
    }

    private void Launch(AttackRunner attack, Vector2 position, int damageIndex)
    {
        var unit = attack.Unit;
        if ((unit.OrNull() as EnemyController)?.Target.OrNull() is not { } target) return;
        var bullet = BattleFx.Instance.Play(ProjectileTemplate, position, target.Middle.X < position.X, unit.Color).Get<Bullet>()!;
        attack.SetDamageOwner(bullet, damageIndex);
        bullet.Fly(target.Middle, target: target);
    }
}
