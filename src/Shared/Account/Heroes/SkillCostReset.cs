namespace Eightfold;

/// <summary>What it costs a hero to begin anew with his skills, or with his stats.</summary>
public sealed class SkillCostReset : SheetAsset<SkillCostReset>
{
    private float _refund;

    public Money Cost { get; private set; }

    /// <summary>What comes back of all that was paid, one sum for each currency.</summary>
    public List<Resource> Refund(IEnumerable<Money> paid) =>
        [.. Money.Sum(paid.Select(cost => cost with { Value = (long)(cost.Value * _refund) }))
            .Where(money => money.Value > 0)
            .Select(money => new Resource(money))];

    protected override void LoadData(List<SheetRow> rows) => (Cost, _refund) = (rows[0].Cost(), rows[0].Float("refund"));
}
