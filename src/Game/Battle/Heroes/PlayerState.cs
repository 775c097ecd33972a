namespace Eightfold;

/// <summary>State that only heroes have, in addition to the <see cref="BaseUnitState"/> of every unit.</summary>
public sealed class PlayerState
{
    /// <summary>Whether the hero is dashing. A dashing hero can't be hurt.</summary>
    public bool IsDash { get; set; }

    /// <summary>Whether the hero is crouching. Moving, a dash attack or a skill ends it.</summary>
    public bool IsSit { get; set; }

    public bool IsJumpLanded { get; set; }

    /// <summary>Whether a looping skill is active.</summary>
    public bool IsSkillLoop { get; set; }

    /// <summary>Whether the hero belongs to the opponent in the arena.</summary>
    public bool IsEnemy { get; set; }

    public bool Jumped { get; set; }

    public bool DoubleJumped { get; set; }

    /// <summary>Whether the hero was moving when the jump began.</summary>
    public bool JumpedMove { get; set; }

    /// <summary>Whether the hero takes part in the battle.</summary>
    public bool IsPlaying { get; set; }

    /// <summary>Whether the appearance animation is playing. The hero can't be controlled until it ends.</summary>
    public bool IsShowPlayer { get; set; }
}
