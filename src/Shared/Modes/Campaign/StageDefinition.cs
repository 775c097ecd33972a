using System.Globalization;

namespace Eightfold;

/// <summary>Price, requirements, quests and rewards of a stage.</summary>
public sealed class StageDefinition : SheetAsset<StageDefinition>
{
    /// <summary>Text key.</summary>
    public string NameKey { get; private set; } = "";

    /// <inheritdoc cref="NameKey"/>
    public string DescriptionKey { get; private set; } = "";

    public int StaminaCost { get; private set; }

    /// <summary>Hero level expected for the first attempt.</summary>
    public int ExpectedHeroLevel { get; private set; }

    /// <summary>Recommended combat power.</summary>
    public int RecommendedPower { get; private set; }

    /// <summary>Whether a specific hero is required.</summary>
    public bool RequiresHero { get; private set; }

    /// <summary>Map that replaces the stage's own; empty for none.</summary>
    public string MapOverride { get; private set; } = "";

    /// <summary>Names of the traps, each with the index of the arena that contains it.</summary>
    public List<(string Name, int Arena)> Traps { get; } = [];

    /// <summary>Rewards for every victory.</summary>
    public List<Resource> RepeatRewards { get; } = [];

    public List<Resource> FirstClearRewards { get; } = [];

    /// <summary>Rewards in the stage's hidden box; empty if there is none.</summary>
    public List<Resource> HiddenRewards { get; } = [];

    /// <summary>Stage quests, in the order of the stars.</summary>
    public List<StageQuestData> Quests { get; } = [];

    public StageRewards Rewards => new(RepeatRewards, FirstClearRewards);

    /// <summary>Price of getting the rewards without a battle. The player must have all stars of the stage.</summary>
    public Money[] CostToSkip => [new Money(MoneyType.SkipTicket, 1), new Money(MoneyType.Stamina, StaminaCost)];

    protected override void LoadData(List<SheetRow> rows)
    {
        NameKey = rows[0].String("name");
        DescriptionKey = rows[0].String("description");
        StaminaCost = rows[0].Int("stamina_cost");
        ExpectedHeroLevel = rows[0].Int("hero_level");
        RecommendedPower = rows[0].Int("power");
        RequiresHero = rows[0].Bool("is_required_hero");
        MapOverride = rows[0].String("map_override");
        foreach (var trap in rows[0].String("traps").Split(';', StringSplitOptions.RemoveEmptyEntries))
            Traps.Add((trap.Split(' ')[0], int.Parse(trap.Split(' ')[1], CultureInfo.InvariantCulture) - 1));
        foreach (var row in rows)
        {
            RepeatRewards.AddRange(row.Rewards());
            FirstClearRewards.AddRange(row.Rewards("fc_"));
            HiddenRewards.AddRange(row.Rewards("box_"));
            if (row.String("quest_type").Length > 0) Quests.Add(new(row.Enum<StageQuestType>("quest_type"), row.Int("quest_value")));
        }
    }
}

/// <param name="QuestValue">Target value in seconds, hits, enemies or percent, depending on the type of the quest.</param>
public readonly record struct StageQuestData(StageQuestType StageQuestType, int QuestValue);
