namespace Eightfold;

/// <summary>Names of a unit's animations. Empty for an animation that the unit doesn't have. Belongs on the object of the skeleton.</summary>
public class AnimationNames : SceneComponent
{
    public string IdleAnim { get; set; } = "idle";

    public string WalkAnim { get; set; } = "walk";

    public string RunAnim { get; set; } = "run";

    public string AnimAppear { get; set; } = "appear";

    /// <summary>Further animations that follow <see cref="AnimAppear"/>.</summary>
    public string[] AnimsAfterAppear { get; set; } = [];

    public string AnimReborn { get; set; } = "reborn";

    public string AnimDie { get; set; } = "die";

    /// <summary>Death animation while running.</summary>
    public string AnimRunningDeath { get; set; } = "";

    /// <summary>Animations of light hits. One is chosen at random.</summary>
    public string[] AnimsLightHit { get; set; } = ["hit_a", "hit_b"];

    public string AnimOnHardHit { get; set; } = "hard_hit";

    public string AnimSoftKnockBack { get; set; } = "knock_back";

    public string AnimHardKnockBack { get; set; } = "knock_back";

    public string AnimKnockUp { get; set; } = "knock_up";

    public string AnimKnockDownStart { get; set; } = "knock_down";

    public string AnimKnockDownEnd { get; set; } = "";

    public string AnimFallEnd { get; set; } = "fall_end";

    /// <summary>Animation for getting up after a knockdown, when the unit lies on its face.</summary>
    public string AnimStandUpFromFace { get; set; } = "stand_up";

    /// <summary>Animation for getting up after other falls, when the unit lies on its back.</summary>
    public string AnimStandUpFromBack { get; set; } = "stand_up";

    public string GrabbedAnim { get; set; } = "grabbed";

    public string StunnedAnim { get; set; } = "stunned";

    /// <summary>Animations of the phases of a jump.</summary>
    public string[] JumpAnims { get; set; } = [];
}
