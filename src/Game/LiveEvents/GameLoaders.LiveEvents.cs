/*
 * Declares one shared loader per live-event config, each tied to its path when the class is
 * initialized.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<EventTrialBossUnlockData> EventTrialBossUnlockData = new("conf/event/event_trial_boss_unlock");
    public static readonly Loader<WeeklyShopUnlockData> WeeklyShopUnlockData = new("conf/event/event_weekly_shop_unlock");
    /// <summary>
    /// Non-generic, so unlike the two above, its declaration names no data type.
    /// </summary>
    public static readonly Loader EventPetBingoConfig = new("conf/event/pet_bingo_config");
    public static readonly Loader EventPetBingoQuest = new("conf/event/pet_bingo_quest");
}
