namespace Eightfold;

/// <summary>State that only heroes have, in addition to the <see cref="BaseUnitState"/> of every unit.</summary>
public sealed class PlayerState
{
    /// <summary>A dashing hero takes no damage.</summary>
    public bool IsDash { get; set; }

    /// <summary>Whether the hero is crouching. A movement, a dash attack or a skill ends this.</summary>
    public bool IsSit { get; set; }

    /// <summary>Whether the hero has landed since the last jump.</summary>
    public bool IsJumpLanded { get; set; }

    public bool IsSkillLoop { get; set; }

    /// <summary>Whether the hero belongs to the player's opponent in the arena.</summary>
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
