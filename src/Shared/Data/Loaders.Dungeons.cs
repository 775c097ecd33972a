/*
 * Maps daily dungeon and boss trial tables to the types they load as. Numbered placeholders in a
 * path take the lookup keys in order, dungeon before difficulty.
 */
namespace Eightfold;

public static partial class Loaders
{
    /// <summary>By dungeon and difficulty.</summary>
    public static readonly Loader<StageSpawn> DungeonSpawn = new("conf/daily_dungeon/stage_spawn/{0}_{1}");

    // Boss trials, by difficulty
    public static readonly Loader<EventData<EventBossTrialData>> EventTrialData = new("conf/event/event_trial_boss_battle_reward{0}");
    public static readonly Loader<EventData<StageSpawn>> EventTrialSpawn = new("conf/event/event_trial_boss_battle_spawn{0}");
    /// <summary>
    /// Neither shop path has a placeholder, so each shop has one table for all difficulties.
    /// </summary>
    public static readonly Loader<EventData<PurchaseData>> EventBossTrialShop = new("conf/boss_trial/shop/event_boss_trial_shop");
    public static readonly Loader<EventData<PurchaseData>> EventBossTrialServerShop = new("conf/boss_trial/shop/event_boss_trial_shop_server");
}
