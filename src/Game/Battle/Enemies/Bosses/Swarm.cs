using System.Numerics;

namespace Eightfold;

/// <summary>
/// Fires pairs of homing projectiles, one from above on each side of the unit. They turn slowly, so the target can
/// outrun them in a wide arc.
/// </summary>
public sealed class Swarm : Cue
{
    /// <summary>Minimum distance of a projectile's start from a wall.</summary>
    private const float Gap = 0.5f;

    /// <summary>
    /// Height above the unit's feet at which the projectiles start, and how steeply they leave: the descent per unit of
    /// horizontal movement.
    /// </summary>
    private const float Height = 5.5f, Fall = 0.7f;

    /// <summary>Minimum and maximum horizontal distance from the unit.</summary>
    private static readonly Vector2 Beside = new(5, 8.5f);

    public Swarm() => On = "rain";

    public string Bullet { get; set; } = "";

    /// <summary>Number of pairs: one value, or one for each difficulty.</summary>
    public List<int> Count { get; } = [];

    /// <summary>Seconds between two pairs.</summary>
    public float Apart { get; set; } = 0.14f;

    protected internal override void Dress(Func<string, int, string> find) => Bullet = find(Bullet, 8);

    protected internal override void Do(StrikePlayer strike)
    {
        for (var i = 0; i < Count.ForThisDifficulty(); i++)
            strike.Unit.IfAliveAfter(Apart * i, () =>
            {
                Send(strike, -1);
                Send(strike, 1);
            });
    }

    private void Send(StrikePlayer strike, int side)
    {
        var (unit, (left, right)) = (strike.Unit, Terrain.Walls(strike.Unit));
        var place = unit.Position2D + new Vector2(side * RandNumber.Random(Beside.X, Beside.Y), Height);
        place.X = Math.Clamp(place.X, left + Gap, right - Gap);
        var bullet = strike.Show(Bullet, place, side > 0).Get<Bullet>()!;
        strike.Arm(bullet, Part);
        bullet.Fly(place + new Vector2(-side, -Fall), aim: strike.Aim);
    }
}
