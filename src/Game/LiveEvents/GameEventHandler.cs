namespace Eightfold;

/// <summary>Asks how the player stands in live events, and claims what they have to give.</summary>
public sealed class GameEventHandler : AbstractHandler
{
    public GameEventHandler(Connector connector) : base(connector)
    {
        foreach (var live in LiveEvents.All.Values)
            foreach (var claim in live.Claims)
                RegisterReceiver(claim.OpCode, new EventClaimInbound(claim.Width), answer => OnClaimed(live, claim, answer));
        RegisterReceiver(OpCode.EVENT_DATA_GET, new EventDataInbound(), OnEventData);
        RegisterReceiver(OpCode.EVENT_VALENTINE_OPEN_CARD, new EventMazeOfLoveInbound(), OnCardOpened);
    }

    /// <summary>Asks how the player stands in these events; <see cref="LiveEventSignals.GetDataEvent"/> tells when it is there.</summary>
    public void GetPlayerEventData(params IEnumerable<GameEventType> types) =>
        Connector.Send(OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)));

    /// <summary>The same for all that run by the calendar.</summary>
    public void RefreshAllActiveDataEvent()
    {
        var running = DataAccountPlayer.PlayerEventTimes.EventTimes.Where(entry => entry.Value.IsInTime()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) GetPlayerEventData(running);
    }

    /// <summary><see cref="LiveEvent.Claimed"/> tells when it is the player's.</summary>
    public void Claim(EventClaim claim, int id) => TryResend(claim.OpCode, new EventClaimOutbound(claim.Width, id));

    public void EventMazeOfLoveCellOpen(int cellId) => TryResend(OpCode.EVENT_VALENTINE_OPEN_CARD, new UnknownOutbound().PutInt(cellId));

    internal static void OnEventData(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.Data) DataAccountPlayer.PlayerEvents[type] = record;
        LiveEventSignals.GetDataEvent.Post(answer);
    }

    private static void OnClaimed(LiveEvent live, EventClaim claim, EventClaimInbound answer)
    {
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        if (live.Standing is { } standing) claim.Claim(standing, answer.Id);
        UtilityGame.ShowToastRewards(answer.FullReward);
        live.Claimed.Post(answer.Id);
    }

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
        if (LiveEvents.MazeOfLove.Player is { } maze) maze.ValentineCardOpenData.RewardOpened[answer.Position] = answer.Id;
        LiveEventSignals.OpenCardMazeLove.Post();
    }
}
