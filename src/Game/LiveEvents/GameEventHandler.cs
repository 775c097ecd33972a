namespace Eightfold;

/// <summary>Claims what live events have to give.</summary>
public sealed class GameEventHandler : AbstractHandler
{
    public GameEventHandler(Connector connector) : base(connector)
    {
        OnQuestClaimed(OpCode.EVENT_7_DAY_CHALLENGE_QUEST_CLAIM, () => Events.PlayerEvent7DaysChallenge, LiveEventSignals.Event7DayChallengeClaimSuccess);
        OnQuestClaimed(OpCode.EVENT_NEW_YEAR_CHALLENGE_QUEST_CLAIM, () => Events.PlayerEventNewYearChallenge, LiveEventSignals.EventNewYearChallengeClaimSuccess);
        OnClaimed(OpCode.EVENT_GOLDEN_TIME_CLAIM, new FullRewardAndByteIdInbound(), LiveEventSignals.ClaimEventGoldenTimeSuccess, id => Events.PlayerEventGoldenTime?.Claim(id));
        OnClaimed(OpCode.EVENT_LUCKY_DAY_CLAIM, new FullRewardAndByteIdInbound(), LiveEventSignals.ClaimEventLuckyDaySuccess, id => Events.PlayerEventLuckyDay?.Claim(id));
        OnClaimed(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, new FullRewardAndByteIdInbound(), LiveEventSignals.ClaimEventWeeklyChallengeSuccess, id => Events.PlayerEventWeeklyChallenge?.Claim(id));
        RegisterReceiver(OpCode.EVENT_DATA_GET, new EventDataInbound(), OnEventData);
        RegisterReceiver(OpCode.EVENT_VALENTINE_OPEN_CARD, new EventMazeOfLoveInbound(), OnCardOpened);
    }

    private static PlayerEvents Events => DataAccountPlayer.PlayerEvents;

    /// <summary>Asks how the player stands in these events; <see cref="LiveEventSignals.GetDataEvent"/> tells when it is there.</summary>
    public void GetPlayerEventData(params IEnumerable<GameEventType> types) =>
        Connector.Send(OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)));

    /// <summary>The same for all that run by the calendar.</summary>
    public void RefreshAllActiveDataEvent()
    {
        var running = DataAccountPlayer.PlayerEventTimes.EventTimes.Where(entry => entry.Value.IsInTime()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) GetPlayerEventData(running);
    }

    public void ClaimEvent7DayChallengeQuest(int questId) => ClaimQuest(OpCode.EVENT_7_DAY_CHALLENGE_QUEST_CLAIM, questId);

    public void ClaimEventNewYearChallengeQuest(int questId) => ClaimQuest(OpCode.EVENT_NEW_YEAR_CHALLENGE_QUEST_CLAIM, questId);

    public void ClaimEventGoldenTime(int id) => TryResend(OpCode.EVENT_GOLDEN_TIME_CLAIM, new UnknownOutbound().PutByte(id));

    public void ClaimEventLuckyDay(int id) => TryResend(OpCode.EVENT_LUCKY_DAY_CLAIM, new UnknownOutbound().PutByte(id));

    /// <param name="days">On so many the player has come.</param>
    public void ClaimEventWeeklyChallengeDay(int days) => TryResend(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, new UnknownOutbound().PutByte(days));

    public void EventMazeOfLoveCellOpen(int cellId) => TryResend(OpCode.EVENT_VALENTINE_OPEN_CARD, new UnknownOutbound().PutInt(cellId));

    internal static void OnEventData(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.Data) PlayerEventBlock.Of(type)!.Install(Events, record);
        LiveEventSignals.GetDataEvent.Post(answer);
    }

    private static void ClaimQuest(OpCode opCode, int questId) => TryResend(opCode, new UnknownOutbound().PutShort(questId));

    private void OnQuestClaimed(OpCode opCode, Func<PlayerEventQuests?> quests, Signal<int> claimed) =>
        OnClaimed(opCode, new FullRewardAndShortIdInbound(), claimed, id =>
        {
            quests()?.QuestProgress.Claim(id);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        });

    private void OnClaimed(OpCode opCode, FullRewardAndIdInbound inbound, Signal<int> claimed, Action<int> claim) =>
        RegisterReceiver(opCode, inbound, answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
                return;
            }
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            claim(answer.Id);
            UtilityGame.ShowToastRewards(answer.FullReward);
            claimed.Post(answer.Id);
        });

    /// <summary>The key that it took isn't part of the answer.</summary>
    private static void OnCardOpened(EventMazeOfLoveInbound answer)
    {
        if (answer.LogicCode != LogicCode.SUCCESS)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
        ResourcesUtil.Instance.SubResource(TypeResources.Money, (int)MoneyType.ValentineKeyOfLove, 1);
        if (Events.PlayerEventValentineMazeOfLove is { } maze) maze.ValentineCardOpenData.RewardOpened[answer.Position] = answer.Id;
        LiveEventSignals.OpenCardMazeLove.Post();
    }
}
