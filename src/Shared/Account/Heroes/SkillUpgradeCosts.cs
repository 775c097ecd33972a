namespace Eightfold;

/// <summary>Cost of upgrading a skill, by level.</summary>
public sealed class SkillUpgradeCosts : SheetAsset<SkillUpgradeCosts>
{
    private readonly Dictionary<int, Money> _costs = [];

    /// <summary>Cost from this level to the next. Falls back to the first cost in the table.</summary>
    public Money GetStepCost(int skillLevel) => _costs.TryGetValue(skillLevel, out var cost) ? cost : _costs.Values.First();

    /// <summary>Total cost of several consecutive upgrades, up to the maximum level.</summary>
    public Money GetTotalCost(int skillLevel, int steps, int maxLevel)
    {
        var total = new Money(GetStepCost(skillLevel).MoneyType, 0);
        for (var level = skillLevel; level < Math.Min(skillLevel + steps, maxLevel); level++)
            total = new Money(total.MoneyType, total.Value + GetStepCost(level).Value);
        return total;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _costs[row.Int("level")] = row.Cost();
    }
}

/// <summary>Kinds of skills. The members are names of cost tables.</summary>
public enum SkillCostType { NormalSkill, PassiveSkill, UltimateSkill }
