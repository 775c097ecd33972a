namespace Eightfold;

/// <summary>Heroes whose weapons deal magical damage in an A/B test.</summary>
public sealed class AbTestMagicHeroes : SheetAsset<AbTestMagicHeroes>
{
    private readonly HashSet<int> _heroIds = [];

    public bool Contains(int heroId) => _heroIds.Contains(heroId);

    protected override void LoadData(List<SheetRow> rows) => _heroIds.UnionWith(rows.Select(row => row.Int("hero_id")));
}
