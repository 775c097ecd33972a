namespace Eightfold;

/// <summary>What each level of a stat that a player can raise brings, and what it costs.</summary>
public sealed class MultiStatUpgradeData : SheetAsset<MultiStatUpgradeData>
{
    private readonly Dictionary<(StatType, int Level), StatUpgradeData> _levels = [];

    /// <summary>Null for a level that the stat doesn't have; 0 is none.</summary>
    public StatUpgradeData? GetStatUpgradeData(StatType stat, int level) => _levels.GetValueOrDefault((stat, level));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            var costs = row.Costs();
            _levels[(row.Enum<StatType>("stat"), row.Int("level"))] = new StatUpgradeData(
                row.Float("bonus"), costs.Find(cost => cost.MoneyType == MoneyType.SoulUpgrade), costs.Find(cost => cost.MoneyType != MoneyType.SoulUpgrade));
        }
    }
}

/// <param name="BonusStat">With all levels below.</param>
/// <param name="SoulUpgrade">From the level below to this one, like the other cost.</param>
public sealed record StatUpgradeData(float BonusStat, Money SoulUpgrade, Money CoinUpgrade)
{
    public ModifierStat GetModifierStat(StatType stat, int heroId) => new(AffectType.Player, (int)stat, CalculationType.Raw, BonusStat, heroId);
}
