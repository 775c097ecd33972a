namespace Eightfold;

/// <summary>Recommended combat power outside of the campaign. The tables of campaign stages and tower floors contain their own.</summary>
public sealed class PowerTable : SheetAsset<PowerTable>
{
    private readonly Dictionary<(TypeMode Mode, int Place, int Difficulty), int> _powers = [];

    /// <param name="place">Number of the dungeon; 0 in other modes.</param>
    public int GetPower(TypeMode mode, int difficulty, int place = 0) => _powers.GetValueOrDefault((mode, place, difficulty));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _powers[(row.Enum<TypeMode>("mode"), row.Int("place"), row.Int("difficulty"))] = row.Int("power");
    }
}
