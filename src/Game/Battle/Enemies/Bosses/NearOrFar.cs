namespace Eightfold;

/// <summary>Does one thing to who is near and another to who isn't.</summary>
public sealed class NearOrFar : EnemySkill
{
    /// <summary>World units.</summary>
    public float Beyond { get; set; } = 4.4f;

    /// <summary>For who is near.</summary>
    public List<AttackStep> NearSteps { get; } = [];

    protected override List<AttackStep> Deeds =>
        Enemy.Target.OrNull() is { } hero && MathF.Abs(hero.Position2D.X - Enemy.Position2D.X) < Beyond ? NearSteps : Steps;

    protected override IEnumerable<List<AttackStep>> EveryDeed => [Steps, NearSteps];
}
