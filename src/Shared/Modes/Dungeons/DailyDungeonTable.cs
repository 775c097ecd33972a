namespace Eightfold;

/// <summary>Daily dungeons. Requests, tables and saved data contain the numeric values.</summary>
public enum DungeonType { Gold, Crystal, Item }

/// <summary>Prices and rewards of the daily dungeons.</summary>
public sealed class DailyDungeonTable : SheetAsset<DailyDungeonTable>
{
    public List<DailyDungeonData> DailyDungeons { get; private set; } = [];

    /// <summary>Returns the table of a dungeon, or null for an unknown one.</summary>
    public DailyDungeonData? GetDailyDungeonData(int dungeon) => DailyDungeons.Find(row => row.Id == dungeon);

    protected override void LoadData(List<SheetRow> rows) => DailyDungeons = [.. Sheet.Group(rows, "id").Select(dungeon => new DailyDungeonData(dungeon))];
}

public sealed class DailyDungeonData(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    /// <summary>Price, paid only after a victory.</summary>
    public Money Cost { get; } = new((MoneyType)rows[0].Int("money_type"), 1);

    /// <summary>Number of tickets to which the player's stock is filled up at the beginning of a day.</summary>
    public int MinDailyTickets { get; } = rows[0].Int("daily_ticket");

    /// <summary>Maximum number of tickets for ads a day, without the bonus for the player's ad VIP level.</summary>
    public int MaxAdTickets { get; } = rows[0].Int("ads_ticket");

    /// <summary>Name of the trap in the dungeon, from <c>campaign/traps</c>; empty for none.</summary>
    public string TrapName { get; } = rows[0].String("trap");

    public List<DungeonDifficulty> Difficulties { get; } =
        [.. Sheet.Group(rows, "difficult").Select(difficulty => new DungeonDifficulty(difficulty))];

    /// <summary>Price of getting the rewards without a battle.</summary>
    public Money[] CostToSkip => [Cost, new Money(MoneyType.SkipTicket, 1)];

    public string Name => $"{((DungeonType)Id).ToString().ToLowerInvariant()}_dungeon";

    public DungeonDifficulty? GetDifficulty(DifficultyLevel difficulty) => Difficulties.Find(element => element.Difficulty == difficulty);

    /// <summary>Maximum number of tickets for ads a day, including the bonus for the player's ad VIP level.</summary>
    public int MaxAdTicketsFor(PlayerContext player) =>
        MaxAdTickets + (player.Rules.Get(AssetPaths.VipIaaData).GetLevelConfig(player.Info.VipIaaLevel)?.BonusDungeonAdTickets ?? 0);
}

public sealed class DungeonDifficulty(List<SheetRow> rows)
{
    public DifficultyLevel Difficulty { get; } = (DifficultyLevel)rows[0].Int("difficult");

    /// <summary>Name of the banner sprite.</summary>
    public string BannerName { get; } = rows[0].String("banner");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];
}
