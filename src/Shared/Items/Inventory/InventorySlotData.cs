namespace Eightfold;

/// <summary>Capacity of an inventory, and the cost of expanding it.</summary>
public sealed class InventorySlotData : SheetAsset<InventorySlotData>
{
    private int _baseCapacity;
    private int _slotsPerExpansion;
    private int _maxCapacity;
    private long _costIncrease;
    private Money _baseCost;

    /// <param name="expansionCount">Number of expansions so far.</param>
    public int GetCapacity(int expansionCount) => Math.Min(_maxCapacity, _baseCapacity + _slotsPerExpansion * expansionCount);

    /// <summary>Cost of the next expansion.</summary>
    public Money GetCost(int expansionCount) => _baseCost with { Value = _baseCost.Value + expansionCount * _costIncrease };

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        _baseCapacity = row.Int("default_capacity");
        _slotsPerExpansion = row.Int("up_slot");
        _maxCapacity = row.Int("max_capacity");
        _costIncrease = row.Long("up_cost");
        _baseCost = row.Cost();
    }
}
