using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawns effects on the ground on both sides of the unit, at even distances. A second row can be staggered to fill the
/// gaps of the first. None appears inside a wall.
/// </summary>
public sealed class GroundEruptions : AttackAction
{
    public string Effect { get; set; } = "";

    /// <summary>
    /// Number of effects on each side of the unit: one value, or one for each difficulty. A row that isn't staggered
    /// has one more effect below the unit.
    /// </summary>
    public List<int> EffectsPerSide { get; } = [3];

    public float Spacing { get; set; } = 3;

    /// <summary>Whether the row is shifted by half the spacing.</summary>
    public bool IsStaggered { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        foreach (var x in GetPositionsX(attack.Unit))
            if (Terrain.FindGround(new Vector2(x, attack.Unit.Position2D.Y + 1), out var ground, includePlatforms: false) && ground.Distance > 0)
                attack.SetDamageOwner(BattleFx.Instance.Play(Effect, ground.Point, color: attack.Unit.Color), DamageIndex);
    }

    internal IEnumerable<float> GetPositionsX(BaseCharacterController unit)
    {
        var effectsPerSide = EffectsPerSide.ForCurrentDifficulty();
        for (var i = IsStaggered ? 1 - effectsPerSide : -effectsPerSide; i <= effectsPerSide; i++) yield return unit.Position2D.X
            + (i - (IsStaggered ? 0.5f : 0)) * Spacing;
    }
}
