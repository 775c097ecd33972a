namespace Eightfold;

/// <summary>Cost and refund for resetting a hero's skills or stat upgrades.</summary>
public sealed class SkillCostReset : SheetAsset<SkillCostReset>
{
    private float _refundRate;

    public Money Cost { get; private set; }

    /// <summary>Returns the refund for the paid costs, summed by currency.</summary>
    public List<Resource> Refund(IEnumerable<Money> paid) =>
        [.. Money.Sum(paid.Select(cost => cost with { Value = (long)(cost.Value * _refundRate) }))
            .Where(money => money.Value > 0)
            .Select(money => new Resource(money))];

    protected override void LoadData(List<SheetRow> rows) => (Cost, _refundRate) = (rows[0].Cost(), rows[0].Float("refund"));
}
