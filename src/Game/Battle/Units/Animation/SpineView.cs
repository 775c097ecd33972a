namespace Eightfold;

/// <summary>
/// What a unit's animations are called; it stands beside the skeleton. A unit that lacks one has an empty name here.
/// </summary>
public class SpineView : SceneComponent
{
    public string IdleAnim { get; set; } = "idle";

    public string WalkAnim { get; set; } = "walk";

    public string RunAnim { get; set; } = "run";

    public string AnimAppear { get; set; } = "appear";

    /// <summary>What its entrance goes on with.</summary>
    public string[] AnimsAppearFurther { get; set; } = [];

    public string AnimReborn { get; set; } = "reborn";

    public string AnimDie { get; set; } = "die";

    /// <summary>When it dies running.</summary>
    public string AnimDie2 { get; set; } = "";

    /// <summary>One is drawn for each light hit.</summary>
    public string[] AnimOnHitArray { get; set; } = ["hit_a", "hit_b"];

    public string AnimOnHardHit { get; set; } = "hard_hit";

    public string AnimSoftKnockBack { get; set; } = "knock_back";

    public string AnimHardKnockBack { get; set; } = "knock_back";

    public string AnimKnockUp { get; set; } = "knock_up";

    public string AnimKnockDownStart { get; set; } = "knock_down";

    public string AnimKnockDownEnd { get; set; } = "";

    public string AnimFallEnd { get; set; } = "fall_end";

    /// <summary>After a knock-down, which ends on the face.</summary>
    public string AnimStandUp_Up { get; set; } = "stand_up";

    /// <summary>After other falls, which end on the back.</summary>
    public string AnimStandUp_Down { get; set; } = "stand_up";

    public string Grabbed { get; set; } = "grabbed";

    public string Stunned { get; set; } = "stunned";

    /// <summary>The phases of a jump.</summary>
    public string[] Jump { get; set; } = [];
}
