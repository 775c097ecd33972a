namespace Eightfold;

/// <summary>A wheel that one pays to turn, once or ten times. The server draws.</summary>
public sealed class EventDraw(OpCode opCode, Loader<EventData<EventWheel>> wheel)
{
    public const int Many = 10;

    public OpCode OpCode => opCode;

    public EventWheel? Wheel(EventMoment now) => now.Get(wheel)?.Content;

    public Money CostOf(bool isMultiple, EventMoment now) => now.Get(wheel)!.Cost is var cost && isMultiple ? new Money(cost.MoneyType, cost.Value * Many) : cost;
}

/// <summary>What can come out of a wheel.</summary>
public sealed class EventWheel : SheetAsset<EventWheel>
{
    public List<EventWheelSlot> Slots { get; private set; } = [];

    /// <summary>Out of what was drawn: there the wheel stops.</summary>
    public int PlaceOfRarest(IReadOnlyList<int> drawn) => Slots.IndexOf(Slots.Where(slot => drawn.Contains(slot.Id)).MinBy(slot => slot.Rate)!);

    public EventWheelSlot Draw(Random random)
    {
        var drawn = random.NextSingle() * Slots.Sum(slot => slot.Rate);
        return Slots.Find(slot => (drawn -= slot.Rate) < 0) ?? Slots[^1];
    }

    protected override void LoadData(List<SheetRow> rows) => Slots = rows.ConvertAll(row => new EventWheelSlot(row.Int("id"), row.Float("rate"), row.Reward()!));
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
