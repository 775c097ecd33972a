namespace Eightfold;

/// <summary>Units that a condition of an enemy's AI can refer to.</summary>
public static class EnemyAICondition
{
    /// <summary>Unit that a condition refers to.</summary>
    public enum ConditionSubject
    {
        Allied,
        Enemy,
        Self,
    }

    /// <summary>Selects one of several units.</summary>
    public enum TargetSelection
    {
        None,
        Nearest,
        Farthest,
        LowestHp,
        HighestHp,
    }
}
