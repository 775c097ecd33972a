namespace Eightfold;

/// <summary>The heroes whose weapons strike with magic while the makers try that out.</summary>
public sealed class HeroMagicData : SheetAsset<HeroMagicData>
{
    private readonly HashSet<int> _heroes = [];

    public bool Contains(int heroId) => _heroes.Contains(heroId);

    protected override void LoadData(List<SheetRow> rows) => _heroes.UnionWith(rows.Select(row => row.Int("hero_id")));
}
