namespace Eightfold;

/// <summary>State that only heroes have, in addition to the <see cref="UnitState"/> of every unit.</summary>
public sealed class PlayerState
{
    /// <summary>Whether the hero is dashing. Meanwhile, the hero takes no damage.</summary>
    public bool IsDashing { get; set; }

    /// <summary>Whether the hero is crouching. A movement, a dash attack or a skill ends this.</summary>
    public bool IsCrouching { get; set; }

    /// <summary>Whether the hero has landed since the last jump.</summary>
    public bool HasLanded { get; set; }

    public bool IsLoopingSkill { get; set; }

    /// <summary>Whether the hero belongs to the player's opponent in the arena.</summary>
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
