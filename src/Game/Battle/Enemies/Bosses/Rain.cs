using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawns effects across the arena, one after the other. One of them is placed at the target's position, the others at
/// even distances from it.
/// </summary>
public sealed class Rain : Cue
{
    public Rain() => On = "rain";

    public string Effect { get; set; } = "";

    /// <summary>Number of effects: one value, or one for each difficulty.</summary>
    public List<int> Count { get; } = [];

    /// <summary>
    /// Distance between two effects. They begin at the target and continue towards the unit. With 0 they cover the
    /// whole arena, from left to right.
    /// </summary>
    public float Gap { get; set; }

    /// <summary>Seconds between two effects.</summary>
    public float Apart { get; set; } = 0.1f;

    protected internal override void Do(StrikePlayer strike)
    {
        var (unit, part) = (strike.Unit, Part);
        var ((left, right), count) = (Terrain.Walls(unit), Count.ForThisDifficulty());
        var aim = strike.Aim.OrNull()?.Position2D.X ?? (left + right) / 2;
        var gap = Gap > 0 ? -Gap * unit.Movement.DirX : (right - left) / count;
        var first = Gap > 0 ? aim : left + Math.Max(0, aim - left) % gap;
        for (var i = 0; i < count; i++)
        {
            var place = new Vector2(first + gap * i, unit.Middle.Y);
            // The effects stop when the unit dies.
            unit.IfAliveAfter(Apart * i, () =>
            {
                if (Terrain.FindGround(place, out var ground, place.Y + 20)) place = ground.Point;
                strike.Arm(BattleFx.Instance.Play(Effect, place, color: unit.Color), part);
            });
        }
    }
}
