namespace Eightfold;

/// <summary>Cost and refund for resetting a hero's skills or stat upgrades.</summary>
public sealed class SkillResetCost : SheetAsset<SkillResetCost>
{
    private float _refundFraction;

    public Money Cost { get; private set; }

    /// <summary>Returns the resources that the player gets back for these costs, summed by currency.</summary>
    public List<Resource> GetRefund(IEnumerable<Money> paid) =>
        [.. Money.Sum(paid.Select(cost => cost with { Value = (long)(cost.Value * _refundFraction) }))
            .Where(money => money.Value > 0)
            .Select(money => new Resource(money))];

    protected override void LoadData(List<SheetRow> rows) => (Cost, _refundFraction) = (rows[0].Cost(), rows[0].Float("refund"));
}
