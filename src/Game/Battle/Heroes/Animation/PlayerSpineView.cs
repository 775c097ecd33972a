namespace Eightfold;

/// <summary>What the animations of a hero are called. All heroes share one set of them.</summary>
public class PlayerSpineView : SpineView
{
    public PlayerSpineView()
    {
        AnimOnHitArray = ["hit_a", "hit_b", "hit_c"];
        (AnimSoftKnockBack, AnimHardKnockBack) = ("knock_back_a", "knock_back_b");
        (AnimKnockDownStart, AnimKnockDownEnd) = ("knock_down_a", "knock_down_b");
        (AnimStandUp_Up, AnimStandUp_Down) = ("stand_up_b", "stand_up_a");
    }

    public string Idle2Anim { get; set; } = "idle2";

    /// <summary>For who can strike while he crouches.</summary>
    public string Sit { get; set; } = "";

    /// <summary>He stops, and needs a moment to stand.</summary>
    public string RunEndAnim { get; set; } = "run_end";

    /// <summary>He runs back the way he came.</summary>
    public string RunTurnAnim { get; set; } = "run_turn";

    public string JumpStartAnim { get; set; } = "jump_start";

    public string JumpLoopAnim { get; set; } = "jump_loop";

    /// <summary>On the way down.</summary>
    public string JumpFallAnim { get; set; } = "jump_fall";

    public string JumpEndAnim { get; set; } = "jump_end";

    public string JumpEndHardAnim { get; set; } = "jump_end_hard";

    public string DoubleJumpStartAnim { get; set; } = "double_jump";

    public string DashAnim { get; set; } = "dash";

    /// <summary>The same in the air, for whoever does it another way there.</summary>
    public string DashAirAnim { get; set; } = "";

    /// <summary>His blow met something solid.</summary>
    public string AnimBlocked { get; set; } = "blocked";

    /// <summary>The event of a blow at which something solid stops it.</summary>
    public string EventChangeToBlockAnim { get; set; } = "hitstop";

    /// <summary>In the fist of somebody much bigger.</summary>
    public string CaughtByBigguy { get; set; } = "";

    /// <summary>Killed in the air.</summary>
    public string AnimDieKnocked { get; set; } = "knock_back_b";

    /// <summary>And come down.</summary>
    public string AnimDieKnockedLanding { get; set; } = "knocked_landing";

    /// <summary>Thrown by an enemy.</summary>
    public string FallingAnimationName { get; set; } = "falling";

    public string LieAnimationName { get; set; } = "lie";

    public string LieGetHurtAnimationName { get; set; } = "lie_hurt";

    public string StandUpAnimationName { get; set; } = "stand_up_a";

    /// <summary>Whether an animation means that the hero was interrupted: what his blow left behind goes too.</summary>
    public bool CheckAnimWillRemoveLastVfx(string name) =>
        name == AnimOnHardHit || name == AnimSoftKnockBack || name == AnimHardKnockBack || name == AnimKnockDownStart
        || name == AnimKnockDownEnd || name == AnimKnockUp || name == Grabbed || name == Stunned || name == CaughtByBigguy
        || name == AnimStandUp_Down || name == AnimStandUp_Up;
}
