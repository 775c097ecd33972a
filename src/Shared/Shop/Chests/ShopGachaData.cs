namespace Eightfold;

/// <summary>The chests that are drawn from, and what a draw costs.</summary>
public sealed class ShopGachaData : SheetAsset<ShopGachaData>
{
    public List<ShopGachaPack> Packs { get; } = [];

    public ShopGachaPack? GetShopGachaPack(int id) => Packs.Find(pack => pack.Id == id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) Packs.Add(new ShopGachaPack(row));
    }
}

public sealed class ShopGachaPack(SheetRow row)
{
    /// <summary>How many a draw of many is.</summary>
    public const int Many = 10;

    /// <summary>A weapon of a wished hero comes as often as so many of others.</summary>
    public const float WishedWeight = 3;

    private readonly List<Money> _singleCost = [row.Cost("first_single_"), row.Cost("single_")];
    private readonly List<Money> _multiCost = [row.Cost("first_multi_"), row.Cost("multi_")];

    public int Id { get; } = row.Int("id");

    /// <summary>What can come out, see <see cref="ItemRatePacks"/>.</summary>
    public int Pack { get; } = row.Int("pack");

    /// <summary>The same while the event of better luck runs.</summary>
    public int PackEvent { get; } = row.Int("pack_event");

    /// <summary>Seconds between two free draws, or between two for an advert; 0 for a chest without.</summary>
    public int FreeTime { get; } = row.Int("free_time");

    public bool IsPremium { get; } = row.Bool("is_premium");

    public bool IsEffectByWishList { get; } = row.Bool("is_affected_by_wish_list");

    /// <summary>Draws for an advert in a day.</summary>
    public int LimitWatch { get; } = row.Int("ads_view_limit");

    /// <summary>The chest is only there while it runs; null for one that stays.</summary>
    public GameEventType? Event { get; } = row.String("event").Length > 0 ? row.Enum<GameEventType>("event") : null;

    /// <summary>The prices of one draw or of ten; the first is taken while there is enough of it.</summary>
    public IReadOnlyList<Money> GetCost(bool isSingle) => isSingle ? _singleCost : _multiCost;

    /// <summary>Seconds until it is taken away; null for one that stays.</summary>
    public long? TimeLeft(Buyer buyer) => Event is { } live ? Math.Max(0, (buyer.Events.GetEventTime(live)?.EndTime ?? 0) - buyer.Rules.Now) : null;

    /// <summary>Seconds until one draw costs nothing again, or only a video.</summary>
    public long UntilGift(Buyer buyer) => Math.Clamp(buyer.Shop.ActiveFreeTimeGacha.GetValueOrDefault(Id) - buyer.Rules.Now, 0, FreeTime);

    /// <summary>One draw costs neither key nor gems now.</summary>
    public bool IsGift(Buyer buyer) => IsFree(buyer) || IsForVideo(buyer);

    /// <summary>One draw costs nothing now.</summary>
    public bool IsFree(Buyer buyer) => FreeTime > 0 && LimitWatch == 0 && UntilGift(buyer) == 0;

    /// <summary>One draw costs a video now.</summary>
    public bool IsForVideo(Buyer buyer) => VideosLeft(buyer) > 0 && UntilGift(buyer) == 0;

    /// <summary>Who has watched many adverts may draw for more of them.</summary>
    public int Videos(Buyer buyer) => LimitWatch == 0 ? 0
        : Math.Max(LimitWatch, buyer.Rules.Get(Loaders.VipIaaData).GetVipConfigData(buyer.Info.VipIaaLevel)?.BonusGachaViewAds ?? 0);

    public int VideosLeft(Buyer buyer) => Math.Max(0, Videos(buyer) - buyer.Shop.AdsViewLimit.Of(Id));

    /// <summary>Notes a draw that was given away.</summary>
    public void BookGift(Buyer buyer)
    {
        buyer.Shop.ActiveFreeTimeGacha[Id] = buyer.Rules.Now + FreeTime;
        if (LimitWatch > 0) buyer.Shop.AdsViewLimit.Change(Id, 1);
    }

    /// <summary>How much luck each thing has among those of its grade. What is shown to players and what is drawn both ask here.</summary>
    /// <param name="equipment">Tells whose weapon each is.</param>
    /// <param name="wishedWeight">Of what was wished, where it is another one than usual.</param>
    public Func<DataResourceWithRate, float> Luck(IReadOnlyCollection<int> wishes, ItemRecords equipment, float wishedWeight = WishedWeight) =>
        IsEffectByWishList ? thing => thing.Rate * (wishes.Contains(equipment[thing.Id]!.HeroLimit) ? wishedWeight : 1) : thing => thing.Rate;
}
