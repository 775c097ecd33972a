using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawns effects on the ground on both sides of the unit, at even distances. A second row can be staggered to fill the
/// gaps of the first.
/// </summary>
public sealed class Graves : Cue
{
    public string Effect { get; set; } = "";

    /// <summary>Number of effects on each side: one value, or one for each difficulty.</summary>
    public List<int> Pairs { get; } = [3];

    public float Gap { get; set; } = 3;

    /// <summary>Whether the row is shifted by half the spacing.</summary>
    public bool IsBetween { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        foreach (var x in Places(strike.Unit))
            if (Terrain.FindGround(new Vector2(x, strike.Unit.Position2D.Y + 1), out var ground, platforms: false))
                strike.Arm(BattleFx.Instance.Play(Effect, ground.Point, color: strike.Unit.Color), Part);
    }

    internal IEnumerable<float> Places(BaseCharacterController unit)
    {
        var pairs = Pairs.ForThisDifficulty();
        for (var i = IsBetween ? 1 - pairs : -pairs; i <= pairs; i++) yield return unit.Position2D.X + (i - (IsBetween ? 0.5f : 0)) * Gap;
    }
}
