namespace Eightfold;

/// <summary>
/// Attack of a burrowing enemy: it burrows, emerges next to the target, and then attacks. Under the ground it can be
/// neither hit nor targeted.
/// </summary>
public class BurrowAttack : EnemySkill
{
    private readonly List<AttackStep> _currentSteps = [];
    private AttackStep _burrowStep = null!;
    private AttackStep _emergeStep = null!;

    /// <summary>Distance below which the enemy attacks a target without burrowing first.</summary>
    public float BurrowDistance { get; set; }

    /// <summary>Number of attacks, with the enemy burrowing in between: one value, or one for each difficulty.</summary>
    public List<int> AttackCounts { get; } = [1];

    protected override List<AttackStep> CurrentSteps
    {
        get
        {
            _currentSteps.Clear();
            for (var i = 0; i < AttackCounts.ForCurrentDifficulty(); i++)
            {
                if (i > 0 || IsTargetFar) _currentSteps.AddRange([_burrowStep, _emergeStep]);
                _currentSteps.AddRange(Steps);
            }
            return _currentSteps;
        }
    }

    private bool IsTargetFar => Enemy.Target.OrNull() is { } hero && MathF.Abs(hero.Position2D.X - Enemy.Position2D.X) >= BurrowDistance;

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        const string GroundBreakEvent = "impact_hard";
        const UnitStatus Untouchable = UnitStatus.HitImmune | UnitStatus.Invulnerable | UnitStatus.Invisible;
        _burrowStep = new AttackStep { Animation = "burrow", Actions = { new GrantImmunity { StartEvent = GroundBreakEvent, Immunity = Untouchable } } };
        _emergeStep = new AttackStep { Animation = "emerge",
            Actions = { new GrantImmunity { StartEvent = "", EndEvent = GroundBreakEvent, Immunity = Untouchable }, new EmergeNearTarget() } };
    }
}

/// <summary>Places a burrowed enemy next to its target, on the side that has enough space.</summary>
public sealed class EmergeNearTarget : AttackAction
{
    private const float TargetDistance = 3;

    /// <summary>Minimum distance from a wall.</summary>
    private const float WallMargin = 1.6f;

    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Target.OrNull() is not { State.IsDead: false } target) return;
        var (unit, (left, right)) = (attack.Unit, Terrain.FindWalls(attack.Unit));
        var direction = RandNumber.Random01() < 0.5f ? -1 : 1;
        var x = target.Position2D.X + direction * TargetDistance;
        if (x < left + WallMargin || x > right - WallMargin) x = target.Position2D.X - direction * TargetDistance;
        unit.SetPosition(unit.Transform.Position with { X = x });
        unit.SetFacingLeft(target.Position2D.X < x);
    }

    /// <summary>Turns the enemy to its target again, which may have passed it in the meantime.</summary>
    protected internal override void End(AttackRunner attack)
    {
        if (attack.Target.OrNull() is { State.IsDead: false } target) attack.Unit.SetFacingLeft(target.Position2D.X < attack.Unit.Position2D.X);
    }
}
