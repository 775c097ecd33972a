namespace Eightfold;

/// <summary>DeraZududed's third skill: she leaps to the middle of all targets in range and drops on them.</summary>
public sealed class Char8_Skill3 : SequenceSkill
{
    /// <summary>Distance of the leap if there are no targets.</summary>
    private const float DefaultLeapDistance = 4;

    private static readonly Curve LeapCurve = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry == CurrentAnimation && name == "jump")
            Movement.AddForceOverTime(LeapCurve, ForceAxis.X, State.IsFacingLeft, amplifier: GetLeapDistance() / AttackRunner.TotalDistance(LeapCurve));
    }

    private float GetLeapDistance()
    {
        var (minX, maxX, lowestY) = (float.PositiveInfinity, float.NegativeInfinity, float.PositiveInfinity);
        foreach (var target in TargetFinder.FindAhead(Hero, CurrentStep.TargetArea))
            (minX, maxX, lowestY) = (Math.Min(minX, target.Position2D.X), Math.Max(maxX, target.Position2D.X), Math.Min(lowestY, target.Position2D.Y));
        Movement.LandingY = lowestY;
        return maxX < minX ? DefaultLeapDistance : MathF.Abs((minX + maxX) / 2 - Hero.Position2D.X);
    }
}
