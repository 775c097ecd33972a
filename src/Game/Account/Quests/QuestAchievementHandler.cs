namespace Eightfold;

/// <summary>Claims what quests and achievements brought.</summary>
public sealed class QuestAchievementHandler : AbstractHandler
{
    public QuestAchievementHandler(Connector connector) : base(connector)
    {
        OnClaimed(OpCode.QUEST_CLAIM, new ByteIdAndFullRewardInbound(), answer => DataAccountPlayer.PlayerQuest?.ClaimQuest(answer), QuestSignals.QuestClaim);
        OnClaimed(OpCode.QUEST_LANDMARK_CLAIM, new ByteIdAndFullRewardInbound(), answer => DataAccountPlayer.PlayerQuest?.ClaimLandmark(answer), QuestSignals.QuestLandmarkClaim);
        RegisterReceiver(OpCode.ACHIEVEMENT_CLAIM, new ShortIdAndFullRewardInbound(), answer =>
        {
            if (!Succeeded(answer)) return;
            DataAccountPlayer.PlayerAchievement?.Claim(answer);
            QuestSignals.AchievementClaim.Post(answer.Id);
        });
        RegisterReceiver(OpCode.ARENA_ACHIEVEMENT_CLAIM, new ShortIdAndFullRewardInbound(), answer =>
        {
            if (!Succeeded(answer)) return;
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            DataAccountPlayer.PlayerAchievement?.ClaimInArena(answer);
            QuestSignals.ClaimArenaAchievementSuccess.Post(answer.Id);
        });
        OnAllClaimed(OpCode.QUEST_CLAIM_ALL, () => DataAccountPlayer.PlayerQuest?.ClaimAllQuest(), QuestSignals.ClaimAllQuestReward, QuestSignals.QuestClaim);
        OnAllClaimed(OpCode.ACHIEVEMENT_CLAIM_ALL, () => DataAccountPlayer.PlayerAchievement?.AchievementProgress.ClaimAll(), QuestSignals.ClaimAllAchievement, QuestSignals.AchievementClaim);
        OnAllClaimed(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, () => DataAccountPlayer.PlayerAchievement?.AchievementArenaProgress.ClaimAll(),
            QuestSignals.ClaimAllArenaAchievementSuccess, QuestSignals.ClaimArenaAchievementSuccess);
    }

    public void ClaimQuest(int questId) => TryResend(OpCode.QUEST_CLAIM, new UnknownOutbound().PutByte(questId));

    public void ClaimLandmark(int landmarkId) => TryResend(OpCode.QUEST_LANDMARK_CLAIM, new UnknownOutbound().PutByte(landmarkId));

    public void ClaimAchievement(int achievementId) => TryResend(OpCode.ACHIEVEMENT_CLAIM, new UnknownOutbound().PutShort(achievementId));

    /// <summary>The same for what was achieved in the arena.</summary>
    public void ClaimArenaAchievement(int achievementId) => TryResend(OpCode.ARENA_ACHIEVEMENT_CLAIM, new UnknownOutbound().PutShort(achievementId));

    public void ClaimAllArenaAchievement() => TryResend(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL);

    public void ClaimAllQuest() => TryResend(OpCode.QUEST_CLAIM_ALL);

    public void ClaimAllAchievement() => TryResend(OpCode.ACHIEVEMENT_CLAIM_ALL);

    public void RefreshQuest(Action<AbstractLogicCode> callback) =>
        NetworkController.PlayerDataHandler!.GetPlayerData(callback, PlayerDataType.QUEST);

    public void RefreshAchievement(Action<AbstractLogicCode> callback) =>
        NetworkController.PlayerDataHandler!.GetPlayerData(callback, PlayerDataType.ACHIEVEMENT);

    /// <summary>A refusal is announced too: the button can be pressed again.</summary>
    private void OnClaimed(OpCode opCode, ByteIdAndFullRewardInbound inbound, Action<ByteIdAndFullRewardInbound> claim, Signal<int?> announced) =>
        RegisterReceiver(opCode, inbound, answer =>
        {
            if (Succeeded(answer)) claim(answer);
            announced.Post(answer.Id);
        });

    private void OnAllClaimed(OpCode opCode, Action claimAll, Signal allClaimed, Signal<int?> claimed) =>
        RegisterReceiver(opCode, new FullRewardInbound(), answer =>
        {
            if (!Succeeded(answer)) return;
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            claimAll();
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            allClaimed.Post();
            claimed.Post(null);
        });

    private static bool Succeeded(AbstractLogicCode answer)
    {
        if (!answer.IsSuccess) PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        return answer.IsSuccess;
    }
}
