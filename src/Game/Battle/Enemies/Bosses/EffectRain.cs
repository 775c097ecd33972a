using System.Numerics;

namespace Eightfold;

/// <summary>
/// Spawns effects across the arena, one after the other. One of them is placed at the target's position, the others at
/// even distances from it.
/// </summary>
public sealed class EffectRain : AttackAction
{
    public EffectRain() => StartEvent = "rain";

    public string Effect { get; set; } = "";

    /// <summary>Number of effects: one value, or one for each difficulty.</summary>
    public List<int> EffectCounts { get; } = [];

    /// <summary>
    /// Distance between two effects. They begin at the target and continue towards the unit. With 0 they cover the
    /// whole arena, from left to right.
    /// </summary>
    public float Spacing { get; set; }

    /// <summary>Seconds between two effects.</summary>
    public float Interval { get; set; } = 0.1f;

    protected internal override void Execute(AttackRunner attack)
    {
        var (unit, damageIndex) = (attack.Unit, DamageIndex);
        var ((left, right), count) = (Terrain.FindWalls(unit), EffectCounts.ForCurrentDifficulty());
        var targetX = attack.Target.OrNull()?.Position2D.X ?? (left + right) / 2;
        var spacing = Spacing > 0 ? -Spacing * unit.Movement.FacingDirection : (right - left) / count;
        var firstX = Spacing > 0 ? targetX : left + Math.Max(0, targetX - left) % spacing;
        for (var i = 0; i < count; i++)
        {
            var position = new Vector2(firstX + spacing * i, unit.Middle.Y);
            // The effects stop when the unit dies.
            unit.RunIfAliveAfter(Interval * i, () =>
            {
                if (Terrain.FindGround(position, out var ground, position.Y + 20)) position = ground.Point;
                attack.SetDamageOwner(BattleFx.Instance.Play(Effect, position, color: unit.Color), damageIndex);
            });
        }
    }
}
