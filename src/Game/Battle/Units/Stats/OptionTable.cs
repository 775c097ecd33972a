namespace Eightfold;

/// <summary>What the things of a table do beside being there, by id: runes, costumes, special options of gear.</summary>
public sealed class OptionTable : SheetAsset<OptionTable>
{
    private readonly Dictionary<int, StaticOpt> _options = [];

    public StaticOpt? this[int id] => _options.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id")) _options[group[0].Int("id")] = new StaticOpt(group);
    }
}
