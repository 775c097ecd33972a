namespace Eightfold;

/// <summary>Names of a hero's animations. The defaults are the same for all heroes.</summary>
public class PlayerAnimationNames : AnimationNames
{
    public PlayerAnimationNames()
    {
        AnimsLightHit = ["hit_a", "hit_b", "hit_c"];
        (AnimSoftKnockBack, AnimHardKnockBack) = ("knock_back_a", "knock_back_b");
        (AnimKnockDownStart, AnimKnockDownEnd) = ("knock_down_a", "knock_down_b");
        (AnimStandUpFromFace, AnimStandUpFromBack) = ("stand_up_b", "stand_up_a");
    }

    /// <summary>Second idle animation, which plays after the hero has stood still for a while.</summary>
    public string SecondIdleAnim { get; set; } = "idle2";

    /// <summary>Animation for crouching; empty for heroes who can't crouch.</summary>
    public string CrouchAnim { get; set; } = "";

    /// <summary>Animation for stopping after a run.</summary>
    public string BrakeAnim { get; set; } = "run_end";

    /// <summary>Animation for changing direction during a run.</summary>
    public string RunTurnAnim { get; set; } = "run_turn";

    public string JumpStartAnim { get; set; } = "jump_start";

    public string JumpLoopAnim { get; set; } = "jump_loop";

    /// <summary>Animation for falling after a jump.</summary>
    public string JumpFallAnim { get; set; } = "jump_fall";

    public string JumpEndAnim { get; set; } = "jump_end";

    public string JumpEndHardAnim { get; set; } = "jump_end_hard";

    public string DoubleJumpStartAnim { get; set; } = "double_jump";

    public string DashAnim { get; set; } = "dash";

    /// <summary>Animation for a dash in the air; empty if it is the same as on the ground.</summary>
    public string DashAirAnim { get; set; } = "";

    /// <summary>Animation for the recoil after an obstacle has blocked the hero's attack.</summary>
    public string BlockedAnim { get; set; } = "blocked";

    /// <summary>Animation event at which an obstacle can block an attack.</summary>
    public string BlockEvent { get; set; } = "hitstop";

    /// <summary>Animation for being held in the fist of a giant enemy.</summary>
    public string HeldByGiantAnim { get; set; } = "";

    /// <summary>Animation for a death in the air.</summary>
    public string AirDeathAnim { get; set; } = "knock_back_b";

    /// <summary>Animation for landing after a death in the air.</summary>
    public string AirDeathLandingAnim { get; set; } = "knocked_landing";

    /// <summary>Animation for falling after an enemy has thrown the hero.</summary>
    public string ThrownFallAnim { get; set; } = "falling";

    public string LyingAnim { get; set; } = "lie";

    public string LyingHurtAnim { get; set; } = "lie_hurt";

    public string StandUpAnim { get; set; } = "stand_up_a";

    /// <summary>Whether an animation shows that the hero was interrupted. The slash effects of the last attack are hidden then.</summary>
    public bool IsInterruption(string name) =>
        name == AnimOnHardHit || name == AnimSoftKnockBack || name == AnimHardKnockBack || name == AnimKnockDownStart
        || name == AnimKnockDownEnd || name == AnimKnockUp || name == GrabbedAnim || name == StunnedAnim || name == HeldByGiantAnim
        || name == AnimStandUpFromBack || name == AnimStandUpFromFace;
}
