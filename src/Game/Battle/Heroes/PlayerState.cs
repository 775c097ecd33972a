namespace Eightfold;

/// <summary>What only heroes are about, beside the <see cref="BaseUnitState"/> of every unit.</summary>
public sealed class PlayerState
{
    /// <summary>A dash is under way, and nothing hurts the hero.</summary>
    public bool IsDash { get; set; }

    /// <summary>He crouches until he moves, strikes out of a dash or uses a skill.</summary>
    public bool IsSit { get; set; }

    public bool IsJumpLanded { get; set; }

    /// <summary>A skill goes round until its time is up.</summary>
    public bool IsSkillLoop { get; set; }

    /// <summary>He fights for the other side of an arena.</summary>
    public bool IsEnemy { get; set; }

    public bool Jumped { get; set; }

    public bool DoubleJumped { get; set; }

    /// <summary>He was moving when he jumped.</summary>
    public bool JumpedMove { get; set; }

    /// <summary>He takes part in the battle.</summary>
    public bool IsPlaying { get; set; }

    /// <summary>He appears, and can't be played yet.</summary>
    public bool IsShowPlayer { get; set; }
}
