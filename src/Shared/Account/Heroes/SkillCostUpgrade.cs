namespace Eightfold;

/// <summary>Cost of upgrading a skill, by level.</summary>
public sealed class SkillCostUpgrade : SheetAsset<SkillCostUpgrade>
{
    private readonly Dictionary<int, Money> _costs = [];

    /// <summary>Cost from that level to the next; the table's first cost if it doesn't have the level.</summary>
    public Money GetCostUpgradeBySkillLevel(int skillLevel) => _costs.TryGetValue(skillLevel, out var cost) ? cost : _costs.Values.First();

    /// <summary>Total cost of several upgrades, which end at the maximum level.</summary>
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
