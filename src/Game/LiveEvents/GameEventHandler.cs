namespace Eightfold;

/// <summary>Asks how the player stands in live events, and claims what they have to give.</summary>
public static class GameEventHandler
{
    /// <summary>Asks how the player stands in these events; <see cref="LiveEventSignals.GetDataEvent"/> tells when it is there.</summary>
    public static void GetPlayerEventData(params IEnumerable<GameEventType> types) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)), OnEventData);

    /// <summary>The same for all that run by the calendar.</summary>
    public static void RefreshAllActiveDataEvent()
    {
        var running = DataAccountPlayer.PlayerEventTimes.EventTimes.Where(entry => entry.Value.IsInTime()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) GetPlayerEventData(running);
    }

    /// <summary><see cref="LiveEvent.Claimed"/> tells when it is the player's.</summary>
    public static void Claim(LiveEvent live, EventClaim claim, int id) => Requests.Ask<FullRewardInbound>(
        claim.OpCode, new EventClaimOutbound(claim.Width, id), answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            if (live.Standing is { } standing) claim.Claim(standing, id);
            UtilityGame.ShowToastRewards(answer.FullReward);
            live.Claimed.Post(id);
        });

    /// <summary>The key that it takes isn't part of the answer.</summary>
    public static void EventMazeOfLoveCellOpen(int cellId) => Requests.Ask<EventMazeOfLoveInbound>(
        OpCode.EVENT_VALENTINE_OPEN_CARD, new UnknownOutbound().PutInt(cellId), answer =>
        {
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            ResourcesUtil.Instance.SubResource(TypeResources.Money, (int)MoneyType.ValentineKeyOfLove, 1);
            if (LiveEvents.MazeOfLove.Player is { } maze) maze.ValentineCardOpenData.RewardOpened[answer.Position] = answer.Id;
            LiveEventSignals.OpenCardMazeLove.Post();
        });

    internal static void OnEventData(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.Data) DataAccountPlayer.PlayerEvents[type] = record;
        LiveEventSignals.GetDataEvent.Post(answer);
    }
}
