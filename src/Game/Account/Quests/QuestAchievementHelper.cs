using System.Globalization;

namespace Eightfold;

/// <summary>Descriptions of quests. Their texts have placeholders for the required number and the target.</summary>
public static class QuestAchievementHelper
{
    private static readonly string[] DungeonNameKeys = ["gold_dungeon_title", "crystal_dungeon_title", "item_dungeon_title"];

    /// <summary>Functions that return the name of a quest's target, by quest type. For all other types, the text contains the target's id.</summary>
    private static readonly Dictionary<QuestType, Func<int, string>> TargetNames = new()
    {
        [QuestType.HERO_ENHANCE_STAT] = stat => stat < 1 ? AnyText : StatFormatter.GetStatName((StatType)stat),
        [QuestType.HERO_USE_CAMPAIGN] = HeroName,
        [QuestType.KILL_HERO] = HeroName,
        [QuestType.ENEMY_KILLER] = EnemyName,
        [QuestType.BOSS_KILLER] = EnemyName,
        [QuestType.CAMPAIGN_KILL_ENEMY] = EnemyName,
        [QuestType.CAMPAIGN_PASS_STAGE] = stage => stage < 1 ? AnyText : StageName(stage),
        [QuestType.CAMPAIGN_REACH_STAR_DIFFICULT] = DifficultyName,
        [QuestType.TRIAL_BOSS_DIFFICULT_CLEAR] = DifficultyName,
        [QuestType.ITEM_LEVEL_REACH] = RarityName,
        [QuestType.ITEM_OWN_RARITY] = RarityName,
        [QuestType.COLLECT_RUNE_RARITY] = RarityName,
        [QuestType.DAILY_DUNGEON_WIN] = DungeonName,
        [QuestType.ARENA_WIN_GREATER_HP] = percent => $"{percent}%",
        [QuestType.SPEND_MONEY] = MoneyName,
        [QuestType.EARN_MONEY] = MoneyName,
    };

    /// <summary>Quest types whose text has the target as the first placeholder.</summary>
    private static readonly QuestType[] TargetFirstTypes = [QuestType.ITEM_LEVEL_REACH, QuestType.KILL_HERO];

    private static string AnyText => TextKeys.ANY.Localize();

    /// <param name="description">Text key of the quest's description.</param>
    public static string GetDescription(QuestType type, string description, long required, int targetId)
    {
        var target = TargetNames.TryGetValue(type, out var getName) ? getName(targetId)
            : targetId == BaseQuestData.AnyTarget ? AnyText
            : targetId.ToString(CultureInfo.InvariantCulture);
        return TargetFirstTypes.Contains(type)
            ? UtilityGame.Format(description.Localize(), target, required)
            : UtilityGame.Format(description.Localize(), required, target);
    }

    public static string DungeonName(int dungeonId) => (uint)dungeonId < DungeonNameKeys.Length ? DungeonNameKeys[dungeonId].Localize() : AnyText;

    private static string HeroName(int heroId) => HeroProfile.Of(heroId).GetLocalizedName();

    private static string EnemyName(int enemyId) => enemyId < 0 ? AnyText : AssetPaths.EnemyInfoConfig.Get()!.GetEnemyName(enemyId);

    private static string RarityName(int rarity) => rarity < 1 ? AnyText : ItemHelper.GetRarityName((RarityType)rarity);

    private static string DifficultyName(int difficulty) => UtilityGame.GetDifficultyName((DifficultyLevel)difficulty);

    private static string MoneyName(int money) => CurrencyTexts.GetNameInSentence(money);

    /// <summary>Returns the name of a stage, for example "Stage 1–5 (Hard)".</summary>
    internal static string StageName(int fullStageId)
    {
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        return $"{TextKeys.STAGE.Localize()} {map}–{stage} ({UtilityGame.GetDifficultyName(difficulty)})";
    }
}
