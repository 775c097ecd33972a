using System.Globalization;

namespace Eightfold;

/// <summary>Pack in the shop or in an offer, with its price and content. <see cref="PaymentMethod"/> determines how the player pays.</summary>
public sealed class PurchasePack
{
    /// <param name="rows">The first row has all properties. Rewards can be in any of them.</param>
    internal PurchasePack(List<SheetRow> rows)
    {
        var row = rows[0];
        (Id, GroupId) = (row.Int("id"), row.Int("group"));
        (NameKey, DescriptionKey, IconName) = (row.String("name"), row.String("description"), row.String("icon"));
        (StoreProductId, DollarPrice, OriginalPrice, Costs) = (row.String("android_package_name"), row.Float("price"), row.Float("origin_price"), row.Costs());
        (ExtraValuePercent, DiscountPercent, VipPoints) = (row.Int("profit"), row.Int("sale_of_percent"), row.Int("vip_point"));
        IsLimitedPerDay = row.Int("daily_limited") > 0;
        (MaxPurchases, MaxWeeklyPurchases) = (row.Int("daily_limited", row.Int("limit")), row.Int("weekly_limited"));
        IsWithdrawn = row.Int("limit", fallback: -1) == 0;
        FreeInterval = row.Long("refresh_time");
        if (row.String("server_feature_type").Length > 0) RequiredFeature = row.Enum<FeatureType>("server_feature_type");
        Duration = row.Long("duration", row.Long("duration_in_days") * TimeHelper.SecondsInDay);
        AddedPassLevels = row.Int("battle_pass_bonus_level");
        (Segment, ShopSection, HeroId) = (row.Enum<CustomerSegment>("type_user"), row.Enum<ShopSection>("currency_type"), row.Int("hero_id", fallback: -1));
        (IsTopSale, IsLimited, SkipsAds) = (row.Bool("top_sale"), row.Bool("is_limited"), row.Bool("is_skip_ads"));
        if (row.String("event_type").Length > 0) (Event, EventPanel) = (row.Enum<GameEventType>("event_type"), row.Enum<PanelType>("event_panel"));
        Condition = new SpecialOfferCondition(row.Enum<SpecialOfferConditionType>("condition_type"), row.Int("condition_value", row.Int("stage_unlock")));
        HideCondition = row.String("condition_hide").Length == 0 ? null
            : new SpecialOfferCondition(row.Enum<SpecialOfferConditionType>("condition_hide"), row.Int("condition_hide_value"));
        SelectionBonus = rows.SelectMany(row => row.Rewards("bonus_").Select(resource => (Choice: row.Int("bonus_id"), Reward: resource)))
            .ToLookup(bonus => bonus.Choice, bonus => bonus.Reward);
        (Rewards, Bonus) = (All("", "instant_"), [.. All("first_bonus_"), .. SelectionBonus[0]]);
        SelectableItems = [.. rows.OrderBy(row => row.Int("selection_id")).SelectMany(row => row.Rewards("selection_"))];
        OriginalCost = row.Cost("original_");
        Prerequisites = [.. row.String("side_values").Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(id => int.Parse(id, CultureInfo.InvariantCulture)).Where(id => id >= 0)];
        SelectionCount = row.Int("number_selection", fallback: SelectableItems.Count > 0 ? 1 : 0);
        (DailyRewards, WeeklyRewards) = (All("daily_"), All("weekly_"));

        List<Resource> All(params string[] prefixes) => [.. prefixes.SelectMany(prefix => rows.SelectMany(row => row.Rewards(prefix)))];
    }

    public int Id { get; }

    /// <summary>Id of the group of packs that are offered together.</summary>
    public int GroupId { get; }

    /// <summary>Text key of the pack's name.</summary>
    public string NameKey { get; }

    /// <summary>Text key of the description.</summary>
    public string DescriptionKey { get; }

    /// <summary>Sprite name, in the sheet for this kind of pack.</summary>
    public string IconName { get; }

    /// <summary>Product id in the store; empty for packs that aren't sold there.</summary>
    public string StoreProductId { get; }

    /// <summary>Price in dollars. The store can display another currency or price. Below 0, the player watches an ad instead of paying.</summary>
    public float DollarPrice { get; }

    /// <summary>Price in dollars without the discount.</summary>
    public float OriginalPrice { get; }

    /// <summary>Prices in game currencies, to be paid together. Most packs have one.</summary>
    public List<Money> Costs { get; }

    public Money Cost => Costs is [var first, ..] ? first : Money.FREE;

    /// <summary>Price in a game currency without the discount.</summary>
    public Money OriginalCost { get; }

    public PaymentMethod PaymentMethod =>
        // Skip tickets are never free.
        ShopSection == ShopSection.SkipTicket && DollarPrice <= 0 ? PaymentMethod.Ad
        : StoreProductId.Length > 0 ? PaymentMethod.Store
        : DollarPrice < 0 || Cost.IsPaidByAd ? PaymentMethod.Ad
        : Cost.Value > 0 ? PaymentMethod.GameCurrency
        : Event is not null ? PaymentMethod.NotForSale
        : PaymentMethod.Free;

    /// <summary>Event in which the pack is a reward; null for packs that are for sale.</summary>
    public GameEventType? Event { get; }

    /// <summary>Screen of the <see cref="Event"/>.</summary>
    public PanelType EventPanel { get; }

    /// <summary>Additional value in percent, compared with the regular price of the content; 0 to display none.</summary>
    public int ExtraValuePercent { get; }

    /// <summary>Discount in percent.</summary>
    public int DiscountPercent { get; }

    /// <summary>Discount or additional value, as shown to the player: "−30%", "+180%". Empty for neither.</summary>
    public string DiscountLabel => DiscountPercent > 0 ? $"−{DiscountPercent}%" : ExtraValuePercent > 0 ? $"+{ExtraValuePercent}%" : "";

    /// <summary>VIP points that the buyer gets.</summary>
    public int VipPoints { get; }

    /// <summary>Maximum number of purchases until the shop resets its counts; below 1 for no limit.</summary>
    public int MaxPurchases { get; }

    /// <summary>Whether <see cref="MaxPurchases"/> applies to each day, and not to the whole duration of the event or the shop.</summary>
    public bool IsLimitedPerDay { get; }

    /// <summary>Whether nobody can buy the pack, because its table has a limit of 0. It is shown as sold out.</summary>
    public bool IsWithdrawn { get; }

    public int MaxWeeklyPurchases { get; }

    /// <summary>Seconds between two purchases of a pack that is free or paid for by watching an ad; 0 for no waiting time.</summary>
    public long FreeInterval { get; }

    /// <summary>Duration of the sale or of the pack's benefits, in seconds.</summary>
    public long Duration { get; }

    /// <summary>Number of battle pass levels that the pack adds.</summary>
    public int AddedPassLevels { get; }

    public CustomerSegment Segment { get; }

    public ShopSection ShopSection { get; }

    /// <summary>Hero that the pack is for; -1 for all.</summary>
    public int HeroId { get; }

    /// <summary>Whether the pack is highlighted in the shop. It has the label "top sale" unless it shows a discount.</summary>
    public bool IsTopSale { get; }

    /// <summary>Not used at present.</summary>
    public bool IsLimited { get; }

    /// <summary>Whether the buyer gets ad rewards without watching.</summary>
    public bool SkipsAds { get; }

    /// <summary>Condition that activates the offer, or that the buyer must meet.</summary>
    public SpecialOfferCondition Condition { get; }

    /// <summary>Feature that must be unlocked; null for none.</summary>
    public FeatureType? RequiredFeature { get; }

    /// <summary>Ids of the packs that the player must buy first.</summary>
    public List<int> Prerequisites { get; }

    /// <summary>Condition that hides the offer; null for none.</summary>
    public SpecialOfferCondition? HideCondition { get; }

    public List<Resource> Rewards { get; }

    /// <summary>
    /// Additional rewards: only for the first purchase if the family has <see cref="PackFamily.TotalPurchaseCounts"/>,
    /// otherwise for each purchase.
    /// </summary>
    public List<Resource> Bonus { get; }

    /// <summary>Items that the player can choose from. Choices refer to them by position, starting at 1.</summary>
    public List<Resource> SelectableItems { get; }

    /// <summary>Additional items by the position of the chosen item, starting at 1. Those at position 0 are added to any choice.</summary>
    public ILookup<int, Resource> SelectionBonus { get; }

    /// <summary>Number of items that the player chooses.</summary>
    public int SelectionCount { get; }

    /// <summary>Daily rewards, for the duration of the pack.</summary>
    public List<Resource> DailyRewards { get; }

    /// <summary>Weekly rewards, for the duration of the pack.</summary>
    public List<Resource> WeeklyRewards { get; }

    /// <summary>Returns the rewards in display order, with VIP points last.</summary>
    public List<Resource> GetRewards() =>
        VipPoints > 0 ? [.. Rewards, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, VipPoints)] : [.. Rewards];

    /// <summary>
    /// Whether the pack is offered to this player. Some packs are only for players who have never paid, others only for
    /// those who have.
    /// </summary>
    public bool IsFor(bool isFreeUser) => Segment == CustomerSegment.Default || Segment == CustomerSegment.FreeUser == isFreeUser;
}

/// <summary>Players to whom a pack is offered.</summary>
public enum CustomerSegment
{
    Default,
    FreeUser,
    PayUser,
}

/// <summary>Section of the shop that contains a pack.</summary>
public enum ShopSection
{
    Gem,
    Energy,
    FriendPoint,
    SkipTicket,
    Survival,
    Skin,
    Arena,
}
