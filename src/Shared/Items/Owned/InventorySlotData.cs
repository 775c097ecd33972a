namespace Eightfold;

/// <summary>The room for equipment, and what more of it costs.</summary>
public sealed class InventorySlotData : SheetAsset<InventorySlotData>
{
    private int _slotBase;
    private int _upSlot;
    private int _maxSlot;
    private long _upCost;
    private Money _costBase;

    /// <param name="level">How often it was enlarged.</param>
    public int GetCapacity(int level) => Math.Min(_maxSlot, _slotBase + _upSlot * level);

    /// <summary>The price of the next enlargement.</summary>
    public Money GetCost(int level) => _costBase with { Value = _costBase.Value + level * _upCost };

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        _slotBase = row.Int("default_capacity");
        _upSlot = row.Int("up_slot");
        _maxSlot = row.Int("max_capacity");
        _upCost = row.Long("up_cost");
        _costBase = row.Cost();
    }
}
