namespace Eightfold;

/// <summary>Requests to claim the rewards of quests and achievements.</summary>
public static class QuestAchievementHandler
{
    private static PlayerQuest? Quests => DataAccountPlayer.PlayerQuest;

    private static PlayerAchievement? Achievements => DataAccountPlayer.PlayerAchievement;

    public static void ClaimQuest(int questId) => Requests.Ask<ByteIdAndFullRewardInbound>(
        OpCode.QUEST_CLAIM, new UnknownOutbound().PutByte(questId), answer =>
        {
            Quests?.ClaimQuest(answer);
            QuestSignals.QuestClaim.Post(questId);
        });

    public static void ClaimLandmark(int landmarkId, Action? refused = null) => Requests.Ask<ByteIdAndFullRewardInbound>(
        OpCode.QUEST_LANDMARK_CLAIM, new UnknownOutbound().PutByte(landmarkId), answer =>
        {
            Quests?.ClaimLandmark(answer);
            QuestSignals.QuestLandmarkClaim.Post(landmarkId);
        }, refused);

    public static void ClaimAchievement(int achievementId) => Requests.Ask<ShortIdAndFullRewardInbound>(
        OpCode.ACHIEVEMENT_CLAIM, new UnknownOutbound().PutShort(achievementId), answer =>
        {
            Achievements?.Claim(answer);
            QuestSignals.AchievementClaim.Post(achievementId);
        });

    public static void ClaimArenaAchievement(int achievementId) => Requests.Ask<ShortIdAndFullRewardInbound>(
        OpCode.ARENA_ACHIEVEMENT_CLAIM, new UnknownOutbound().PutShort(achievementId), answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            Achievements?.ClaimInArena(answer);
            QuestSignals.ClaimArenaAchievementSuccess.Post(achievementId);
        });

    public static void ClaimAllQuest(Action? refused = null) =>
        ClaimAll(OpCode.QUEST_CLAIM_ALL, () => Quests?.ClaimAllQuest(), QuestSignals.ClaimAllQuestReward, QuestSignals.QuestClaim, refused);

    public static void ClaimAllAchievement(Action? refused = null) => ClaimAll(
        OpCode.ACHIEVEMENT_CLAIM_ALL, () => Achievements?.AchievementProgress.ClaimAll(), QuestSignals.ClaimAllAchievement,
        QuestSignals.AchievementClaim, refused);

    public static void ClaimAllArenaAchievement() => ClaimAll(
        OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, () => Achievements?.AchievementArenaProgress.ClaimAll(),
        QuestSignals.ClaimAllArenaAchievementSuccess, QuestSignals.ClaimArenaAchievementSuccess);

    private static void ClaimAll(OpCode opCode, Action claimAll, Signal allClaimed, Signal<int?> claimed, Action? refused = null) =>
        Requests.Ask<FullRewardInbound>(opCode, succeeded: answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            claimAll();
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            allClaimed.Post();
            claimed.Post(null);
        }, refused: refused);
}
