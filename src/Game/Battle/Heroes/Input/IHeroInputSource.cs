namespace Eightfold;

/// <summary>Input for a hero that comes from an AI instead of the player.</summary>
public interface IHeroInputSource
{
    /// <summary>Horizontal movement input, from −1 (left) to 1 (right).</summary>
    float MoveInput { get; }

    bool IsAttackRequested { get; }

    bool IsJumpRequested { get; }

    SkillInput SkillInput { get; }
}
