namespace Eightfold;

/// <summary>DeraZududed's third skill: she leaps to the middle of all targets in range and drops on them.</summary>
public sealed class Char8_Skill3 : SequenceSkill
{
    /// <summary>Distance of the leap if there are no targets.</summary>
    private const float DefaultLeapDistance = 4;

    /// <summary>Height of the targets above which the leap has to be higher than usual.</summary>
    private const float MaxTargetHeight = 2.6f;

    private static readonly Curve LeapCurve = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation || name != "jump") return;
        var (distance, addedHeight) = FindLeap();
        Movement.AddForceOverTime(LeapCurve, ForceAxis.X, State.IsFacingLeft, amplifier: distance / AttackRunner.TotalDistance(LeapCurve));
        if (addedHeight > 0) Movement.AddForceOverTime(LeapCurve, ForceAxis.Y, amplifier: addedHeight / AttackRunner.TotalDistance(LeapCurve));
    }

    private (float Distance, float AddedHeight) FindLeap()
    {
        var (minX, maxX, lowestY) = (float.PositiveInfinity, float.NegativeInfinity, float.PositiveInfinity);
        foreach (var target in TargetFinder.FindAhead(Hero, CurrentStep.TargetArea))
            (minX, maxX, lowestY) = (Math.Min(minX, target.Position2D.X), Math.Max(maxX, target.Position2D.X), Math.Min(lowestY, target.Position2D.Y));
        Movement.LandingY = lowestY;
        return maxX < minX
            ? (DefaultLeapDistance, 0)
            : (MathF.Abs((minX + maxX) / 2 - Hero.Position2D.X), lowestY - Hero.Position2D.Y - MaxTargetHeight);
    }
}
