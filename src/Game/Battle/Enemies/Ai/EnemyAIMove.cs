namespace Eightfold;

/// <summary>How a mind sends its unit about.</summary>
public static class EnemyAIMove
{
    public enum Style
    {
        Run,
        Move,
    }

    /// <summary>Where to, and what is minded on the way.</summary>
    public enum Target
    {
        /// <summary>To whom it sees.</summary>
        Enemy,

        /// <summary>To whom it saw last.</summary>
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
