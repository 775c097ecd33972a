namespace Eightfold;

/// <summary>
/// Rezidu's first skill: she slides ahead until she hits a target or the duration is over. A high kick and shots from
/// both guns follow.
/// </summary>
public sealed class Char1_Skill1 : ActiveSkill
{
    /// <summary>Remaining seconds of the slide; 0 if she isn't sliding.</summary>
    private float _remainingSlideSeconds;

    protected override void Play() => PlayStep(Steps[0]);

    protected override void OnHit()
    {
        base.OnHit();
        if (_remainingSlideSeconds > 0) Kick();
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation || name != "dash") return;
        _remainingSlideSeconds = Duration;
        Movement.AddForceOverTime(new Curve(new Curve.Key(0, 0.6f), new Curve.Key(Duration, 0)), ForceAxis.X, State.IsFacingLeft);
    }

    protected override void OnEveryFrame()
    {
        if (_remainingSlideSeconds > 0 && (_remainingSlideSeconds -= World.Time.Delta) <= 0) Kick();
    }

    protected override void FinishSkill()
    {
        _remainingSlideSeconds = 0;
        base.FinishSkill();
    }

    private void Kick()
    {
        _remainingSlideSeconds = 0;
        Movement.StopWithForces(ForceAxis.X);
        PlayStep(Steps[1]);
    }
}
