namespace Eightfold;

/// <summary>Requirement and rewards of a quest. The base of all quests in the game.</summary>
public class BaseQuestData(List<SheetRow> rows) : IEventStep
{
    /// <summary>Value of <see cref="TargetId"/> for quests without a specific target.</summary>
    public const int AnyTarget = -1;

    public int Id { get; } = rows[0].Int("id");

    public QuestType Type { get; } = rows[0].Enum<QuestType>("type");

    /// <summary>Id of the required hero, enemy, stage or currency, depending on the type.</summary>
    public int TargetId { get; } = rows[0].Int("target_id", AnyTarget);

    public long RequiredProgress { get; } = rows[0].Long("required");

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];

    public string IconName { get; } = rows[0].String("icon");

    /// <summary>A text key.</summary>
    public string DescriptionKey { get; } = rows[0].String("description");

    /// <summary>Adds progress if the action counts for the quest.</summary>
    /// <returns>Whether the action counted.</returns>
    public bool AddProgress(QuestProgress progress, QuestType action, long amount, int targetId)
    {
        if (progress.State != QuestState.Doing || action != Type || (TargetId != AnyTarget && TargetId != targetId)) return false;
        progress.Progress = TracksMaximum(Type) ? Math.Max(progress.Progress, amount) : progress.Progress + amount;
        if (progress.Progress >= RequiredProgress) progress.State = QuestState.Done;
        return true;
    }

    /// <summary>Whether a quest tracks the highest value reached instead of a sum.</summary>
    internal static bool TracksMaximum(QuestType type) => type is QuestType.ACCOUNT_REACH_LEVEL or QuestType.ACCOUNT_LOGIN_CONSECUTIVE
        or QuestType.HERO_REACH_LEVEL or QuestType.HERO_SKILL_LEVEL_REACH or QuestType.ITEM_LEVEL_REACH
        or QuestType.ITEM_OWN_RARITY or QuestType.COMBAT_POWER_REACH
        or QuestType.CAMPAIGN_REACH_STAR_DIFFICULT or QuestType.SURVIVAL_WAVE_REACH or QuestType.TRIAL_BOSS_TOTAL_STAR_REACH
        or QuestType.DERA_ZUDUDED_REACH_LEVEL or QuestType.DERA_ZUDUDED_SKILL_LEVEL_REACH or QuestType.DERA_ZUDUDED_WEAPON_REACH_LEVEL;
}

/// <summary>A daily quest. It also rewards quest points, which count towards the daily milestones.</summary>
public sealed class DailyQuestData : BaseQuestData
{
    public DailyQuestData(List<SheetRow> rows) : base(rows) =>
        Rewards.Add(new Resource(ResourceType.Money, (int)MoneyType.QuestPoint, rows[0].Int("quest_point")));
}

/// <summary>An achievement, which may follow another one in a chain.</summary>
public sealed class AchievementData(List<SheetRow> rows) : BaseQuestData(rows)
{
    /// <summary>Value of <see cref="PreviousId"/> and <see cref="NextId"/> at the ends of a chain.</summary>
    public const int NoAchievement = -1;

    /// <summary>A text key.</summary>
    public string TitleKey { get; } = rows[0].String("title");

    public AchievementGroup Group { get; } = rows[0].Enum<AchievementGroup>("group");

    public int PreviousId { get; } = rows[0].Int("previous", NoAchievement);

    public int NextId { get; internal set; } = NoAchievement;
}

public enum AchievementGroup { All = -1, Upgrade, Campaign, Equipment, Other }

/// <summary>A milestone: a chest for reaching a number of quest points in a day.</summary>
public sealed class QuestMilestone(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public int RequiredPoints { get; } = rows[0].Int("required");

    public List<Resource> Rewards { get; } = [.. rows.Select(row => row.Reward()).OfType<Resource>()];
}
