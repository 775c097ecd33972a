namespace Eightfold;

/// <summary>Conditions that trigger a prompt to rate the game. There is one table for the store, and one for the Facebook page.</summary>
public sealed class RatingConditionData : SheetAsset<RatingConditionData>
{
    private readonly List<Condition> _conditions = [];

    public bool Contains(RatingConditionType type, int value) => _conditions.Exists(row => row.Type == type && row.Value == value);

    /// <summary>Amount of a currency that has to be spent in one day; null if there is no such condition.</summary>
    public int? GetRequiredSpending(MoneyType money) =>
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

    /// <summary>A stage was cleared; the value is its full id.</summary>
    PassStage,

    /// <summary>A milestone of the daily quests was claimed; the value is its id.</summary>
    ClaimLandmark,

    /// <summary>The player got a piece of equipment; the value is its rarity.</summary>
    OpenEquipmentRarity,

    /// <summary>The player has spent an amount of a currency in one day; the value is the amount.</summary>
    SpendMoney,

    /// <summary>A feature was unlocked; the value is a <see cref="FeatureType"/>.</summary>
    UnlockFeature,
}
