namespace Eightfold;

/// <summary>Price of an action in an event, such as rolling the dice.</summary>
public sealed class EventPrice : SheetAsset<EventPrice>
{
    public Money Cost { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => Cost = rows[0].Cost();
}
