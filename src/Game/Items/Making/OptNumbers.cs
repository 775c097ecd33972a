namespace Eightfold;

/// <summary>How many options and sockets new gear has, by its rarity.</summary>
public sealed class OptNumbers : SheetAsset<OptNumbers>
{
    private readonly Dictionary<RarityType, (int Options, int Sockets)> _numbers = [];

    public (int Options, int Sockets) Of(RarityType rarity) => _numbers.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _numbers[(RarityType)row.Int("rarity")] = (row.Int("options"), row.Int("sockets"));
    }
}
