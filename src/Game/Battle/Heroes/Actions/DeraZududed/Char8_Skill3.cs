using System.Numerics;

namespace Eightfold;

/// <summary>
/// DeraZududed's third skill: she leaps to the middle of the nearest targets and drops on them. If there is a hole in the
/// middle, she leaps to the nearest target.
/// </summary>
public sealed class Char8_Skill3 : SequenceSkill
{
    /// <summary>Distance of the leap if there are no targets.</summary>
    private const float DefaultLeapDistance = 4;

    /// <summary>Maximum distance between targets that she can hit together. She ignores targets further behind the nearest one.</summary>
    private const float MaxGroupWidth = 8;

    /// <summary>Height of the targets above which the leap has to be higher than usual.</summary>
    private const float MaxTargetHeight = 2.6f;

    private static readonly Curve LeapCurve = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    public override bool EndsAtTarget => true;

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
        var targets = TargetFinder.FindAhead(Hero, CurrentStep.TargetArea);
        var (nearest, farthest, lowestY) = (float.PositiveInfinity, float.NegativeInfinity, float.PositiveInfinity);
        foreach (var target in targets) nearest = Math.Min(nearest, GetDistanceAhead(target));
        foreach (var target in targets)
            if (GetDistanceAhead(target) is var distance && distance <= nearest + MaxGroupWidth)
                (farthest, lowestY) = (Math.Max(farthest, distance), Math.Min(lowestY, target.Position2D.Y));
        Movement.LandingY = lowestY;
        if (targets.Count == 0) return (DefaultLeapDistance, 0);
        var middle = (nearest + farthest) / 2;
        if (Holes.IsBelow(Hero.Middle + new Vector2(middle * Movement.FacingDirection, 0))) middle = nearest;
        return (MathF.Abs(middle), lowestY - Hero.Position2D.Y - MaxTargetHeight);
    }

    private float GetDistanceAhead(BaseCharacterController target) => (target.Position2D.X - Hero.Position2D.X) * Movement.FacingDirection;
}
