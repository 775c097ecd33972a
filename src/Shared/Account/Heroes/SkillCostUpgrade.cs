namespace Eightfold;

/// <summary>Cost of upgrading a skill, by level.</summary>
public sealed class SkillCostUpgrade : SheetAsset<SkillCostUpgrade>
{
    private readonly Dictionary<int, Money> _costs = [];

    /// <summary>Cost from this level to the next. Falls back to the first cost in the table.</summary>
    public Money GetCostUpgradeBySkillLevel(int skillLevel) => _costs.TryGetValue(skillLevel, out var cost) ? cost : _costs.Values.First();

    /// <summary>Total cost of several consecutive upgrades, up to the maximum level.</summary>
    public Money GetCost(int skillLevel, int steps, int levelMax)
    {
        var total = new Money(GetCostUpgradeBySkillLevel(skillLevel).MoneyType, 0);
        for (var level = skillLevel; level < Math.Min(skillLevel + steps, levelMax); level++)
            total = new Money(total.MoneyType, total.Value + GetCostUpgradeBySkillLevel(level).Value);
        return total;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _costs[row.Int("level")] = row.Cost();
    }
}

/// <summary>Kinds of skills. The members are names of cost tables.</summary>
public enum TypeSkillCost { NormalSkill, PassiveSkill, UltimateSkill }
