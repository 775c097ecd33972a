using System.Numerics;

namespace Eightfold;

/// <summary>
/// Fires pairs of homing projectiles, which start above the unit on both sides. They turn slowly, so the target can
/// outrun them in a wide arc.
/// </summary>
public sealed class HomingSwarm : AttackAction
{
    /// <summary>Minimum distance of a projectile's start from a wall.</summary>
    private const float WallMargin = 0.5f;

    /// <summary>
    /// Height above the unit's feet at which the projectiles start, and how steeply they leave: the descent per unit of
    /// horizontal movement.
    /// </summary>
    private const float SpawnHeight = 5.5f, InitialDescent = 0.7f;

    /// <summary>Minimum and maximum horizontal distance from the unit.</summary>
    private static readonly Vector2 SpawnDistanceRange = new(5, 8.5f);

    public HomingSwarm() => StartEvent = "rain";

    public string ProjectileTemplate { get; set; } = "";

    /// <summary>Number of pairs: one value, or one for each difficulty.</summary>
    public List<int> PairCounts { get; } = [];

    /// <summary>Seconds between two pairs.</summary>
    public float Interval { get; set; } = 0.14f;

    protected internal override void UseCostumeEffects(Func<string, int, string> getPreloadedPath) =>
        ProjectileTemplate = getPreloadedPath(ProjectileTemplate, 8);

    protected internal override void Execute(AttackRunner attack)
    {
        for (var i = 0; i < PairCounts.ForCurrentDifficulty(); i++)
            attack.Unit.RunIfAliveAfter(Interval * i, () =>
            {
                Launch(attack, -1);
                Launch(attack, 1);
            });
    }

    private void Launch(AttackRunner attack, int direction)
    {
        var (unit, (left, right)) = (attack.Unit, Terrain.FindWalls(attack.Unit));
        var position = unit.Position2D + new Vector2(direction * RandNumber.Random(SpawnDistanceRange.X, SpawnDistanceRange.Y), SpawnHeight);
        position.X = Math.Clamp(position.X, left + WallMargin, right - WallMargin);
        var bullet = attack.SpawnEffect(ProjectileTemplate, position, direction > 0).Get<Bullet>()!;
        attack.SetDamageOwner(bullet, DamageIndex);
        bullet.Fly(position + new Vector2(-direction, -InitialDescent), target: attack.Target);
    }
}
