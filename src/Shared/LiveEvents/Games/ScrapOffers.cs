namespace Eightfold;

/// <summary>What the hungry chest wants to eat, and what it gives for that.</summary>
public sealed class ScrapOffers : SheetAsset<ScrapOffers>
{
    public List<ScrapOffer> Offers { get; private set; } = [];

    public ScrapOffer? this[int id] => Offers.Find(offer => offer.Id == id);

    protected override void LoadData(List<SheetRow> rows) => Offers = Sheet.Group(rows, "id").ConvertAll(offer => new ScrapOffer(offer));
}

public sealed class ScrapOffer(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    /// <summary>Of all that it takes; of gear, None stands for any.</summary>
    public RarityType Rarity { get; } = (RarityType)rows[0].Int("rarity");

    public bool IsRune { get; } = rows[0].Bool("is_rune");

    /// <summary>How many it takes at once.</summary>
    public int Places { get; } = rows[0].Int("number_rune") + rows[0].Int("number_equip") + rows[0].Int("number_weapon");

    public int Limit { get; } = rows[0].Int("limit_number");

    /// <summary>The last of these are made for a video.</summary>
    public int LimitVideos { get; } = rows[0].Int("limit_ads");

    /// <summary>So far the player must be with the smith.</summary>
    public int Point { get; } = rows[0].Int("point");

    /// <summary>A text key.</summary>
    public string Description { get; } = rows[0].String("description");

    public Money Cost { get; } = rows[0].Cost();

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];

    /// <summary>How the next exchange is made; null when there is none left.</summary>
    public PurchaseRoad? RoadOf(PlayerEventEnhanceScrap standing) =>
        standing.BoughtPack.Of(Id) is var made && made >= Limit ? null : made < Limit - LimitVideos ? PurchaseRoad.Money : PurchaseRoad.Video;

    /// <summary>The chest eats all of it, or nothing.</summary>
    /// <param name="points">How far the player is with the smith.</param>
    /// <param name="pieces">Their own numbers.</param>
    /// <param name="runes">One that is given twice stands here twice.</param>
    public Deal Feed(Buyer player, PlayerEventEnhanceScrap standing, long points, bool isVideo, IReadOnlyList<int> pieces, IReadOnlyList<int> runes)
    {
        if (RoadOf(standing) is not { } road || isVideo != (road == PurchaseRoad.Video) || points < Point) return LogicCode.INVALID_INPUT_DATA;
        if ((IsRune ? pieces : runes).Count > 0 || pieces.Count + runes.Count != Places || pieces.Distinct().Count() != pieces.Count)
            return LogicCode.INVALID_INPUT_DATA;
        var counted = Offering.Counted(TypeResources.Rune, runes.CountBy(rune => rune).ToDictionary());
        if (Offering.Of(player.Account, [.. pieces], counted) is not { } food) return LogicCode.ITEM_NOT_FOUND;
        if (!food.Pieces.All(piece => IsWanted(player.Rules.RarityOf(piece)))
            || !food.Things.All(rune => IsWanted(player.Rules.Find(rune.Type, rune.Id)?.Rarity ?? RarityType.None))) return LogicCode.INVALID_INPUT_DATA;
        return new Deal([Cost], () =>
        {
            food.UseUp(player.Account);
            standing.BoughtPack.Change(Id, 1);
        });
    }

    public bool IsWanted(RarityType rarity) => Rarity == RarityType.None || rarity == Rarity;
}
