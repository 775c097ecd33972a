namespace Eightfold;

/// <summary>Popup that lists the expedition lands with their rewards.</summary>
public sealed class ModuleUIEventExpeditionMapReward : ModuleNonAnimatorPanel
{
    private CellList<EventExpeditionMapRewardElement> _lands = null!;

    [FromTemplate] private Template ElementSample { get; set; } = null!;
    [FromTemplate] private Transform RectParent { get; set; } = null!;

    protected override void OnCreated() => _lands = new CellList<EventExpeditionMapRewardElement>(ElementSample, RectParent);

    protected override void OnShow()
    {
        if (LiveEvents.ExpeditionChallenge.ActiveContext is { } context)
            _lands.Show([.. context.Get(Loaders.EventExpeditionMapRewardData)!.Content.Destinations.Index()],
                (cell, land) => cell.InitData(land.Item, hasBackground: land.Index % 2 == 0));
    }
}

/// <summary>Expedition land with its map, its guaranteed rewards and its random ones.</summary>
public sealed class EventExpeditionMapRewardElement : SceneComponent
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
        var map = ItemRecords.Find(TypeResources.EventExpeditionMap, land.Id)!;
        Map.GenerateRewards([new Resource(TypeResources.EventExpeditionMap, land.Id, 1)], "");
        MapName.Content = map.Name;
        Rarity.Content = ItemHelper.GetRarityName(map.Rarity);
        Rarity.Color = ItemHelper.GetRarityColor(map.Rarity);
        GuaranteedRewards.GenerateRewards(RewardHelper.ConvertBonusGoldAndExpWithVip(land.Rewards));
        RandomRewards.GenerateRewards(land.RandomRewards);
    }
}
