/*
 * Sends claim requests and, once the server accepts, brings the client's copy of the account up to
 * date. A single claim hands the response to the player's quest or achievement data, which marks
 * the entry and adds the reward only if it wasn't claimed before; then a signal with the requested
 * id is posted. The claim-all methods share one path, which marks the entries and adds one
 * combined reward. A refusal changes nothing locally and leads to a reload of the progress.
 */
namespace Eightfold;

/// <summary>Requests to claim the rewards of quests and achievements. If the server refuses, the progress is requested again.</summary>
public static class QuestAchievementHandler
{
    /// <summary>
    /// Read again at each use, so a response works on the data present when it arrives. While this
    /// is null, a single claim adds no reward but still posts its signal.
    /// </summary>
    private static PlayerQuest? Quests => DataAccountPlayer.PlayerQuest;

    private static PlayerAchievement? Achievements => DataAccountPlayer.PlayerAchievement;

    public static void ClaimQuest(int questId) => Requests.Ask<ByteIdAndFullRewardInbound>(
        OpCode.QUEST_CLAIM, new OutboundBuilder().PutByte(questId), response =>
        {
            Quests?.ClaimQuest(response);
            QuestSignals.QuestClaimed.Post(questId);
        }, ReloadProgress);

    /// <summary>Claims the reward of a milestone, which requires a number of quest points.</summary>
    public static void ClaimMilestone(int milestoneId) => Requests.Ask<ByteIdAndFullRewardInbound>(
        OpCode.QUEST_LANDMARK_CLAIM, new OutboundBuilder().PutByte(milestoneId), response =>
        {
            Quests?.ClaimMilestone(response);
            QuestSignals.MilestoneClaimed.Post(milestoneId);
        }, ReloadProgress);

    public static void ClaimAchievement(int achievementId) => Requests.Ask<ShortIdAndFullRewardInbound>(
        OpCode.ACHIEVEMENT_CLAIM, new OutboundBuilder().PutShort(achievementId), response =>
        {
            Achievements?.Claim(response);
            QuestSignals.AchievementClaimed.Post(achievementId);
        }, ReloadProgress);

    public static void ClaimArenaAchievement(int achievementId) => Requests.Ask<ShortIdAndFullRewardInbound>(
        OpCode.ARENA_ACHIEVEMENT_CLAIM, new OutboundBuilder().PutShort(achievementId), response =>
        {
            // Played here because the other single claims don't play it in their handlers;
            // claim-all has its own call.
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            Achievements?.ClaimInArena(response);
            QuestSignals.ArenaAchievementClaimed.Post(achievementId);
        }, ReloadProgress);

    public static void ClaimAllQuest() =>
        ClaimAll(OpCode.QUEST_CLAIM_ALL, () => Quests?.ClaimAllQuests(), QuestSignals.AllQuestsClaimed, QuestSignals.QuestClaimed);

    public static void ClaimAllAchievement() => ClaimAll(
        OpCode.ACHIEVEMENT_CLAIM_ALL, () => Achievements?.AchievementProgress.ClaimAll(), QuestSignals.AllAchievementsClaimed,
        QuestSignals.AchievementClaimed);

    public static void ClaimAllArenaAchievement() => ClaimAll(
        OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, () => Achievements?.ArenaAchievementProgress.ClaimAll(),
        QuestSignals.AllArenaAchievementsClaimed, QuestSignals.ArenaAchievementClaimed);

    /// <summary>
    /// The delegate runs only after success. Unlike in a single claim, the reward is added here, so
    /// it arrives even if the progress is null.
    /// </summary>
    private static void ClaimAll(OpCode opCode, Action claimAll, Signal allClaimedSignal, Signal<int?> claimedSignal) =>
        Requests.Ask<FullRewardInbound>(opCode, onSuccess: response =>
        {
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            claimAll();
            ResourcesUtil.Instance.ReceiveAndShow(response.FullReward);
            allClaimedSignal.Post();
            // Listeners for single claims get null, meaning no particular id, after the entries
            // are marked and the reward is added.
            claimedSignal.Post(null);
        }, onRefused: ReloadProgress);

    private static void ReloadProgress() => AccountDataHandler.RequestParts(PlayerDataType.QUEST, PlayerDataType.ACHIEVEMENT);
}
