namespace Eightfold;

/// <summary>Bonus and cost of each upgrade level, for every upgradable stat.</summary>
public sealed class StatUpgradeTable : SheetAsset<StatUpgradeTable>
{
    private readonly Dictionary<(StatType, int Level), StatUpgradeData> _levels = [];

    /// <summary>Returns the row of an upgrade level; null for level 0, which has no bonus, and for levels beyond the stat's maximum.</summary>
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

/// <param name="TotalBonus">Total bonus, including all lower levels.</param>
/// <param name="SoulCost">Cost from the previous level to this one, to be paid together with <paramref name="GoldCost"/>.</param>
public sealed record StatUpgradeData(float TotalBonus, Money SoulCost, Money GoldCost)
{
    public ModifierStat GetModifierStat(StatType stat, int heroId) => new(AffectType.Player, (int)stat, CalculationType.Raw, TotalBonus, heroId);
}
