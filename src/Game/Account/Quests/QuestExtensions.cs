namespace Eightfold;

/// <summary>Quest descriptions, and claiming of quest rewards.</summary>
public static class QuestExtensions
{
    /// <summary>Text keys of the star conditions of campaign stages, indexed by <see cref="StageQuestType"/>.</summary>
    private static readonly string[] StarConditionKeys =
    [
        "stage_quest_win", "stage_quest_win_time", "stage_quest_destroy_hidden_box", "stage_quest_kill_by_skill", "stage_quest_kill_by_dash_atk",
        "stage_quest_double_jump", "stage_quest_greater_hp", "stage_quest_hp_never_below", "stage_quest_kill_consecutive", "stage_quest_combo",
        "stage_quest_take_hit_not_exceed", "stage_quest_use_skill", "stage_quest_use_hero",
    ];

    extension(BaseQuestData quest)
    {
        public string GetDescription() => QuestAchievementHelper.GetDescription(quest.Type, quest.DescriptionKey, quest.RequiredProgress, quest.TargetId);
    }

    extension(StageQuestData quest)
    {
        public string GetDescription() => UtilityGame.Format(
            StarConditionKeys[(int)quest.StageQuestType].Localize(),
            quest.StageQuestType == StageQuestType.UseHero ? HeroProfile.Of(quest.QuestValue).GetLocalizedName() : quest.QuestValue);
    }

    extension(BingoClaim claim)
    {
        public string GetQuestDescription(RandomQuestProgress quest, EventContext context) =>
            claim.QuestsOf(context)[quest.QuestId] is { } questData
                ? QuestAchievementHelper.GetDescription(questData.Type, questData.DescriptionKey, quest.RequiredAmount, quest.TargetId)
                : "";
    }

    extension(PlayerQuest quests)
    {
        /// <summary>Marks the quest as claimed and adds its reward. Does nothing if it was claimed before.</summary>
        public void ClaimQuest(ByteIdAndFullRewardInbound response)
        {
            if (quests.QuestProgress.Claim(response.Id)) ResourcesUtil.Instance.ReceiveAndShow(response.FullReward);
        }

        /// <summary>Marks the milestone as claimed and adds its reward, unless it was claimed before.</summary>
        public void ClaimMilestone(ByteIdAndFullRewardInbound response)
        {
            if (!quests.ClaimedMilestoneIds.Contains(response.Id))
            {
                quests.ClaimedMilestoneIds.Add(response.Id);
                ResourcesUtil.Instance.ReceiveAndShow(response.FullReward);
            }
            RatingTriggers.Report(RatingConditionType.ClaimLandmark, response.Id);
        }
    }

    extension(PlayerAchievement achievements)
    {
        /// <summary>Marks the achievement as claimed and adds its reward. Does nothing if it was claimed before.</summary>
        public void Claim(ShortIdAndFullRewardInbound response) => ClaimAchievement(achievements.AchievementProgress, response);

        /// <summary>Marks an arena achievement as claimed and adds its reward. Does nothing if it was claimed before.</summary>
        public void ClaimInArena(ShortIdAndFullRewardInbound response) => ClaimAchievement(achievements.ArenaAchievementProgress, response);
    }

    private static void ClaimAchievement(Dictionary<int, QuestProgress> achievements, ShortIdAndFullRewardInbound response)
    {
        if (achievements.Claim(response.Id)) ResourcesUtil.Instance.ReceiveAndShow(response.FullReward);
    }
}
