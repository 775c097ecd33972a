namespace Eightfold;

/// <summary>Offers of the hungry chest, which exchanges gear or runes for rewards.</summary>
public sealed class ScrapOffers : SheetAsset<ScrapOffers>
{
    public List<ScrapOffer> Offers { get; private set; } = [];

    public ScrapOffer? this[int id] => Offers.Find(offer => offer.Id == id);

    protected override void LoadData(List<SheetRow> rows) => Offers = Sheet.Group(rows, "id").ConvertAll(offer => new ScrapOffer(offer));
}

public sealed class ScrapOffer(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    /// <summary>Required rarity of each item; None accepts any gear.</summary>
    public RarityType RequiredRarity { get; } = (RarityType)rows[0].Int("rarity");

    public bool IsRune { get; } = rows[0].Bool("is_rune");

    /// <summary>Number of items per exchange.</summary>
    public int ItemCount { get; } = rows[0].Int("number_rune") + rows[0].Int("number_equip") + rows[0].Int("number_weapon");

    public int MaxExchanges { get; } = rows[0].Int("limit_number");

    /// <summary>Number of exchanges that cost an ad instead of money. They are the last ones before <see cref="MaxExchanges"/> is reached.</summary>
    public int MaxAdExchanges { get; } = rows[0].Int("limit_ads");

    /// <summary>Points in the forge event that are required for the offer.</summary>
    public int RequiredPoints { get; } = rows[0].Int("point");

    /// <summary>Text key.</summary>
    public string DescriptionKey { get; } = rows[0].String("description");

    public Money Cost { get; } = rows[0].Cost();

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];

    /// <summary>Returns the payment method of the next exchange; null if the limit is reached.</summary>
    public PaymentMethod? PaymentMethodOf(PlayerEventEnhanceScrap progress) =>
        progress.ExchangeCounts.GetValueOrDefault(Id) is var exchanges && exchanges >= MaxExchanges ? null : exchanges < MaxExchanges - MaxAdExchanges
            ? PaymentMethod.GameCurrency : PaymentMethod.Ad;

    /// <summary>Returns the price and effect of an exchange, or the reason for a refusal. The caller grants the rewards.</summary>
    /// <param name="points">The player's points in the forge event.</param>
    /// <param name="pieceUIds">Unique ids of the gear.</param>
    /// <param name="runeIds">Ids of the runes. An id is repeated if several runes of that kind are exchanged.</param>
    public AccountChange Exchange(PlayerContext player, PlayerEventEnhanceScrap progress, long points, bool isAd, IReadOnlyList<int> pieceUIds,
        IReadOnlyList<int> runeIds)
    {
        if (PaymentMethodOf(progress) is not { } method || isAd != (method == PaymentMethod.Ad) || points < RequiredPoints)
            return LogicCode.INVALID_INPUT_DATA;
        if ((IsRune ? pieceUIds : runeIds).Count > 0 || pieceUIds.Count + runeIds.Count != ItemCount || pieceUIds.Distinct().Count() != pieceUIds.Count)
            return LogicCode.INVALID_INPUT_DATA;
        var runeCounts = ConsumedItems.ToResources(ResourceType.Rune, runeIds.CountBy(rune => rune).ToDictionary());
        if (ConsumedItems.FindInBag(player.Account, [.. pieceUIds], runeCounts) is not { } items) return LogicCode.ITEM_NOT_FOUND;
        if (!items.Pieces.All(piece => AcceptsRarity(player.Rules.RarityOf(piece)))
            || !items.Resources.All(rune =>
                AcceptsRarity(player.Rules.Find(rune.Type, rune.Id)?.Rarity ?? RarityType.None)))
            return LogicCode.INVALID_INPUT_DATA;
        return new AccountChange(isAd ? [] : [Cost], () =>
        {
            items.Consume(player.Account);
            progress.ExchangeCounts.ChangeCount(Id, 1);
        });
    }

    public bool AcceptsRarity(RarityType rarity) => RequiredRarity == RarityType.None || rarity == RequiredRarity;
}
