namespace Eightfold;

/// <summary>Table of bonuses by id: of runes, of costumes, or of gear (special bonuses and awakening).</summary>
public sealed class BonusTable : SheetAsset<BonusTable>
{
    private readonly Dictionary<int, ModifierDefinition> _bonuses = [];

    public ModifierDefinition? this[int id] => _bonuses.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id")) _bonuses[group[0].Int("id")] = new ModifierDefinition(group);
    }
}
