using System.Numerics;

namespace Eightfold;

/// <summary>The combo of a heavy weapon: something solid throws it back. Out of its last step one can strike the other way.</summary>
public sealed class BlockableAttack : BaseAttack
{
    /// <summary>How near something solid has to be, and where the blade meets it at the latest.</summary>
    private const float Reach = 4.1f, Blade = 2.4f;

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
        var (middle, ahead) = (Player.Middle, new Vector2(Movement.DirX, 0));
        var way = World.Collisions.Raycast(middle, ahead, Blade, out var wall, GameManager.LayerCheckHardSurface, triggers: false) ? wall.Distance : Blade;
        BattleFx.Instance.Hit(HitWeight.Light, middle + ahead * way, State.FlipChar, Color.White);
        Player.HitReaction.Rebound(Spine.PlayerView.AnimBlocked);
    }
}
