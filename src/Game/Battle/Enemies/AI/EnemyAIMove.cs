namespace Eightfold;

/// <summary>Kinds of movement that an enemy's AI can order.</summary>
public static class EnemyAIMove
{
    public enum Style
    {
        Run,
        Move,
    }

    /// <summary>Destination of a movement, or the distance that the enemy keeps.</summary>
    public enum Target
    {
        /// <summary>Approaches the target.</summary>
        Enemy,

        /// <summary>Same as <see cref="Enemy"/>.</summary>
        LastEnemy,

        /// <summary>Walks to and fro in the area that the enemy guards.</summary>
        Patrol,

        /// <summary>Keeps a distance, and retreats when the target comes too close.</summary>
        KeepDistanceEnemy,

        /// <summary>Same as <see cref="Enemy"/>.</summary>
        FollowTarget,

        /// <summary>Waits near the target, until the enemy may approach.</summary>
        KeepMinDistanceAttack,

        /// <summary>Same as <see cref="Enemy"/>.</summary>
        MoveBackAfterColliderWall,

        /// <summary>Same as <see cref="Enemy"/>.</summary>
        KeepDistanceToUseSkill,

        /// <summary>Same as <see cref="Enemy"/>.</summary>
        KeepEnemyInDamageRange,

        /// <summary>Stands still.</summary>
        Idle,
    }
}
