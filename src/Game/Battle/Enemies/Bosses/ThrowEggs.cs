namespace Eightfold;

/// <summary>
/// Throws eggs to random positions in the arena. A minion hatches where each one lands, unless the thrower has died in
/// the meantime.
/// </summary>
public sealed class ThrowEggs : AttackAction
{
    private const float MinThrowDistance = 2.5f;

    public ThrowEggs() => StartEvent = "spawn_eggs";

    public string EggProjectile { get; set; } = "effects/enemy/murrain_egg";

    public string HatchEffect { get; set; } = "effects/enemy/murrain_shell";

    /// <summary>Part of the thrower's skeleton from which the eggs are thrown.</summary>
    public string SkeletonPart { get; set; } = "brood";

    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Unit.OrNull() is not EnemyController unit || unit.GetSkillInfo(attack.DamageIndex) is not { } info) return;
        var ((left, right), origin) = (Terrain.FindWalls(unit), unit.SkeletonAnimation.Part(SkeletonPart)?.Tip ?? unit.HeadPosition);
        for (var i = 0; i < info.MinionCount; i++)
        {
            var x = RandNumber.Random(left + 1, right - 1);
            if (MathF.Abs(x - origin.X) < MinThrowDistance) x = origin.X + (origin.X > (left + right) / 2 ? -MinThrowDistance : MinThrowDistance);
            var landingPosition = unit.Position2D with { X = x };
            var egg = BattleFx.Instance.Play(EggProjectile, origin, color: unit.Color).Get<Bullet>()!;
            egg.Fly(landingPosition);
            unit.RunIfAliveAfter(egg.ThrowSeconds, () =>
            {
                BattleFx.Instance.Play(HatchEffect, landingPosition, color: unit.Color);
                unit.SpawnAlly((EnemyIdEnum)info.MinionId, Math.Max(info.MinionLevel, unit.Level / 2), landingPosition, countsForVictory: false);
            });
        }
    }
}
