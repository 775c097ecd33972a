namespace Eightfold;

/// <summary>What it costs to raise a skill, level by level.</summary>
public sealed class SkillCostUpgrade : SheetAsset<SkillCostUpgrade>
{
    private readonly Dictionary<int, Money> _costs = [];

    /// <summary>From that level to the next; the first cost for a level that the table doesn't have.</summary>
    public Money GetCostUpgradeBySkillLevel(int skillLevel) => _costs.TryGetValue(skillLevel, out var cost) ? cost : _costs.Values.First();

    /// <summary>Several levels at once, as far as the highest one.</summary>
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

/// <summary>The tables, by their names.</summary>
public enum TypeSkillCost { NormalSkill, PassiveSkill, UltimateSkill }
