namespace Eightfold;

/// <summary>What a quest asks for and what it brings; all quests of the game are made of this.</summary>
public class BaseQuestData(List<SheetRow> rows) : IEventStep
{
    /// <summary>The quest asks for no special one.</summary>
    public const int AnyTarget = -1;

    public int Id { get; } = rows[0].Int("id");

    public QuestType Type { get; } = rows[0].Enum<QuestType>("type");

    /// <summary>Which hero, enemy, stage or currency, by the type.</summary>
    public int IdTarget { get; } = rows[0].Int("target_id", AnyTarget);

    public long Required { get; } = rows[0].Long("required");

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];

    public string IconName { get; } = rows[0].String("icon");

    /// <summary>A text key.</summary>
    public string DescriptionKey { get; } = rows[0].String("description");

    /// <summary>Counts what was done.</summary>
    /// <returns>Whether the quest asks for it.</returns>
    public bool Count(QuestProgress progress, QuestType done, long amount, int target)
    {
        if (progress.State != QuestState.Doing || done != Type || (IdTarget != AnyTarget && IdTarget != target)) return false;
        progress.Progress = IsHeight(Type) ? Math.Max(progress.Progress, amount) : progress.Progress + amount;
        if (progress.Progress >= Required) progress.State = QuestState.Done;
        return true;
    }

    /// <summary>A height that is reached, not a number of times.</summary>
    internal static bool IsHeight(QuestType type) => type is QuestType.ACCOUNT_REACH_LEVEL or QuestType.ACCOUNT_LOGIN_CONSECUTIVE
        or QuestType.HERO_REACH_LEVEL or QuestType.HERO_SKILL_LEVEL_REACH or QuestType.ITEM_LEVEL_REACH
        or QuestType.ITEM_OWN_RARITY or QuestType.COMBAT_POWER_REACH
        or QuestType.CAMPAIGN_REACH_STAR_DIFFICULT or QuestType.SURVIVAL_WAVE_REACH or QuestType.TRIAL_BOSS_TOTAL_STAR_REACH
        or QuestType.DERA_ZUDUDED_REACH_LEVEL or QuestType.DERA_ZUDUDED_SKILL_LEVEL_REACH or QuestType.DERA_ZUDUDED_WEAPON_REACH_LEVEL;
}

/// <summary>A quest of the day: its points lead to the landmarks.</summary>
public sealed class DailyQuestData : BaseQuestData
{
    public DailyQuestData(List<SheetRow> rows) : base(rows) =>
        Rewards.Add(new Resource(TypeResources.Money, (int)MoneyType.QuestPoint, rows[0].Int("quest_point")));
}

/// <summary>An achievement; some follow another one.</summary>
public sealed class AchievementData(List<SheetRow> rows) : BaseQuestData(rows)
{
    public const int None = -1;

    /// <summary>A text key.</summary>
    public string TitleKey { get; } = rows[0].String("title");

    public AchievementGroup GroupAchievement { get; } = rows[0].Enum<AchievementGroup>("group");

    public int PreviousId { get; } = rows[0].Int("previous", None);

    public int NextId { get; internal set; } = None;
}

public enum AchievementGroup { All = -1, Upgrade, Campaign, Equipment, Other }

/// <summary>A chest on the way of the day's quest points.</summary>
public sealed class QuestLandmarkData(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public int PointRequired { get; } = rows[0].Int("required");

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];
}
