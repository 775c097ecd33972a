namespace Eightfold;

/// <summary>Alternatives to an enemy's entrance animation: the enemy fights immediately, or sleeps in view until its wave begins.</summary>
internal static class EnemyEntrances
{
    /// <summary>Skips the entrance, so that the enemy can fight immediately.</summary>
    public static void SkipEntrance(this EnemyController enemy)
    {
        enemy.Animator.PlayIdle();
        // Otherwise the enemy would first be seen in the pose in which its entrance begins.
        enemy.SkeletonAnimation.UpdatePose();
        enemy.SetAppearing(false);
    }

    /// <summary>Freezes the enemy. It is visible, but inactive and invulnerable.</summary>
    public static void FallAsleep(this EnemyController enemy)
    {
        if (enemy.SleepsStanding)
        {
            enemy.Animator.PlayIdle();
            enemy.SoundController.OrNull()?.StopAll();
        }
        enemy.SkeletonAnimation.UpdatePose();
        enemy.SkeletonAnimation.TimeScale = 0;
        enemy.SoundController.OrNull()?.Pause();
        enemy.SetAppearing(true);
        enemy.Statuses.Request(nameof(enemy.IsAppearing), UnitStatus.Invulnerable);
    }

    public static bool IsAsleep(this EnemyController enemy) => enemy.IsAppearing && enemy.SkeletonAnimation.TimeScale == 0;

    public static void Wake(this EnemyController enemy)
    {
        enemy.SkeletonAnimation.TimeScale = 1;
        enemy.SoundController.OrNull()?.Resume();
        if (enemy.SleepsStanding) enemy.SkipEntrance();
    }
}
