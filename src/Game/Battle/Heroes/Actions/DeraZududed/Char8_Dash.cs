namespace Eightfold;

/// <summary>DeraZududed goes like light. On the ground she brakes.</summary>
public sealed class Char8_Dash : BaseDash
{
    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (name == "end_dash" && PlayerState.IsDash && State.IsGrounded) Spine.SetAnimation(SpineController.MainTrack, "dash_end");
    }
}
