using System.Globalization;

namespace Eightfold;

/// <summary>What a stage costs, asks and gives.</summary>
public sealed class StageReward : SheetAsset<StageReward>
{
    /// <summary>A text key.</summary>
    public string NameKey { get; private set; } = "";

    /// <inheritdoc cref="NameKey"/>
    public string DesMap { get; private set; } = "";

    public int StaminaCost { get; private set; }

    /// <summary>The level of those who come there for the first time.</summary>
    public int HeroLevel { get; private set; }

    /// <summary>The combat power that it takes.</summary>
    public int Power { get; private set; }

    /// <summary>It can only be played with a certain hero.</summary>
    public bool IsRequiredHero { get; private set; }

    /// <summary>The map to play on instead of the stage's own; empty for that.</summary>
    public string MapOverride { get; private set; } = "";

    /// <summary>What is dangerous there beside the enemies, and in which arena.</summary>
    public List<(string Name, int Arena)> Traps { get; } = [];

    /// <summary>For every win after the first.</summary>
    public List<Resource> RepeatReward { get; } = [];

    public List<Resource> FirstClearReward { get; } = [];

    /// <summary>In a box that somebody has hidden there; empty where nobody has.</summary>
    public List<Resource> HiddenReward { get; } = [];

    /// <summary>In the order of the stars.</summary>
    public List<StageQuestData> QuestData { get; } = [];

    public StageCampaignReward Pay => new(RepeatReward, FirstClearReward);

    /// <summary>For who has all its stars and doesn't want to fight again.</summary>
    public Money[] CostToSkip => [new Money(MoneyType.SkipTicket, 1), new Money(MoneyType.Stamina, StaminaCost)];

    protected override void LoadData(List<SheetRow> rows)
    {
        NameKey = rows[0].String("name");
        DesMap = rows[0].String("description");
        StaminaCost = rows[0].Int("stamina_cost");
        HeroLevel = rows[0].Int("hero_level");
        Power = rows[0].Int("power");
        IsRequiredHero = rows[0].Bool("is_required_hero");
        MapOverride = rows[0].String("map_override");
        foreach (var trap in rows[0].String("traps").Split(';', StringSplitOptions.RemoveEmptyEntries))
            Traps.Add((trap.Split(' ')[0], int.Parse(trap.Split(' ')[1], CultureInfo.InvariantCulture) - 1));
        foreach (var row in rows)
        {
            RepeatReward.AddRange(row.Rewards());
            FirstClearReward.AddRange(row.Rewards("fc_"));
            HiddenReward.AddRange(row.Rewards("box_"));
            if (row.String("quest_type").Length > 0) QuestData.Add(new(row.Enum<StageQuestType>("quest_type"), row.Int("quest_value")));
        }
    }
}

/// <param name="QuestValue">A number of seconds, hits, enemies or percent, as the kind of quest needs it.</param>
public readonly record struct StageQuestData(StageQuestType StageQuestType, int QuestValue);
