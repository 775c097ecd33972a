namespace Eightfold;

/// <summary>Shelves of the armoury. Each collects different pieces of gear of one rarity.</summary>
public sealed class GearShelves : SheetAsset<GearShelves>
{
    public List<GearShelf> Shelves { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Shelves = Sheet.Group(rows, "id").ConvertAll(shelf => new GearShelf(shelf));
}

public sealed class GearShelf(List<SheetRow> rows) : IEventStep
{
    public int Id { get; } = rows[0].Int("id");

    public RarityType Rarity { get; } = (RarityType)rows[0].Int("rarity");

    /// <summary>A text key.</summary>
    public string DescriptionKey { get; } = rows[0].String("description");

    public int RequiredPieces { get; } = rows[0].Int("required");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];
}

/// <summary>Rewards for full shelves.</summary>
public sealed class ShelfClaim(OpCode opCode, AssetPath<EventData<GearShelves>> shelves) : EventClaim(opCode, IdWidth.Byte)
{
    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(shelves)?.Content.Shelves ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventArmoury)progress).StateOf((GearShelf)step);

    /// <summary>Creates the request that claims a shelf's reward. It contains the shelf's rarity after the id.</summary>
    public override OutboundBuilder CreateRequest(IEventStep step) => base.CreateRequest(step).PutInt((int)((GearShelf)step).Rarity);

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventArmoury)progress).ClaimedShelves.Add(step.Id);
}
