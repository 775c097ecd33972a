namespace Eightfold;

/// <summary>
/// Light on what is about to strike, always the same time before it does. Until then its owner can be put off his blow;
/// from now on only by force.
/// </summary>
internal sealed class Glint(float seconds, string effect) : Cue
{
    /// <summary>How long before the first harm it comes.</summary>
    private const float Ahead = 20 / 60f;

    private bool _isSeen;

    /// <summary>Null for a step that harms nobody.</summary>
    /// <param name="isGrab">It looks different: one has to go out of the way.</param>
    public static Glint? Of(AttackStep step, Skeleton figure, bool isGrab)
    {
        var first = float.PositiveInfinity;
        foreach (var (time, moment) in figure.Data?.Events(step.Animation) ?? [])
            if (step.Cues.Exists(cue => cue is Blow or Shot && cue.On == moment))
                first = Math.Min(first, time);
        return first < float.PositiveInfinity ? new Glint(first - Ahead, isGrab ? "effects/common/glint_grab" : "effects/common/glint") : null;
    }

    protected internal override void Do(StrikePlayer strike)
    {
        // What follows a blow at once has no time for it.
        _isSeen = seconds <= 0;
        if (_isSeen) strike.IsCommitted = true;
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (_isSeen || strike.Entry is not { } entry || entry.Time < seconds) return;
        _isSeen = strike.IsCommitted = true;
        var unit = strike.Unit;
        var place = (unit.SkeletonAnimation.Part("weapon") ?? unit.SkeletonAnimation.Part("handFront"))?.Tip ?? unit.Middle;
        BattleFx.Instance.Play(effect, place, unit.State.FlipChar, unit.Color).Transform.SetParent(unit.Transform);
    }
}
