using System.Numerics;

namespace Eightfold;

/// <summary>Combo of a heavy weapon. Walls and other solid obstacles block it. The player can turn the hero during the last step.</summary>
public sealed class BlockableAttack : BaseAttack
{
    /// <summary>Maximum distance to an obstacle that blocks the attack, and maximum distance at which the impact is shown.</summary>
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
        // Only a fully pushed stick turns the hero.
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
