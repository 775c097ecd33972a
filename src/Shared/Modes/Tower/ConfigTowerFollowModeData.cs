namespace Eightfold;

/// <summary>The floors of the tower in one difficulty, from the ground up.</summary>
public sealed class ConfigTowerFollowModeData : SheetAsset<ConfigTowerFollowModeData>
{
    public List<ConfigTowerElementData> AnyConfigTowerElementData { get; } = [];

    /// <summary>Null for a difficulty in which there is no tower.</summary>
    public static ConfigTowerFollowModeData? Of(DifficultLevel difficulty, RuleBook rules) => Enum.GetName(difficulty) is { } name
        ? rules.Content.Try<ConfigTowerFollowModeData>(Loaders.ConfigTowerFollowModeData.PathOf(name: name.ToLowerInvariant())) : null;

    /// <summary>Null for a floor that isn't there.</summary>
    public ConfigTowerElementData? CalculateConfigTowerElementData(int floorId) => AnyConfigTowerElementData.Find(floor => floor.FloorId == floorId);

    public int CalculateMaxFloorTower() => AnyConfigTowerElementData.Count;

    protected override void LoadData(List<SheetRow> rows) =>
        AnyConfigTowerElementData.AddRange(Sheet.Group(rows, "floor").Select(floor => new ConfigTowerElementData(floor)));
}

/// <summary>What a floor asks and gives.</summary>
public sealed class ConfigTowerElementData(List<SheetRow> rows)
{
    public int FloorId { get; } = rows[0].Int("floor");

    public Money Cost { get; } = new(MoneyType.Stamina, (long)rows[0].Float("stamina_cost"));

    /// <summary>Of all who go, together.</summary>
    public int CombatPowerRequired { get; } = (int)rows[0].Float("cp_min");

    /// <summary>A video pays it once more.</summary>
    public bool Ads { get; } = rows[0].Bool("ads");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>Seconds in which it has to be won.</summary>
    public int TimeOut { get; } = rows[0].Int("time_out");

    /// <summary>The ground that it is fought on.</summary>
    public string Map { get; } = rows[0].String("map");

    /// <summary>The level of those who come there for the first time.</summary>
    public int HeroLevel { get; } = rows[0].Int("hero_level");
}
