using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// One row of a table, with access by column name. It implements the column conventions that all tables share for
/// rewards, prices and stats. An invalid cell is logged with its position and read as the default.
/// </summary>
public sealed class SheetRow(Columns columns, List<string> cells, int line)
{
    /// <summary>Maximum number of rewards or costs in numbered columns, such as "res_type_0".</summary>
    private const int MaxNumberedColumns = 20;

    private static readonly (string Column, StatType Stat)[] StatColumns =
    [
        ("health", StatType.Health), ("attack", StatType.PhysicalDamage), ("power", StatType.MagicalDamage),
        ("atk_speed", StatType.AttackSpeed), ("move_speed", StatType.MoveSpeed), ("armor", StatType.PhysicalDefense),
        ("magic_resistance", StatType.MagicResistance), ("crit_rate", StatType.CriticalRate),
        ("crit_damage", StatType.CriticalDamage), ("life_steal", StatType.LifeSteal), ("walk_speed", StatType.WalkSpeed),
        ("reduce_damage", StatType.ReduceDamage),
    ];

    public bool HasColumn(string column) => columns.FindAndMarkAsRead(column) >= 0;

    /// <summary>Names of all columns, from left to right.</summary>
    public IEnumerable<string> ColumnNames => columns.Names;

    /// <summary>File and line, for log messages.</summary>
    public string Position => $"{columns.File}({line})";

    public string String(string column) => Raw(column) ?? "";

    public int Int(string column, int fallback = 0) => Read(column, fallback);

    public long Long(string column, long fallback = 0) => Read(column, fallback);

    public float Float(string column, float fallback = 0) => Read(column, fallback);

    public bool Bool(string column) => Cell(column) is { Length: > 0 } cell && (bool.TryParse(cell, out var value) ? value : LogInvalid(column, cell, false));

    /// <summary>Reads two numbers from one cell. A single number is x, and y is 0.</summary>
    public Vector2 Vector2(string column, char separator = ';')
    {
        if (Cell(column) is not { Length: > 0 } cell) return default;
        try
        {
            return UtilityGame.ParseVector2(cell, separator);
        }
        catch (FormatException)
        {
            return LogInvalid(column, cell, default(Vector2));
        }
    }

    public T Enum<T>(string column, T fallback = default) where T : struct, Enum =>
        Cell(column) is not { Length: > 0 } cell ? fallback
        : System.Enum.TryParse<T>(cell, ignoreCase: true, out var value) && System.Enum.IsDefined(value) ? value : LogInvalid(column, cell, fallback);

    /// <summary>Reads the reward in the unnumbered columns, such as "res_type"; null if they are empty.</summary>
    public Resource? Reward(string prefix = "") => ReadReward(prefix, "");

    /// <summary>Reads the rewards in the unnumbered columns, then those in the numbered ones ("res_type_0" …).</summary>
    public List<Resource> Rewards(string prefix = "")
    {
        var found = new List<Resource>();
        if (ReadReward(prefix, "") is { } unnumbered) found.Add(unnumbered);
        for (var i = 0; i < MaxNumberedColumns; i++)
            if (ReadReward(prefix, "_" + i) is { } numbered)
                found.Add(numbered);
        return found;
    }

    /// <summary>Reads the price in the unnumbered columns; free if they are empty.</summary>
    public Money Cost(string prefix = "") => ReadCost(prefix, "") ?? Money.FREE;

    public List<Money> Costs(string prefix = "")
    {
        var found = new List<Money>();
        if (ReadCost(prefix, "") is { } unnumbered) found.Add(unnumbered);
        for (var i = 0; i < MaxNumberedColumns; i++)
            if (ReadCost(prefix, "_" + i) is { } numbered)
                found.Add(numbered);
        return found;
    }

    /// <summary>Reads all stats whose columns have a value.</summary>
    public List<StatValue> Stats()
    {
        var found = new List<StatValue>();
        foreach (var (column, stat) in StatColumns)
            if (Float(column, fallback: float.NaN) is var value && !float.IsNaN(value))
                found.Add(new StatValue(stat, value));
        return found;
    }

    private Resource? ReadReward(string prefix, string suffix)
    {
        var column = prefix + ResourceTags.RESOURCE_TYPE_TAG + suffix;
        if (Cell(column) is not { Length: > 0 }) return null;
        var type = Enum<ResourceType>(column);
        var id = Int(prefix + ResourceTags.RESOURCE_ID_TAG + suffix, type == ResourceType.HeroExp ? -1 : 0);
        return type == ResourceType.None ? null : new Resource(type, id, Long(prefix + ResourceTags.RESOURCE_VALUE_TAG + suffix));
    }

    private Money? ReadCost(string prefix, string suffix)
    {
        var column = prefix + ResourceTags.MONEY_TYPE_TAG + suffix;
        if (Cell(column) is not { Length: > 0 }) return null;
        return new Money(Enum<MoneyType>(column), Long(prefix + ResourceTags.MONEY_VALUE_TAG + suffix));
    }

    private string? Cell(string column) => Raw(column)?.Trim();

    private string? Raw(string column) => columns.FindAndMarkAsRead(column) is var index and >= 0 && index < cells.Count ? cells[index] : null;

    private T Read<T>(string column, T fallback) where T : IParsable<T> =>
        Cell(column) is not { Length: > 0 } cell ? fallback
        : T.TryParse(cell, CultureInfo.InvariantCulture, out var value) ? value : LogInvalid(column, cell, fallback);

    private T LogInvalid<T>(string column, string cell, T fallback)
    {
        Log.Error($"{Position}: \"{cell}\" isn't a valid {typeof(T).Name} ({column})");
        return fallback;
    }
}
