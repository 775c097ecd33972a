namespace Eightfold;

/// <summary>Damage and status effects of each kind of trap.</summary>
public sealed class TrapTable : SheetAsset<TrapTable>
{
    private readonly Dictionary<string, ModifierDefinition> _traps = [];

    public ModifierDefinition Get(string name) => _traps[name];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var trap in Sheet.Group(rows, "id")) _traps[trap[0].String("id")] = new ModifierDefinition(trap);
    }
}
