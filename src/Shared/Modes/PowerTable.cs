namespace Eightfold;

/// <summary>The combat power that battles beside the campaign take; its stages and the floors of the tower say it themselves.</summary>
public sealed class PowerTable : SheetAsset<PowerTable>
{
    private readonly Dictionary<(TypeMode Mode, int Place, int Difficulty), int> _powers = [];

    /// <param name="place">Which dungeon; elsewhere there is only one.</param>
    public int Of(TypeMode mode, int difficulty, int place = 0) => _powers.GetValueOrDefault((mode, place, difficulty));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _powers[(row.Enum<TypeMode>("mode"), row.Int("place"), row.Int("difficulty"))] = row.Int("power");
    }
}
