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
        if (LiveEvents.ExpeditionChallenge.Now is { } now)
            _lands.Show([.. now.Get(Loaders.EventExpeditionMapRewardData)!.Content.Maps.Index()],
                (cell, land) => cell.InitData(land.Item, isLight: land.Index % 2 == 0));
    }
}

/// <summary>Land in this list: its map, its guaranteed rewards and its random ones.</summary>
public sealed class EventExpeditionMapRewardElement : SceneComponent
{
    /// <summary>Row background, shown in every second row.</summary>
    [FromTemplate] private Image Band { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Map { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Rarity { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Always { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Perhaps { get; set; } = null!;

    public void InitData(EventExpeditionMapReward land, bool isLight)
    {
        Band.Enabled = isLight;
        var map = ItemRecords.Find(TypeResources.EventExpeditionMap, land.Id)!;
        Map.GenerateRewards([new Resource(TypeResources.EventExpeditionMap, land.Id, 1)], "");
        MapName.Content = map.Name;
        Rarity.Content = ItemHelper.GetRarityName(map.Rarity);
        Rarity.Color = ItemHelper.GetRarityColor(map.Rarity);
        Always.GenerateRewards(RewardLists.ConvertBonusGoldAndExpWithVip(land.Rewards));
        Perhaps.GenerateRewards(land.RandomRewards);
    }
}
