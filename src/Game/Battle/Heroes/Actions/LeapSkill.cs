namespace Eightfold;

/// <summary>Skill that leaps up, then slams down on the ground. Platforms above both hero and target don't stop the slam.</summary>
public class LeapSkill : ActiveSkill
{
    /// <summary>Vertical velocity of the slam in units per fixed step, over time in seconds.</summary>
    private static readonly Curve SlamCurve = new(new Curve.Key(0, -0.1f), new Curve.Key(0.08f, -0.62f));

    /// <summary>Vertical velocity of the leap in units per fixed step, over time in seconds.</summary>
    public Curve LeapCurve { get; set; } = new(new Curve.Key(0, 0.3f), new Curve.Key(0.2f, 0.3f));

    protected override void Play()
    {
        PlayStep(Steps[0]);
        if (AttackRunner.Target.OrNull() is { } target) Movement.MaxPlatformY = Math.Max(Hero.Position2D.Y, target.Position2D.Y) + MaxLandingHeight;
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation) return;
        if (name == "jump") Movement.AddForceOverTime(LeapCurve, ForceAxis.Y);
        else if (name == "fall") Movement.AddForceUntilCleared(SlamCurve, ForceAxis.Y);
    }

    protected override void FinishSkill()
    {
        // Landing normally ends the slam. Over a hole, the hero would keep this speed for ever.
        if (IsInProgress) Movement.RemoveForces(ForceAxis.Y);
        base.FinishSkill();
    }
}
