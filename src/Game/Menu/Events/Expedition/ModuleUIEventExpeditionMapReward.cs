/*
 * Builds one row per expedition land each time the popup is shown, from the destination table that
 * applies to the running expedition challenge. OnCreated prepares the cell list that OnShow fills,
 * and each row then looks up its own map record and rewards.
 */
namespace Eightfold;

/// <summary>Popup that lists the expedition lands with their rewards.</summary>
public sealed class ModuleUIEventExpeditionMapReward : UnanimatedPanel
{
    private CellList<ExpeditionLandRow> _landRows = null!;

    [FromTemplate] private Template LandTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lands { get; set; } = null!;

    protected override void OnCreated() => _landRows = new CellList<ExpeditionLandRow>(LandTemplate, Lands);

    protected override void OnShow()
    {
        // Without an active run the rows are left untouched. Index pairs each land with its
        // position from 0, so the first, third and fifth rows get a background.
        if (LiveEvents.ExpeditionChallenge.ActiveContext is { } context)
            _landRows.Show([.. context.Get(AssetPaths.ExpeditionDestinations)!.Content.Destinations.Index()],
                (cell, land) => cell.InitData(land.Item, hasBackground: land.Index % 2 == 0));
    }
}

/// <summary>Expedition land with its map, its guaranteed rewards and its random ones.</summary>
public sealed class ExpeditionLandRow : SceneComponent
{
    /// <summary>Row background, shown in every second row.</summary>
    [FromTemplate] private Image RowBackground { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Map { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Rarity { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards GuaranteedRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards RandomRewards { get; set; } = null!;

    public void InitData(ExpeditionDestination land, bool hasBackground)
    {
        RowBackground.Enabled = hasBackground;
        // A land shares its id with the map that leads there, so each land needs an item record
        // under that id, or reading the name below fails.
        var map = ItemRecords.Find(ResourceType.EventExpeditionMap, land.Id)!;
        Map.ShowRewards([new Resource(ResourceType.EventExpeditionMap, land.Id, 1)], "");
        MapName.Content = map.Name;
        Rarity.Content = ItemHelper.GetRarityName(map.Rarity);
        Rarity.Color = ItemHelper.GetRarityColor(map.Rarity);
        // The VIP bonus goes into the guaranteed rewards only, as on the expedition start page, so
        // both places list the same amounts.
        GuaranteedRewards.ShowRewards(RewardHelper.AddVipBonus(land.Rewards));
        RandomRewards.ShowRewards(land.RandomRewards);
    }
}
