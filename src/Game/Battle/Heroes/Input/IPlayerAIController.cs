namespace Eightfold;

/// <summary>Input for a hero that comes from an AI instead of the player.</summary>
public interface IPlayerAIController
{
    /// <summary>From −1 (left) to 1 (right).</summary>
    float MoveInput { get; }

    bool IsAttack { get; }

    bool IsJump { get; }

    SkillInput SkillInput { get; }
}
