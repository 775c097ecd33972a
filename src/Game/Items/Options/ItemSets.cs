namespace Eightfold;

/// <summary>What it brings to wear several pieces that belong together.</summary>
public sealed class ItemSets : SheetAsset<ItemSets>
{
    private readonly Dictionary<int, List<(int Required, StaticOpt Bonus)>> _sets = [];

    /// <summary>What that many pieces of a set bring; a hero's pet counts as one of every set he wears.</summary>
    public IEnumerable<StaticOpt> Reached(int setId, int pieces) =>
        _sets.GetValueOrDefault(setId, []).Where(step => step.Required <= pieces).Select(step => step.Bonus);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var set in Sheet.Group(rows, "set_id"))
            _sets[set[0].Int("set_id")] = Sheet.Group(set, "required").ConvertAll(step => (step[0].Int("required"), new StaticOpt(step)));
    }
}
