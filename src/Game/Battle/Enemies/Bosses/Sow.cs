using System.Numerics;

namespace Eightfold;

/// <summary>
/// Places hovering projectiles across the arena, as if an enemy dropped them while flying through it. After a delay
/// each of them flies at the target. To be used while the enemy is invisible, because it doesn't move.
/// </summary>
public sealed class Sow : Cue
{
    /// <summary>Seconds from the first projectile to the last.</summary>
    private const float Way = 1;

    /// <summary>Maximum random offset from the flight path.</summary>
    private const float Scatter = 1;

    /// <summary>Effect shown while a projectile hovers.</summary>
    public string Waiting { get; set; } = "";

    public string Bullet { get; set; } = "";

    /// <summary>Number of projectiles: one value, or one for each difficulty.</summary>
    public List<int> Count { get; } = [];

    public float Height { get; set; } = 3;

    /// <summary>Minimum and maximum time that a projectile hovers, in seconds.</summary>
    public Vector2 Waits { get; set; } = new(1, 1.5f);

    protected internal override void Do(StrikePlayer strike)
    {
        var (unit, part, count) = (strike.Unit, Part, Count.ForThisDifficulty());
        var (left, right) = Terrain.Walls(unit);
        var isRight = unit.Position2D.X < (left + right) / 2;
        for (var i = 0; i < count; i++)
        {
            var share = (i + 0.5f) / count;
            var place = new Vector2(left + 1 + (right - left - 2) * (isRight ? share : 1 - share), unit.Position2D.Y + Height)
                + new Vector2(RandNumber.Random(-Scatter, Scatter), RandNumber.Random(-Scatter, Scatter));
            var waits = RandNumber.Random(Waits.X, Waits.Y);
            // No more projectiles appear or start after the enemy's death.
            unit.IfAliveAfter(Way * share, () => BattleFx.Instance.Play(Waiting, place, color: unit.Color).Get<Effect>()!.Seconds = waits);
            unit.IfAliveAfter(Way * share + waits, () => Leave(strike, place, part));
        }
    }

    private void Leave(StrikePlayer strike, Vector2 place, int part)
    {
        var unit = strike.Unit;
        if ((unit.OrNull() as EnemyController)?.Target.OrNull() is not { } foe) return;
        var bullet = BattleFx.Instance.Play(Bullet, place, foe.Middle.X < place.X, unit.Color).Get<Bullet>()!;
        strike.Arm(bullet, part);
        bullet.Fly(foe.Middle, aim: foe);
    }
}
