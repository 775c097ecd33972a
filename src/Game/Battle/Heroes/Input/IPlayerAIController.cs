namespace Eightfold;

/// <summary>Plays a hero in place of a player.</summary>
public interface IPlayerAIController
{
    /// <summary>−1 to 1.</summary>
    float MoveInput { get; }

    bool IsAttack { get; }

    bool IsJump { get; }

    SkillInput SkillInput { get; }
}
