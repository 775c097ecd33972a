namespace Eightfold;

/// <summary>Skill that leaps up, then slams down on the target, through platforms above it.</summary>
public class LeapSkill : ActiveSkill
{
    /// <summary>Vertical velocity of the slam in units per fixed step, over time in seconds.</summary>
    private static readonly Curve SlamCurve = new(new Curve.Key(0, -0.1f), new Curve.Key(0.08f, -0.62f));

    /// <summary>
    /// Maximum height above the target at which the slam has its normal speed. From greater heights it is faster, so that
    /// the strike doesn't come too early.
    /// </summary>
    private const float MaxNormalSlamHeight = 5.5f;

    /// <summary>Vertical velocity of the leap in units per fixed step, over time in seconds.</summary>
    public Curve LeapCurve { get; set; } = new(new Curve.Key(0, 0.3f), new Curve.Key(0.2f, 0.3f));

    protected override void Play() => PlayStep(Steps[0]);

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation) return;
        if (name == "jump")
        {
            Movement.AddForceOverTime(LeapCurve, ForceAxis.Y);
            if (AttackRunner.Target.OrNull() is { } target) Movement.LandingY = GetLandingY(target);
        }
        else if (name == "fall")
        {
            var height = Hero.Position2D.Y - Movement.LandingY;
            Movement.AddForceUntilCleared(SlamCurve, ForceAxis.Y, amplifier: Math.Max(1, height / MaxNormalSlamHeight));
        }
    }

    protected override void FinishSkill()
    {
        // Landing normally ends the slam. Over a hole, the hero would keep this speed for ever.
        if (IsInProgress) Movement.RemoveForces(ForceAxis.Y);
        base.FinishSkill();
    }

    /// <summary>Returns the height at which the leap comes down. This isn't below the hero's ledge if the leap leads to an opponent on it.</summary>
    private float GetLandingY(BaseCharacterController target) =>
        AttackRunner.OpponentAhead.OrNull() is { } opponent && opponent != target
            ? Math.Max(Hero.Position2D.Y, target.Position2D.Y)
            : target.Position2D.Y;
}
