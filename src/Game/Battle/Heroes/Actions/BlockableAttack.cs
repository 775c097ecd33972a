using System.Numerics;

namespace Eightfold;

/// <summary>The combo of a heavy weapon: something solid throws it back. Out of its last step one can strike the other way.</summary>
public sealed class BlockableAttack : BaseAttack
{
    /// <summary>How near something solid has to be.</summary>
    private const float Reach = 1.2f;

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "start_rotate") Turn();
        else if (name == Spine.PlayerView.EventChangeToBlockAnim && Player.IsHardObjectNearFront(Reach)) BeBlocked();
    }

    private void Turn()
    {
        // Half a push of the stick isn't meant.
        var wish = Player.InputHandler.MoveInput;
        if (MathF.Abs(wish) == 1) Player.SetPlayerFlip(wish < 0);
    }

    private void BeBlocked()
    {
        Strikes.HideTrack();
        BattleFx.Instance.Hit(HitWeight.Light, Player.Position2D + new Vector2(Movement.DirX * Reach, 1.2f), State.FlipChar, Color.White);
        Player.HitReaction.Rebound(Spine.PlayerView.AnimBlocked);
    }
}
