namespace Eightfold;

/// <summary>Bonuses for wearing several pieces of the same gear set.</summary>
public sealed class ItemSets : SheetAsset<ItemSets>
{
    private readonly Dictionary<int, List<(int Required, ModifierDefinition Bonus)>> _sets = [];

    /// <summary>Returns all bonuses of a set, each with the number of pieces required.</summary>
    public IReadOnlyList<(int Required, ModifierDefinition Bonus)> Of(int setId) => _sets.GetValueOrDefault(setId, []);

    /// <summary>Returns the bonuses for a number of worn pieces, which <see cref="ItemHelper.CountSetPieces"/> determines.</summary>
    public IEnumerable<ModifierDefinition> ActiveBonuses(int setId, int pieceCount) =>
        Of(setId).Where(step => step.Required <= pieceCount).Select(step => step.Bonus);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var set in Sheet.Group(rows, "set_id"))
            _sets[set[0].Int("set_id")] = Sheet.Group(set, "required").ConvertAll(step => (step[0].Int("required"), new ModifierDefinition(step)));
    }
}
