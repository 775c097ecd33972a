namespace Eightfold;

/// <summary>Quest descriptions, and claiming of quest rewards.</summary>
public static class OwnQuests
{
    /// <summary>Text keys of the star conditions of campaign stages, indexed by <see cref="StageQuestType"/>.</summary>
    private static readonly string[] StarKeys =
    [
        "stage_quest_win", "stage_quest_win_time", "stage_quest_destroy_hidden_box", "stage_quest_kill_by_skill", "stage_quest_kill_by_dash_atk",
        "stage_quest_double_jump", "stage_quest_greater_hp", "stage_quest_hp_never_below", "stage_quest_kill_consecutive", "stage_quest_combo",
        "stage_quest_take_hit_not_exceed", "stage_quest_use_skill", "stage_quest_use_hero",
    ];

    extension(BaseQuestData quest)
    {
        public string GetDescription() => QuestAchievementHelper.GetDescription(quest.Type, quest.DescriptionKey, quest.Required, quest.TargetId);
    }

    extension(StageQuestData quest)
    {
        public string GetDescription() => UtilityGame.Format(
            StarKeys[(int)quest.StageQuestType].Localize(),
            quest.StageQuestType == StageQuestType.UseHero ? HeroBannerInfo.Of(quest.QuestValue).GetHeroNameLocalized() : quest.QuestValue);
    }

    extension(BingoClaim claim)
    {
        public string TextOf(RandomQuestProgress quest, EventContext now) =>
            claim.QuestsOf(now)[quest.QuestId] is { } asked
                ? QuestAchievementHelper.GetDescription(asked.Type, asked.Description, quest.Required, quest.TargetId)
                : "";
    }

    extension(PlayerQuest quests)
    {
        /// <summary>Marks the quest as claimed and adds its reward. Does nothing if it was claimed before.</summary>
        public void ClaimQuest(ByteIdAndFullRewardInbound answer)
        {
            if (quests.QuestProgress.Claim(answer.Id)) ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
        }

        public void ClaimLandmark(ByteIdAndFullRewardInbound answer)
        {
            if (!quests.LandmarkClaimed.Contains(answer.Id))
            {
                quests.LandmarkClaimed.Add(answer.Id);
                ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            }
            RatingMoments.Note(RatingConditionType.ClaimLandmark, answer.Id);
        }
    }

    extension(PlayerAchievement achievements)
    {
        /// <summary>Marks the achievement as claimed and adds its reward. Does nothing if it was claimed before.</summary>
        public void Claim(ShortIdAndFullRewardInbound answer) => ClaimFrom(achievements.AchievementProgress, answer);

        /// <summary>Claims an arena achievement.</summary>
        public void ClaimInArena(ShortIdAndFullRewardInbound answer) => ClaimFrom(achievements.AchievementArenaProgress, answer);
    }

    private static void ClaimFrom(Dictionary<int, QuestProgress> achievements, ShortIdAndFullRewardInbound answer)
    {
        if (achievements.Claim(answer.Id)) ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
    }
}
