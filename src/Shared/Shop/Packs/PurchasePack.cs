using System.Globalization;

namespace Eightfold;

/// <summary>
/// Something to buy, in the shop or as an offer. Who has a product in the store pays in its money; otherwise the cost is in
/// money of the game, and a price below 0 means an advert.
/// </summary>
public sealed class PurchasePack
{
    /// <param name="rows">The first one tells all; rewards may stand in each.</param>
    internal PurchasePack(List<SheetRow> rows)
    {
        var row = rows[0];
        (Id, Group) = (row.Int("id"), row.Int("group"));
        (PackName, Description, Icon) = (row.String("name"), row.String("description"), row.String("icon"));
        (PackageNameIAP, PriceValue, OriginPrice, Costs) = (row.String("android_package_name"), row.Float("price"), row.Float("origin_price"), row.Costs());
        (Profit, SaleOfPercent, VipPoint) = (row.Int("profit"), row.Int("sale_of_percent"), row.Int("vip_point"));
        IsDaily = row.Int("daily_limited") > 0;
        (Limit, WeeklyLimit) = (row.Int("daily_limited", row.Int("limit")), row.Int("weekly_limited"));
        RefreshTime = row.Long("refresh_time");
        if (row.String("server_feature_type").Length > 0) Feature = row.Enum<FeatureType>("server_feature_type");
        Duration = row.Long("duration", row.Long("duration_in_days") * TimeHelper.SecondsInDay);
        Levels = row.Int("battle_pass_bonus_level");
        (TypeUser, CurrencyType, HeroId) = (row.Enum<TypeUser>("type_user"), row.Enum<ShopCurrencyType>("currency_type"), row.Int("hero_id", missing: -1));
        (IsTopSale, IsLimited, IsSkipAds) = (row.Bool("top_sale"), row.Bool("is_limited"), row.Bool("is_skip_ads"));
        if (row.String("event_type").Length > 0) (Event, EventPanel) = (row.Enum<GameEventType>("event_type"), row.Enum<MainMenuPanelType>("event_panel"));
        Condition = new SpecialOfferCondition(row.Enum<SpecialOfferConditionType>("condition_type"), row.Int("condition_value", row.Int("stage_unlock")));
        HideCondition = row.String("condition_hide").Length == 0 ? null
            : new SpecialOfferCondition(row.Enum<SpecialOfferConditionType>("condition_hide"), row.Int("condition_hide_value"));
        ChoiceBonus = rows.SelectMany(row => row.Rewards("bonus_").Select(thing => (Choice: row.Int("bonus_id"), Thing: thing)))
            .ToLookup(bonus => bonus.Choice, bonus => bonus.Thing);
        (Rewards, Bonus) = (All("", "instant_"), [.. All("first_bonus_"), .. ChoiceBonus[0]]);
        Selection = [.. rows.OrderBy(row => row.Int("selection_id")).SelectMany(row => row.Rewards("selection_"))];
        OldCost = row.Cost("original_");
        Before = [.. row.String("side_values").Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(id => int.Parse(id, CultureInfo.InvariantCulture)).Where(id => id >= 0)];
        FreePlaces = row.Int("number_selection", missing: Selection.Count > 0 ? 1 : 0);
        (RewardDaily, RewardWeekly) = (All("daily_"), All("weekly_"));

        List<Resource> All(params string[] prefixes) => [.. prefixes.SelectMany(prefix => rows.SelectMany(row => row.Rewards(prefix)))];
    }

    public int Id { get; }

    /// <summary>Packs of one group are offered together.</summary>
    public int Group { get; }

    /// <summary>A text key, as the description is one.</summary>
    public string PackName { get; }

    public string Description { get; }

    /// <summary>A sprite of the sheet that its kind of pack has.</summary>
    public string Icon { get; }

    /// <summary>Its product in the store; empty for what isn't sold there.</summary>
    public string PackageNameIAP { get; }

    /// <summary>In dollars, where the store doesn't know better.</summary>
    public float PriceValue { get; }

    /// <summary>What it would cost without the offer.</summary>
    public float OriginPrice { get; }

    /// <summary>Most have one price, some several at once.</summary>
    public List<Money> Costs { get; }

    public Money Cost => Costs is [var first, ..] ? first : Money.FREE;

    /// <summary>What it costs without the sale, in money of the game.</summary>
    public Money OldCost { get; }

    public PurchaseRoad Road =>
        // Tickets are never given away.
        CurrencyType == ShopCurrencyType.SkipTicket && PriceValue <= 0 ? PurchaseRoad.Video
        : PackageNameIAP.Length > 0 ? PurchaseRoad.Store
        : PriceValue < 0 || Cost.IsMoneyWatchAd ? PurchaseRoad.Video
        : Cost.Value > 0 ? PurchaseRoad.Money
        : Event is not null ? PurchaseRoad.Event
        : PurchaseRoad.Free;

    /// <summary>Gives it to those who take part; null for what is sold.</summary>
    public GameEventType? Event { get; }

    /// <summary>Where its event takes place.</summary>
    public MainMenuPanelType EventPanel { get; }

    /// <summary>How many per cent more it holds than its price would buy; 0 says nothing about it.</summary>
    public int Profit { get; }

    /// <summary>How many per cent are off the price.</summary>
    public int SaleOfPercent { get; }

    /// <summary>How much less it costs or how much more it holds than otherwise: "−30%", "+180%". Empty for neither.</summary>
    public string Gain => SaleOfPercent > 0 ? $"−{SaleOfPercent}%" : Profit > 0 ? $"+{Profit}%" : "";

    public int VipPoint { get; }

    /// <summary>How often it can be bought until its shop begins anew.</summary>
    public int Limit { get; }

    /// <summary>So often a day, and not for as long as its event or its shop lasts.</summary>
    public bool IsDaily { get; }

    public int WeeklyLimit { get; }

    /// <summary>Seconds until it can be had for a video again; 0 for what doesn't come back by itself.</summary>
    public long RefreshTime { get; }

    /// <summary>Seconds that it is on offer, or that it lasts.</summary>
    public long Duration { get; }

    /// <summary>Of the pass that it belongs to.</summary>
    public int Levels { get; }

    public TypeUser TypeUser { get; }

    public ShopCurrencyType CurrencyType { get; }

    /// <summary>The hero whom it is for; -1 for everybody.</summary>
    public int HeroId { get; }

    public bool IsTopSale { get; }

    public bool IsLimited { get; }

    /// <summary>With it, adverts needn't be watched.</summary>
    public bool IsSkipAds { get; }

    public SpecialOfferCondition Condition { get; }

    /// <summary>Offered once the server has opened this.</summary>
    public FeatureType? Feature { get; }

    /// <summary>These have to be had first.</summary>
    public List<int> Before { get; }

    /// <summary>Null for one that stays.</summary>
    public SpecialOfferCondition? HideCondition { get; }

    public List<Resource> Rewards { get; }

    /// <summary>Comes with the first purchase, or beside the rewards.</summary>
    public List<Resource> Bonus { get; }

    /// <summary>To choose from. They are numbered from 1 on.</summary>
    public List<Resource> Selection { get; }

    /// <summary>What comes with each thing of the selection, by its number; 0 for whatever one chooses.</summary>
    public ILookup<int, Resource> ChoiceBonus { get; }

    /// <summary>So many of the selection are in it.</summary>
    public int FreePlaces { get; }

    /// <summary>While it lasts.</summary>
    public List<Resource> RewardDaily { get; }

    /// <inheritdoc cref="RewardDaily"/>
    public List<Resource> RewardWeekly { get; }

    /// <summary>As they are shown: VIP points stand at the end.</summary>
    public List<Resource> GetRewards() =>
        VipPoint > 0 ? [.. Rewards, new Resource(TypeResources.Money, (int)MoneyType.VipPoint, VipPoint)] : [.. Rewards];

    /// <summary>Some packs are for those who have never paid, some for the others.</summary>
    public bool IsFor(bool isFreeUser) => TypeUser == TypeUser.Default || TypeUser == TypeUser.FreeUser == isFreeUser;
}

/// <summary>To whom a pack is offered.</summary>
public enum TypeUser
{
    Default,
    FreeUser,
    PayUser,
}

/// <summary>The part of the shop that shows a pack.</summary>
public enum ShopCurrencyType
{
    Gem,
    Energy,
    FriendPoint,
    SkipTicket,
    Survival,
    Skin,
    Arena,
}
