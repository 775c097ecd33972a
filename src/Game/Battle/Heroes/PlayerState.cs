namespace Eightfold;

/// <summary>State that only heroes have, in addition to the <see cref="UnitState"/> of every unit.</summary>
public sealed class PlayerState
{
    /// <summary>Whether the hero is dashing. Meanwhile, the hero takes no damage. A jump ends this state at once.</summary>
    public bool IsDashing { get; set; }

    /// <summary>Whether the hero is crouching. A movement, a dash attack or a skill ends this.</summary>
    public bool IsCrouching { get; set; }

    /// <summary>Whether the hero has landed since the last jump.</summary>
    public bool HasLanded { get; set; }

    /// <summary>Whether a skill is in progress that <see cref="SkillController"/> has to end. No skill sets this yet.</summary>
    public bool IsLoopingSkill { get; set; }

    /// <summary>
    /// Whether the hero belongs to an opponent who isn't a bot. No battle mode has such opponents yet; for all others, see
    /// <see cref="PlayerController.IsBot"/>.
    /// </summary>
    public bool IsOpponent { get; set; }

    public bool HasJumped { get; set; }

    public bool HasDoubleJumped { get; set; }

    /// <summary>Whether the hero was moving when the jump began.</summary>
    public bool WasMovingAtJump { get; set; }

    /// <summary>Whether the hero takes part in the battle.</summary>
    public bool IsInBattle { get; set; }

    /// <summary>Whether the appearance animation is playing. The hero can't be controlled until it ends.</summary>
    public bool IsAppearing { get; set; }
}
