/*
 * Checks how quests and achievements are described, revealed and sorted. Each test opens a
 * GameWorld because names, texts and quest lists come from its assets, so the expected ids and
 * names depend on them. Progress and claims are passed in by the tests.
 */
namespace Eightfold.Tests;

public class QuestTests
{
    [Theory]
    [InlineData(QuestType.SPEND_MONEY, "quest_spend_money", 30, 3, "Spend 30 stamina")]
    [InlineData(QuestType.HERO_REACH_LEVEL, "quest_hero_level", 15, -1, "Bring a hero to level 15")]
    [InlineData(QuestType.ENEMY_KILLER, "{0} × {1}", 9, 1, "#9 × Vorazul")]
    [InlineData(QuestType.CAMPAIGN_KILL_ENEMY, "{0} × {1}", 9, -1, "#9 × any")]
    [InlineData(QuestType.CAMPAIGN_PASS_STAGE, "{0} × {1}", 1, 120105, "#1 × Stage 1–5 (Hard)")]
    [InlineData(QuestType.CAMPAIGN_PASS_STAGE, "{0} × {1}", 5, -1, "#5 × any")]
    [InlineData(QuestType.ITEM_LEVEL_REACH, "{0} to {1}", 10, 5, "#Legendary to 10")]
    [InlineData(QuestType.KILL_HERO, "{0} × {1}", 3, 0, "#Vuru × 3")]
    [InlineData(QuestType.ARENA_WIN_GREATER_HP, "{0}, {1}", 2, 60, "#2, 60%")]
    // A description that isn't a localization key is marked with #.
    public void QuestDescriptionNamesItsRequirement(QuestType type, string description, long required, int target, string expectedText)
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // The type decides which value fills {0}: the required number for ENEMY_KILLER, but the
        // target for KILL_HERO and ITEM_LEVEL_REACH. Where a placeholder shows the target, -1
        // becomes "any".
        Assert.Equal(expectedText, QuestAchievementHelper.GetDescription(type, description, required, target));
    }

    [Fact]
    public void NextAchievementOfEachSeriesIsVisible()
    {
        using var world = new GameWorld();
        var achievements = AssetPaths.AchievementData.Get()!;
        Assert.Equal([1, 6], GetVisibleIds());
        // Claiming 1 reveals its successor 2, while the series that starts with 6 stays where it
        // was.
        Assert.Equal([2, 6], GetVisibleIds(1));
        // Achievement 5 is claimed too but remains visible as the last of its series, so a
        // finished series doesn't vanish.
        Assert.Equal([5, 10], GetVisibleIds(1, 2, 3, 4, 5, 6, 7, 8, 9));

        int[] GetVisibleIds(params int[] claimed) =>
            [.. achievements.GetVisibleAchievements(AchievementGroup.Upgrade, claimed).Select(achievement => achievement.Id)];
    }

    [Fact]
    public void ClaimableQuestsComeFirst()
    {
        using var world = new GameWorld();
        var quests = new Dictionary<int, QuestProgress>
        {
            [1] = new() { Progress = 1, State = QuestState.Claimed }, [2] = new() { Progress = 1 }, [3] = new() { Progress = 90 },
            [4] = new() { Progress = 30, State = QuestState.Done },
        };
        // Quest 4 leads because it is done but unclaimed, and the claimed quest 1 goes last.
        // Between them, the one with progress 90 precedes the one with 1.
        Assert.Equal([4, 3, 2, 1], quests.Sorted(AssetPaths.DailyQuests.Get()!.Quests.Take(4)).Select(quest => quest.Id));
    }
}
