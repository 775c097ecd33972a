namespace Eightfold;

/// <summary>DeraZududed's dash. On the ground it ends with a braking animation.</summary>
public sealed class Char8_Dash : BaseDash
{
    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        if (name == "end_dash" && PlayerState.IsDashing && State.IsGrounded) Animator.SetAnimation(UnitAnimator.MainTrack, "dash_end");
    }
}
