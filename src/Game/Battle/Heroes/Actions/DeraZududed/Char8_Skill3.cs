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
        if (targets.Count == 0) return (DefaultLeapDistance, 0);
        var nearest = targets.MinBy(target => target.Position2D.X * Movement.FacingDirection)!.Position2D;
        var group = targets.Select(static target => target.Position2D).Where(position => MathF.Abs(position.X - nearest.X) <= MaxGroupWidth).ToList();
        var (minX, maxX) = (group.Min(static position => position.X), group.Max(static position => position.X));
        var landing = new Vector2((minX + maxX) / 2, group.Min(static position => position.Y));
        if (Holes.IsBelow(landing + Vector2.UnitY)) landing = nearest;
        Movement.LandingY = landing.Y;
        return (MathF.Abs(landing.X - Hero.Position2D.X), landing.Y - Hero.Position2D.Y - MaxTargetHeight);
    }
}
