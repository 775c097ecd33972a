using System.Numerics;

namespace Eightfold;

/// <summary>
/// Something comes down all over the place where they fight, one after the other from left to right: where its foe stands
/// now, and at even distances from there.
/// </summary>
public sealed class Rain : Cue
{
    public Rain() => On = "rain";

    public string Effect { get; set; } = "";

    /// <summary>How many: one number, or one for each difficulty.</summary>
    public List<int> Count { get; } = [];

    /// <summary>From one to the next, beginning above its foe and coming back to the unit; 0 covers the whole place.</summary>
    public float Gap { get; set; }

    /// <summary>Seconds from one to the next.</summary>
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
            // With him ends what he has called down.
            unit.IfAliveAfter(Apart * i, () =>
            {
                if (Terrain.FindGround(place, out var ground, place.Y + 20)) place = ground.Point;
                strike.Arm(BattleFx.Instance.Play(Effect, place, color: unit.Color), part);
            });
        }
    }
}
