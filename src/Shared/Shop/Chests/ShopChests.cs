namespace Eightfold;

/// <summary>Chests that players draw from, and the prices of the draws.</summary>
public sealed class ShopChests : SheetAsset<ShopChests>
{
    public List<ShopChest> Chests { get; } = [];

    public ShopChest? GetChest(int id) => Chests.Find(chest => chest.Id == id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) Chests.Add(new ShopChest(row));
    }
}

/// <summary>Chest that players draw from, with its prices.</summary>
public sealed class ShopChest(SheetRow row)
{
    public const int MultiDrawCount = 10;

    /// <summary>Weight in the draw for weapons of heroes on the wish list. All other weapons have 1.</summary>
    public const float WishListWeight = 3;

    private readonly List<Money> _singleDrawPrices = [row.Cost("first_single_"), row.Cost("single_")];
    private readonly List<Money> _multiDrawPrices = [row.Cost("first_multi_"), row.Cost("multi_")];

    public int Id { get; } = row.Int("id");

    /// <summary>Id of the chest's table in <see cref="LootTables"/>.</summary>
    public int LootTableId { get; } = row.Int("pack");

    /// <summary>Id of the loot table that replaces the regular one during the event with better chances.</summary>
    public int EventLootTableId { get; } = row.Int("pack_event");

    /// <summary>Seconds between two free draws, or between two draws for ads; 0 for a chest with neither.</summary>
    public int FreeDrawInterval { get; } = row.Int("free_time");

    /// <summary>Whether this is a golden chest. Otherwise it's a bronze one.</summary>
    public bool IsPremium { get; } = row.Bool("is_premium");

    public bool IsAffectedByWishList { get; } = row.Bool("is_affected_by_wish_list");

    /// <summary>Maximum number of draws for ads per day, without the VIP bonus; 0 for a chest without such draws.</summary>
    public int BaseMaxAdDraws { get; } = row.Int("ads_view_limit");

    /// <summary>Event during which the chest is available; null for a permanent one.</summary>
    public GameEventType? Event { get; } = row.String("event").Length > 0 ? row.Enum<GameEventType>("event") : null;

    /// <summary>Whether draws count as opened chests, for quests and events. Those of the lunar new year fair light rockets.</summary>
    public bool CountsAsChest => Event != GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA;

    /// <summary>Returns the possible prices of one draw or of a multiple draw. The first one that the player can afford applies.</summary>
    public IReadOnlyList<Money> GetAlternativePrices(bool isSingle) => isSingle ? _singleDrawPrices : _multiDrawPrices;

    /// <summary>Returns the seconds until the chest disappears; null for a permanent one.</summary>
    public long? SecondsLeft(PlayerContext player) =>
        Event is { } eventType ? Math.Max(0, (player.Events.GetRun(eventType)?.EndTime ?? 0) - player.Rules.Now) : null;

    /// <summary>Returns the seconds until the next draw that is free or paid for by watching an ad.</summary>
    public long SecondsToFreeDraw(PlayerContext player) =>
        Math.Clamp(player.Shop.NextFreeDrawTimes.GetValueOrDefault(Id) - player.Rules.Now, 0, FreeDrawInterval);

    /// <summary>Whether a single draw is currently free or available for watching an ad.</summary>
    public bool IsFreeOrForAd(PlayerContext player) => IsFree(player) || IsForAd(player);

    /// <summary>Whether a single draw is currently free.</summary>
    public bool IsFree(PlayerContext player) => FreeDrawInterval > 0 && BaseMaxAdDraws == 0 && SecondsToFreeDraw(player) == 0;

    /// <summary>Whether a single draw is currently available for watching an ad.</summary>
    public bool IsForAd(PlayerContext player) => RemainingAdDraws(player) > 0 && SecondsToFreeDraw(player) == 0;

    /// <summary>Returns the maximum number of draws for ads per day. The VIP level for watching ads can raise it.</summary>
    public int MaxAdDraws(PlayerContext player) => BaseMaxAdDraws == 0 ? 0
        : Math.Max(BaseMaxAdDraws, player.Rules.Get(AssetPaths.VipIaaData).GetLevelConfig(player.Info.VipIaaLevel)?.MaxChestAds ?? 0);

    public int RemainingAdDraws(PlayerContext player) => Math.Max(0, MaxAdDraws(player) - player.Shop.ChestAdsWatchedToday.GetValueOrDefault(Id));

    /// <summary>Records a draw that was free or paid for by watching an ad.</summary>
    public void RecordFreeDraw(PlayerContext player)
    {
        player.Shop.NextFreeDrawTimes[Id] = player.Rules.Now + FreeDrawInterval;
        if (BaseMaxAdDraws > 0) player.Shop.ChestAdsWatchedToday.ChangeCount(Id, 1);
    }

    /// <summary>Returns a function that calculates an item's weight within its rarity. Both the draw and the displayed chances use it.</summary>
    /// <param name="equipment">Item data, to find the hero that a weapon belongs to.</param>
    /// <param name="wishedWeight">Weight of weapons for heroes on the wish list.</param>
    public Func<WeightedResource, float> CreateWeightFunction(IReadOnlyCollection<int> wishListHeroIds, ItemRecords equipment,
        float wishedWeight = WishListWeight) =>
        IsAffectedByWishList ? item => item.Weight * (wishListHeroIds.Contains(equipment[item.Id]!.RequiredHeroId) ? wishedWeight : 1) : item => item.Weight;
}
