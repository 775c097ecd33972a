namespace Eightfold;

public static partial class AssetPaths
{
    /// <summary>Waves of an expedition. The placeholders are the data id of the event's run and the id of the destination.</summary>
    public static readonly AssetPath<StageSpawn> ExpeditionSpawn = new("conf/event_expedition_campaign/data_{0}/spawn/Expedition_{1}");

    public static readonly AssetPath<EventData<ExpeditionDestinations>> ExpeditionDestinations = new("conf/event/event_expedition_map_reward");
    public static readonly AssetPath<EventData<EventPrice>> ExpeditionRerollPrice = new("conf/event/event_expedition_reroll_cost");

    /// <summary>Loot tables for maps with a random destination.</summary>
    public static readonly AssetPath<LootTables> ExpeditionMapLootTables = new("conf/event_expedition/rate_pack");
}
