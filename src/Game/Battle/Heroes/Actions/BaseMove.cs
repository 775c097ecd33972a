namespace Eightfold;

/// <summary>Horizontal movement by input. The hero leaves a trail while running.</summary>
public class BaseMove : BaseAction
{
    private float _speed;
    private HeroTrail _runTrail = null!;

    /// <summary>Trail that the hero leaves while running.</summary>
    public string RunTrailEffect { get; set; } = "";

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        _runTrail = new HeroTrail(hero, Transform, hero.PlayerHero.GetEffectPath(RunTrailEffect));
    }

    /// <param name="speed">Movement input, from −1 (left) to 1 (right); 0 to stand still.</param>
    public void Execute(float speed)
    {
        _speed = speed;
        Execute();
    }

    public override bool Execute()
    {
        if (Hero.Statuses.Has(UnitStatus.Rooted) || State.IsDashAttacking) return false;
        Movement.SetInputDirection(_speed);
        return true;
    }

    protected internal override void OnAnimationStart(TrackEntry entry)
    {
        if (entry.Name == Animator.Names.RunAnim) _runTrail.Begin();
    }

    protected internal override void OnAnimationEnd(TrackEntry entry)
    {
        if (entry.Name == Animator.Names.RunAnim) _runTrail.End();
    }
}
