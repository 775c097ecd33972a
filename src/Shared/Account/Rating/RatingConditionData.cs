namespace Eightfold;

/// <summary>After what a player may be asked for an opinion: one table for the store, one for friends.</summary>
public sealed class RatingConditionData : SheetAsset<RatingConditionData>
{
    private readonly List<Condition> _conditions = [];

    public bool Has(RatingConditionType type, int value) => _conditions.Exists(row => row.Type == type && row.Value == value);

    /// <summary>What has to be spent of a currency in one day, or null when it doesn't count.</summary>
    public int? GetSpecificMoneyConditionValue(MoneyType money) =>
        _conditions.Find(row => row.Type == RatingConditionType.SpendMoney && row.Money == money)?.Value;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            _conditions.Add(new Condition(
                row.Enum("condition_type", RatingConditionType.None), row.Int("condition_value"), row.Enum("money_id", MoneyType.None)));
    }

    private sealed record Condition(RatingConditionType Type, int Value, MoneyType Money);
}

public enum RatingConditionType
{
    None = -1,

    /// <summary>A stage, by its full id.</summary>
    PassStage,
    ClaimLandmark,
    OpenEquipmentRarity,
    SpendMoney,

    /// <summary>A <see cref="FeatureType"/>.</summary>
    UnlockFeature,
}
