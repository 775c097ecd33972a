namespace Eightfold;

/// <summary>How somebody of a wave is there: at once, or asleep until his turn comes.</summary>
internal static class EnemyEntrances
{
    /// <summary>They climb out of the ground otherwise. Everybody else begins his entrance as something that one takes for a thing.</summary>
    private static readonly HashSet<EnemyIdEnum> OutOfNowhere =
    [
        EnemyIdEnum.Walker, EnemyIdEnum.Runner, EnemyIdEnum.Flyer, EnemyIdEnum.Sword, EnemyIdEnum.Exploder,
        EnemyIdEnum.Witch, EnemyIdEnum.HellDog, EnemyIdEnum.ArmoredSoul, EnemyIdEnum.Centaur,
    ];

    /// <summary>It stands there and can be fought.</summary>
    public static void Stand(this EnemyController enemy)
    {
        enemy.SpineController.SetAnimIdle();
        enemy.SetShowTime(false);
    }

    /// <summary>It is seen and does nothing, and nothing hurts it.</summary>
    public static void FallAsleep(this EnemyController enemy)
    {
        if (IsOutOfNowhere(enemy)) enemy.SpineController.SetAnimIdle();
        enemy.SkeletonAnimation.ApplyNow();
        enemy.SkeletonAnimation.TimeScale = 0;
        enemy.SoundController.OrNull()?.PauseAudio();
        enemy.SetShowTime(true);
        enemy.Holds.Request(nameof(enemy.IsShowTime), Hold.Unhurtable);
    }

    public static bool IsAsleep(this EnemyController enemy) => enemy.IsShowTime && enemy.SkeletonAnimation.TimeScale == 0;

    public static void Wake(this EnemyController enemy)
    {
        enemy.SkeletonAnimation.TimeScale = 1;
        enemy.SoundController.OrNull()?.UnPauseAudio();
        if (IsOutOfNowhere(enemy)) enemy.Stand();
    }

    private static bool IsOutOfNowhere(EnemyController enemy) => OutOfNowhere.Contains((EnemyIdEnum)enemy.Id);
}
