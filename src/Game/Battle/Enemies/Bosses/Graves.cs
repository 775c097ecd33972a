using System.Numerics;

namespace Eightfold;

/// <summary>Things open in the ground on both sides of the unit, each as far from the next. Another row fits into the gaps of the first.</summary>
public sealed class Graves : Cue
{
    public string Effect { get; set; } = "";

    /// <summary>To each side: one number, or one for each difficulty.</summary>
    public List<int> Pairs { get; } = [3];

    public float Gap { get; set; } = 3;

    /// <summary>It lies in the gaps.</summary>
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
