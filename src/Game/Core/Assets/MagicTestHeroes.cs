namespace Eightfold;

/// <summary>Heroes whose weapons deal magical damage in an A/B test.</summary>
public sealed class MagicTestHeroes : SheetAsset<MagicTestHeroes>
{
    private readonly HashSet<int> _heroes = [];

    public bool Contains(int heroId) => _heroes.Contains(heroId);

    protected override void LoadData(List<SheetRow> rows) => _heroes.UnionWith(rows.Select(row => row.Int("hero_id")));
}
