using System.Numerics;

namespace Eightfold;

/// <summary>
/// Throws eggs to random positions in the arena. A minion hatches where each one lands, unless the thrower has died in
/// the meantime.
/// </summary>
public sealed class Eggs : Cue
{
    private const float Flight = 1.1f, Least = 2.5f;

    public Eggs() => On = "spawn_eggs";

    public string Egg { get; set; } = "effects/enemy/murrain_egg";

    public string Shell { get; set; } = "effects/enemy/murrain_shell";

    /// <summary>Part of the thrower's skeleton from which the eggs are thrown.</summary>
    public string From { get; set; } = "brood";

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Unit.OrNull() is not EnemyController unit || unit.GetSkillInfo(strike.Index) is not { } row) return;
        var ((left, right), nest) = (Terrain.Walls(unit), unit.SkeletonAnimation.Part(From)?.Tip ?? unit.Head);
        for (var i = 0; i < row.SummonMinionNumber; i++)
        {
            var x = RandNumber.Random(left + 1, right - 1);
            if (MathF.Abs(x - nest.X) < Least) x = nest.X + (nest.X > (left + right) / 2 ? -Least : Least);
            var goal = unit.Position2D with { X = x };
            BattleFx.Instance.Play(Egg, nest, color: unit.Color).Get<Bullet>()!.Fly(goal);
            unit.IfAliveAfter(Flight, () =>
            {
                BattleFx.Instance.Play(Shell, goal, color: unit.Color);
                unit.Bring((EnemyIdEnum)row.SummonMinionId, Math.Max(row.SummonMinionLevel, unit.Level / 2), goal, counts: false);
            });
        }
    }
}
