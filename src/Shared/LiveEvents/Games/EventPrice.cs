namespace Eightfold;

/// <summary>Price of a move in an event's minigame.</summary>
public sealed class EventPrice : SheetAsset<EventPrice>
{
    public Money Cost { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => Cost = rows[0].Cost();
}
