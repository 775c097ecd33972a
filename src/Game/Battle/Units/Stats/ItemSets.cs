namespace Eightfold;

/// <summary>What it brings to wear several pieces that belong together.</summary>
public sealed class ItemSets : SheetAsset<ItemSets>
{
    private readonly Dictionary<int, List<(int Required, StaticOpt Bonus)>> _sets = [];

    /// <summary>All that a set can bring, and how many pieces each takes.</summary>
    public IReadOnlyList<(int Required, StaticOpt Bonus)> Of(int setId) => _sets.GetValueOrDefault(setId, []);

    /// <summary>What that many pieces of a set bring; a hero's pet counts as one of every set he wears.</summary>
    public IEnumerable<StaticOpt> Reached(int setId, int pieces) =>
        Of(setId).Where(step => step.Required <= pieces).Select(step => step.Bonus);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var set in Sheet.Group(rows, "set_id"))
            _sets[set[0].Int("set_id")] = Sheet.Group(set, "required").ConvertAll(step => (step[0].Int("required"), new StaticOpt(step)));
    }
}
