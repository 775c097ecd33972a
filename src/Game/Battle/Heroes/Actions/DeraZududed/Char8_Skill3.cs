namespace Eightfold;

/// <summary>DeraZududed's third skill: she leaps to the middle of all targets in range and drops on them.</summary>
public sealed class Char8_Skill3 : SequenceSkill
{
    /// <summary>Distance of the leap if there are no targets.</summary>
    private const float DefaultLeapDistance = 4;

    /// <summary>Maximum height above the lowest target at which she can land on a platform. She drops through higher platforms.</summary>
    private const float MaxLandingHeight = 1;

    private static readonly Curve LeapCurve = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    private static readonly Curve DropCurve = new(new Curve.Key(0, -1), new Curve.Key(2, -1));

    private float _lowestTargetY;

    protected override void OnEveryFrame()
    {
        // Drops through platforms above the targets.
        if (IsInProgress && CurrentStep.Interrupts == StepInterrupt.Ground && Hero.Position2D.Y > _lowestTargetY + MaxLandingHeight
            && Movement.DropThroughPlatform())
            Movement.AddForceOverTime(DropCurve, ForceAxis.Y);
        base.OnEveryFrame();
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry == CurrentAnimation && name == "jump")
            Movement.AddForceOverTime(LeapCurve, ForceAxis.X, State.IsFacingLeft, amplifier: GetLeapDistance() / AttackRunner.TotalDistance(LeapCurve));
    }

    private float GetLeapDistance()
    {
        var (minX, maxX) = (float.PositiveInfinity, float.NegativeInfinity);
        _lowestTargetY = float.PositiveInfinity;
        foreach (var target in TargetFinder.FindAhead(Hero, CurrentStep.TargetArea))
            (minX, maxX, _lowestTargetY) = (Math.Min(minX, target.Position2D.X), Math.Max(maxX, target.Position2D.X),
                Math.Min(_lowestTargetY, target.Position2D.Y));
        return maxX < minX ? DefaultLeapDistance : MathF.Abs((minX + maxX) / 2 - Hero.Position2D.X);
    }
}
