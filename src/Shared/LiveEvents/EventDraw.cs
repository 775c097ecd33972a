namespace Eightfold;

/// <summary>A wheel that one pays to turn, once or ten times. The server draws.</summary>
public sealed class EventDraw(OpCode opCode, Loader<EventData<EventWheel>> wheel)
{
    public const int Many = 10;

    public OpCode OpCode => opCode;

    /// <summary>Some turns are given away, and some for a video: whoever asks says which he means.</summary>
    public bool HasGifts { get; init; }

    public EventWheel? Wheel(EventMoment now) => now.Get(wheel)?.Content;

    public Money CostOf(bool isMultiple, EventMoment now) =>
        now.Get(wheel)!.Cost is var cost && !isMultiple ? cost : Wheel(now)!.CostOfMany ?? new Money(cost.MoneyType, cost.Value * Many);

    /// <summary>How a single turn is had now: what is given away comes first.</summary>
    public PurchaseRoad RoadOf(object standing, EventMoment now) =>
        Gives(standing, PurchaseRoad.Free, now) ? PurchaseRoad.Free : Gives(standing, PurchaseRoad.Video, now) ? PurchaseRoad.Video : PurchaseRoad.Money;

    /// <summary>Whether it can be turned for nothing, or for money that is good for nothing else.</summary>
    public bool IsWaiting(object standing, Buyer buyer, MoneyType own, EventMoment now) => RoadOf(standing, now) == PurchaseRoad.Free
        || now.Get(wheel) is not null && CostOf(isMultiple: false, now) is var cost && cost.MoneyType == own && buyer.Info.IsEnough(cost);

    /// <summary>What a turn takes: the server settles it, and then the client.</summary>
    public Deal Turn(object standing, PurchaseRoad road, bool isMultiple, EventMoment now)
    {
        if (road == PurchaseRoad.Money) return new Deal([CostOf(isMultiple, now)], static () => { });
        // Whoever watches a video into a new day has a free turn again: it stays his.
        return !isMultiple && Gives(standing, road, now) ? new Deal([], () => ((IGivenTurns)standing).Count(road)) : LogicCode.INVALID_INPUT_DATA;
    }

    public UnknownOutbound Ask(PurchaseRoad road, bool isMultiple)
    {
        var question = new UnknownOutbound().PutBool(isMultiple);
        return HasGifts ? question.PutBool(road == PurchaseRoad.Free).PutBool(road == PurchaseRoad.Video) : question;
    }

    /// <summary>What <see cref="Ask"/> says.</summary>
    public (PurchaseRoad Road, bool IsMultiple) Read(ByteBuf question)
    {
        var isMultiple = question.GetBool();
        if (!HasGifts) return (PurchaseRoad.Money, isMultiple);
        var (isFree, isVideo) = (question.GetBool(), question.GetBool());
        return (isFree ? PurchaseRoad.Free : isVideo ? PurchaseRoad.Video : PurchaseRoad.Money, isMultiple);
    }

    private bool Gives(object standing, PurchaseRoad road, EventMoment now) => standing is IGivenTurns turns && Wheel(now) is { } prizes
        && (road == PurchaseRoad.Free ? turns.Free < prizes.FreeTurns : turns.Videos < prizes.VideoTurns);
}

/// <summary>A record that knows how many turns its player was given.</summary>
public interface IGivenTurns
{
    int Free { get; }

    int Videos { get; }

    void Count(PurchaseRoad road);
}

/// <summary>What can be drawn, and how easily.</summary>
public sealed class EventWheel : SheetAsset<EventWheel>
{
    public List<EventWheelSlot> Slots { get; private set; } = [];

    /// <summary>Where it isn't just as often the price of one.</summary>
    public Money? CostOfMany { get; private set; }

    public int FreeTurns { get; private set; }

    /// <summary>After these, so many for a video each.</summary>
    public int VideoTurns { get; private set; }

    /// <summary>How likely each prize is, of 1, the rarest first.</summary>
    public IEnumerable<(Resource Prize, float Chance)> Chances => Slots.GroupBy(slot => (slot.Reward.Type, slot.Reward.Id, slot.Reward.Value))
        .Select(same => (same.First().Reward, Chance: same.Sum(slot => slot.Rate) / Total)).OrderBy(prize => prize.Chance);

    private float Total => Slots.Sum(slot => slot.Rate);

    /// <summary>Out of what was drawn: there the wheel stops. -1 where it has none of it.</summary>
    public int PlaceOfRarest(IReadOnlyList<int> drawn) =>
        Slots.Where(slot => drawn.Contains(slot.Id)).MinBy(slot => slot.Rate) is { } rarest ? Slots.IndexOf(rarest) : -1;

    public EventWheelSlot Draw(Random random)
    {
        var drawn = random.NextSingle() * Total;
        return Slots.Find(slot => (drawn -= slot.Rate) < 0) ?? Slots[^1];
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        Slots = rows.ConvertAll(row => new EventWheelSlot(row.Int("id"), row.Float("rate"), row.Reward()!));
        (FreeTurns, VideoTurns) = (rows[0].Int("free_gacha"), rows[0].Int("view_ads_gacha"));
        if (rows[0].Has("multi_money_type")) CostOfMany = rows[0].Cost("multi_");
    }
}

/// <param name="Rate">How often it comes, against the others.</param>
public sealed record EventWheelSlot(int Id, float Rate, Resource Reward);

/// <summary>What a wheel brought.</summary>
public sealed class CelestialWheelInboundResult : AbstractLogicCode
{
    public FullReward FullReward { get; set; } = new();

    public bool IsMultiple { get; set; }

    /// <summary>The slots, in the order in which they were drawn.</summary>
    public List<int> RewardIds { get; set; } = [];

    public void Pass(Wire wire)
    {
        FullReward = wire.Json(FullReward);
        IsMultiple = wire.Bool(IsMultiple);
        RewardIds = wire.Bytes(RewardIds);
    }

    protected override void ReadOnSuccess(ByteBuf buffer) => Pass(Wire.From(buffer));
}
