/*
 * Ties live event sheets to their paths under conf/event; the entries with a type argument also
 * name the class that belongs to the sheet.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath<EventTrialBossUnlockData> EventTrialBossUnlockData = new("conf/event/event_trial_boss_unlock");
    public static readonly AssetPath<WeeklyShopUnlockData> WeeklyShopUnlockData = new("conf/event/event_weekly_shop_unlock");
    public static readonly AssetPath EventPetBingoConfig = new("conf/event/pet_bingo_config");
    public static readonly AssetPath PetBingoEventQuests = new("conf/event/pet_bingo_quest");
}
