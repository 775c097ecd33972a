namespace Eightfold;

/// <summary>Whom a question of a mind is about.</summary>
public static class EnemyAICondition
{
    public enum Type
    {
        Allied,
        Enemy,
        Self,
    }

    /// <summary>Which of them.</summary>
    public enum TypeCondition
    {
        None,
        Nearest,
        Farthest,
        LowestHp,
        HighestHp,
    }
}
