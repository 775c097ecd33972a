namespace Eightfold;

/// <summary>Skill with different attack steps for targets at close and at long range.</summary>
public sealed class RangeBasedSkill : EnemySkill
{
    /// <summary>Minimum distance for the long-range steps, in world units.</summary>
    public float CloseRange { get; set; } = 4.4f;

    /// <summary>Attack steps against a target at close range.</summary>
    public List<AttackStep> NearSteps { get; } = [];

    protected override List<AttackStep> CurrentSteps =>
        Enemy.Target.OrNull() is { } hero && MathF.Abs(hero.Position2D.X - Enemy.Position2D.X) < CloseRange ? NearSteps : Steps;

    protected override IEnumerable<List<AttackStep>> StepVariants => [Steps, NearSteps];
}
