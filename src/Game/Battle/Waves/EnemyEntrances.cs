namespace Eightfold;

/// <summary>Alternatives to an enemy's entrance animation: the enemy fights immediately, or sleeps in view until its wave begins.</summary>
internal static class EnemyEntrances
{
    /// <summary>
    /// Enemies whose entrance animation climbs out of the ground. They sleep standing in their idle pose. All others
    /// sleep in the first frame of their entrance animation, in which they look like an object.
    /// </summary>
    private static readonly HashSet<EnemyIdEnum> StandingSleepers =
    [
        EnemyIdEnum.Walker, EnemyIdEnum.Runner, EnemyIdEnum.Flyer, EnemyIdEnum.Sword, EnemyIdEnum.Exploder,
        EnemyIdEnum.Witch, EnemyIdEnum.HellDog, EnemyIdEnum.ArmoredSoul, EnemyIdEnum.Centaur,
    ];

    /// <summary>Skips the entrance, so that the enemy can fight immediately.</summary>
    public static void SkipEntrance(this EnemyController enemy)
    {
        enemy.Animator.PlayIdle();
        enemy.SetAppearing(false);
    }

    /// <summary>Freezes the enemy. It is visible, but inactive and invulnerable.</summary>
    public static void FallAsleep(this EnemyController enemy)
    {
        if (SleepsStanding(enemy)) enemy.Animator.PlayIdle();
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
        if (SleepsStanding(enemy)) enemy.SkipEntrance();
    }

    private static bool SleepsStanding(EnemyController enemy) => StandingSleepers.Contains((EnemyIdEnum)enemy.Id);
}
