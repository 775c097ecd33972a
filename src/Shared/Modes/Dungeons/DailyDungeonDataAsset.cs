namespace Eightfold;

/// <summary>The dungeons of the day, by their numbers in requests, tables and records.</summary>
public enum DungeonTab { Gold, Crystal, Item }

/// <summary>What the dungeons of the day ask and give.</summary>
public sealed class DailyDungeonDataAsset : SheetAsset<DailyDungeonDataAsset>
{
    public List<DailyDungeonData> DailyDungeons { get; private set; } = [];

    /// <summary>Null for one that isn't there.</summary>
    public DailyDungeonData? GetDailyDungeonData(int dungeon) => DailyDungeons.Find(row => row.Id == dungeon);

    protected override void LoadData(List<SheetRow> rows) => DailyDungeons = [.. Sheet.Group(rows, "id").Select(dungeon => new DailyDungeonData(dungeon))];
}

public sealed class DailyDungeonData(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    /// <summary>Taken with a victory.</summary>
    public Money Cost { get; } = new((MoneyType)rows[0].Int("money_type"), 1);

    /// <summary>How many tickets there are at least each morning.</summary>
    public int NumberDailyTicket { get; } = rows[0].Int("daily_ticket");

    /// <summary>Tickets that videos give in a day; the ladder of adverts adds some.</summary>
    public int NumberTicketAds { get; } = rows[0].Int("ads_ticket");

    /// <summary>What comes down in its halls, see <c>campaign/traps</c>; empty for nothing.</summary>
    public string Trap { get; } = rows[0].String("trap");

    public List<DailyDungeonDataElement> DailyDungeonDataElements { get; } =
        [.. Sheet.Group(rows, "difficult").Select(difficulty => new DailyDungeonDataElement(difficulty))];

    /// <summary>For who doesn't want to fight again.</summary>
    public Money[] CostToSkip => [Cost, new Money(MoneyType.SkipTicket, 1)];

    public string Name => $"{((DungeonTab)Id).ToString().ToLowerInvariant()}_dungeon";

    public DailyDungeonDataElement? GetDungeonElement(DifficultLevel difficulty) => DailyDungeonDataElements.Find(element => element.Difficulty == difficulty);

    /// <summary>Tickets that videos give him in a day.</summary>
    public int MostAdverts(Buyer player) =>
        NumberTicketAds + (player.Rules.Get(Loaders.VipIaaData).GetVipConfigData(player.Info.VipIaaLevel)?.BonusDungeonViewAds ?? 0);
}

public sealed class DailyDungeonDataElement(List<SheetRow> rows)
{
    public DifficultLevel Difficulty { get; } = (DifficultLevel)rows[0].Int("difficult");

    /// <summary>A picture of the place.</summary>
    public string Banner { get; } = rows[0].String("banner");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];
}
