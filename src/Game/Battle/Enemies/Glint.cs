using System.Numerics;

namespace Eightfold;

/// <summary>
/// Light on what is about to strike, always the same time before it does. Until then its owner can be put off his blow;
/// from now on only by force.
/// </summary>
/// <param name="part">Of the figure: what will strike.</param>
internal sealed class Glint(float seconds, string effect, string part) : Cue
{
    /// <summary>How long before the first harm it comes.</summary>
    private const float Ahead = 20 / 60f;

    private bool _isSeen;
    private Lent _light;

    /// <summary>Null for a step that harms nobody.</summary>
    /// <param name="grip">Of a grab, which looks different: one has to go out of the way.</param>
    public static Glint? Of(AttackStep step, Skeleton figure, Grip? grip)
    {
        var first = float.PositiveInfinity;
        foreach (var (time, moment) in figure.Data?.Events(step.Animation) ?? [])
            if (step.Cues.Exists(cue => cue is Blow or Shot && cue.On == moment))
                first = Math.Min(first, time);
        if (first == float.PositiveInfinity) return null;
        var part = grip?.From ?? step.Cues.OfType<Shot>().FirstOrDefault()?.From ?? "weapon";
        return new Glint(first - Ahead, grip is null ? "effects/common/glint" : "effects/common/glint_grab", part);
    }

    protected internal override void Do(StrikePlayer strike)
    {
        // What follows a blow at once has no time for it.
        _isSeen = seconds <= 0;
        if (_isSeen) strike.IsCommitted = true;
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (!_isSeen && strike.Entry is { } entry && entry.Time >= seconds)
        {
            _isSeen = strike.IsCommitted = true;
            _light = new Lent(BattleFx.Instance.Play(effect, Place(strike.Unit), strike.Unit.State.FlipChar, strike.Unit.Color));
        }
        if (_light.Copy is { } light) light.Transform.Position = new Vector3(Place(strike.Unit), 0);
    }

    protected internal override void End(StrikePlayer strike) => _light = default;

    private Vector2 Place(BaseCharacterController unit) =>
        (unit.SkeletonAnimation.Part(part) ?? unit.SkeletonAnimation.Part("handFront"))?.Tip ?? unit.Middle;
}
