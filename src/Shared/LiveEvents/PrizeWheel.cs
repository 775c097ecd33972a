namespace Eightfold;

/// <summary>Prize wheel for single or multiple spins. The server draws the prizes.</summary>
public sealed class PrizeWheel(OpCode opCode, AssetPath<EventData<PrizeWheelData>> wheel)
{
    public const int MultiSpinCount = 10;

    public OpCode OpCode => opCode;

    /// <summary>Whether some spins are free or paid for by watching an ad. The request then contains the payment method.</summary>
    public bool HasFreeSpins { get; init; }

    public PrizeWheelData? GetData(EventContext context) => context.Get(wheel)?.Content;

    public Money CostOf(bool isMultiple, EventContext context) =>
        context.Get(wheel)!.Cost is var cost && !isMultiple ? cost : GetData(context)!.MultiSpinCost ?? new Money(cost.MoneyType, cost.Value * MultiSpinCount);

    /// <summary>Returns the payment method of the next single spin: first free spins, then ads, then money.</summary>
    public PaymentMethod PaymentMethodOf(object progress, EventContext context) =>
        HasSpinsLeft(progress, PaymentMethod.Free, context) ? PaymentMethod.Free
        : HasSpinsLeft(progress, PaymentMethod.Ad, context) ? PaymentMethod.Ad
        : PaymentMethod.GameCurrency;

    /// <summary>Whether a spin is free, or affordable with the event's own currency.</summary>
    public bool HasAvailableSpin(object progress, PlayerContext player, MoneyType eventCurrency, EventContext context) =>
        PaymentMethodOf(progress, context) == PaymentMethod.Free
        || context.Get(wheel) is not null && CostOf(isMultiple: false, context) is var cost && cost.MoneyType == eventCurrency && player.Info.CanAfford(cost);

    /// <summary>Returns the price and effect of a spin, or the reason for a refusal. The server applies the change first, then the client.</summary>
    public AccountChange Spin(object progress, PaymentMethod method, bool isMultiple, EventContext context)
    {
        if (method == PaymentMethod.GameCurrency) return new AccountChange([CostOf(isMultiple, context)], static () => { });
        // An ad may end after midnight, when a new free spin is available. The ad still pays for this spin, and the free one remains.
        return !isMultiple && HasSpinsLeft(progress, method, context) ? new AccountChange([], () => ((IFreeSpins)progress).CountSpin(method))
            : LogicCode.INVALID_INPUT_DATA;
    }

    public OutboundBuilder CreateRequest(PaymentMethod method, bool isMultiple)
    {
        var request = new OutboundBuilder().PutBool(isMultiple);
        return HasFreeSpins ? request.PutBool(method == PaymentMethod.Free).PutBool(method == PaymentMethod.Ad) : request;
    }

    /// <summary>Reads a request from <see cref="CreateRequest"/>.</summary>
    public (PaymentMethod Method, bool IsMultiple) ReadRequest(ByteBuf request)
    {
        var isMultiple = request.GetBool();
        if (!HasFreeSpins) return (PaymentMethod.GameCurrency, isMultiple);
        var (isFree, isAd) = (request.GetBool(), request.GetBool());
        return (isFree ? PaymentMethod.Free : isAd ? PaymentMethod.Ad : PaymentMethod.GameCurrency, isMultiple);
    }

    private bool HasSpinsLeft(object progress, PaymentMethod method, EventContext context) => progress is IFreeSpins used && GetData(context) is { } prizes
        && (method == PaymentMethod.Free ? used.UsedFreeSpins < prizes.FreeSpinCount : used.UsedAdSpins < prizes.AdSpinCount);
}

/// <summary>Event record that counts free spins and spins for ads.</summary>
public interface IFreeSpins
{
    int UsedFreeSpins { get; }

    int UsedAdSpins { get; }

    void CountSpin(PaymentMethod method);
}

/// <summary>Slots and prices of a prize wheel.</summary>
public sealed class PrizeWheelData : SheetAsset<PrizeWheelData>
{
    public List<PrizeWheelSlot> Slots { get; private set; } = [];

    /// <summary>Price of <see cref="PrizeWheel.MultiSpinCount"/> spins at once; null if each costs the regular price.</summary>
    public Money? MultiSpinCost { get; private set; }

    public int FreeSpinCount { get; private set; }

    /// <summary>Number of spins for watching an ad, after the free ones.</summary>
    public int AdSpinCount { get; private set; }

    /// <summary>Probability of each prize, from 0 to 1, in ascending order.</summary>
    public IEnumerable<(Resource Prize, float Chance)> Chances => Slots.GroupBy(slot => (slot.Reward.Type, slot.Reward.Id, slot.Reward.Value))
        .Select(group => (group.First().Reward, Chance: group.Sum(slot => slot.Weight) / TotalWeight)).OrderBy(prize => prize.Chance);

    private float TotalWeight => Slots.Sum(slot => slot.Weight);

    /// <summary>Returns the index of the rarest slot among those drawn, where the wheel stops; -1 if the wheel has none of them.</summary>
    public int IndexOfRarest(IReadOnlyList<int> drawn) =>
        Slots.Where(slot => drawn.Contains(slot.Id)).MinBy(slot => slot.Weight) is { } rarest ? Slots.IndexOf(rarest) : -1;

    public PrizeWheelSlot Draw(Random random)
    {
        var drawn = random.NextSingle() * TotalWeight;
        return Slots.Find(slot => (drawn -= slot.Weight) < 0) ?? Slots[^1];
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        Slots = rows.ConvertAll(row => new PrizeWheelSlot(row.Int("id"), row.Float("rate"), row.Reward()!));
        (FreeSpinCount, AdSpinCount) = (rows[0].Int("free_gacha"), rows[0].Int("view_ads_gacha"));
        if (rows[0].HasColumn("multi_money_type")) MultiSpinCost = rows[0].Cost("multi_");
    }
}

/// <param name="Weight">Weight in the draw.</param>
public sealed record PrizeWheelSlot(int Id, float Weight, Resource Reward);

/// <summary>Response to a spin.</summary>
public sealed class WheelSpinResponse : ResultInbound
{
    public FullReward FullReward { get; set; } = new();

    public bool IsMultiple { get; set; }

    /// <summary>Ids of the slots, in the order in which they were drawn.</summary>
    public List<int> SlotIds { get; set; } = [];

    public void ReadOrWrite(WireSerializer serializer)
    {
        FullReward = serializer.Json(FullReward);
        IsMultiple = serializer.Bool(IsMultiple);
        SlotIds = serializer.Bytes(SlotIds);
    }

    protected override void ReadOnSuccess(ByteBuf buffer) => ReadOrWrite(WireSerializer.From(buffer));
}
