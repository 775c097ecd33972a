namespace Eightfold;

/// <summary>Floors of the tower in one difficulty, in ascending order.</summary>
public sealed class TowerFloors : SheetAsset<TowerFloors>
{
    public List<TowerFloor> Floors { get; } = [];

    /// <summary>Returns the floors of a difficulty, or null if the tower doesn't have it.</summary>
    public static TowerFloors? Find(DifficultyLevel difficulty, RuleBook rules) => Enum.GetName(difficulty) is { } name
        ? rules.Content.GetOptional<TowerFloors>(AssetPaths.TowerFloors.PathOf(name: name.ToLowerInvariant())) : null;

    /// <summary>Returns a floor, or null if there is none with that id.</summary>
    public TowerFloor? GetFloor(int floorId) => Floors.Find(floor => floor.FloorId == floorId);

    public int CountFloors() => Floors.Count;

    protected override void LoadData(List<SheetRow> rows) =>
        Floors.AddRange(Sheet.Group(rows, "floor").Select(floor => new TowerFloor(floor)));
}

/// <summary>Price, requirements and rewards of a floor.</summary>
public sealed class TowerFloor(List<SheetRow> rows)
{
    public int FloorId { get; } = rows[0].Int("floor");

    public Money Cost { get; } = new(MoneyType.Stamina, (long)rows[0].Float("stamina_cost"));

    /// <summary>Required combat power of the whole team.</summary>
    public int RequiredPower { get; } = (int)rows[0].Float("cp_min");

    /// <summary>Whether an ad doubles the rewards.</summary>
    public bool HasAdBonus { get; } = rows[0].Bool("ads");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>Time limit in seconds.</summary>
    public int TimeLimit { get; } = rows[0].Int("time_out");

    /// <summary>Name of the map.</summary>
    public string MapName { get; } = rows[0].String("map");

    /// <summary>Hero level expected for the first attempt.</summary>
    public int ExpectedHeroLevel { get; } = rows[0].Int("hero_level");
}
