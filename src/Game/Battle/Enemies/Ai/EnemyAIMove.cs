namespace Eightfold;

/// <summary>Kinds of movement that an enemy's AI can order.</summary>
public static class EnemyAIMove
{
    public enum Style
    {
        Run,
        Move,
    }

    /// <summary>Destination, and the distance that is kept.</summary>
    public enum Target
    {
        /// <summary>The visible target.</summary>
        Enemy,

        /// <summary>The target that was last seen.</summary>
        LastEnemy,
        Patrol,
        KeepDistanceEnemy,
        FollowTarget,
        KeepMinDistanceAttack,
        MoveBackAfterColliderWall,
        KeepDistanceToUseSkill,
        KeepEnemyInDamageRange,
        Idle,
    }
}
