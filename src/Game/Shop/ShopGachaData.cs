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

    /// <summary>The prices of one draw or of ten; the first is taken while there is enough of it.</summary>
    public IReadOnlyList<Money> GetCost(bool isSingle) => isSingle ? _singleCost : _multiCost;
}
