/*
 * Ties the tables of expeditions to their paths; a path with placeholders leads to a table only
 * once its numbers are filled in.
 */
namespace Eightfold;

public static partial class Loaders
{
    /// <summary>By run and land.</summary>
    public static readonly Loader<StageSpawn> ExpeditionSpawn = new("conf/event_expedition_campaign/data_{0}/spawn/Expedition_{1}");

    /// <summary>
    /// The path doesn't name the run; EventData holds the content by the run's data id instead.
    /// </summary>
    public static readonly Loader<EventData<EventExpeditionMapRewards>> EventExpeditionMapRewardData = new("conf/event/event_expedition_map_reward");
    public static readonly Loader<EventData<EventPrice>> EventExpeditionRerollCostData = new("conf/event/event_expedition_reroll_cost");

    /// <summary>What a folded map turns out to be.</summary>
    public static readonly Loader<ItemRatePacks> ExpeditionRatePacks = new("conf/event_expedition/rate_pack");
}
