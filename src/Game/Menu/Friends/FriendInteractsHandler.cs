namespace Eightfold;

/// <summary>Sends requests about friends. The local friend list is already updated when a callback runs, except that new friends are still loading.</summary>
public static class FriendInteractsHandler
{
    private static PlayerFriendBox FriendBox => DataAccountPlayer.PlayerFriendBox!;

    public static void SearchFriend(string name, Action<FriendSearchInbound> found) =>
        Requests.Ask(OpCode.FRIEND_SEARCH, new OutboundBuilder().PutString(name), found);

    /// <summary>Asks the server for suggested friends.</summary>
    public static void SuggestFriends(Action<FriendSearchInbound> found) => Requests.Ask(OpCode.FRIEND_SEARCH_RECOMMENDATION, null, found);

    public static void DeleteFriend(long friendId, Action deleted) =>
        Requests.Ask<LongIdResultInBound>(OpCode.FRIEND_DELETE, new OutboundBuilder().PutLong(friendId), answer =>
        {
            FriendBox.RemoveFriend(answer.Id);
            DataAccountPlayer.PlayerChatPrivate?.RemoveChat(answer.Id, NetworkController.ConnectionHandler!.PlayerId);
            AccountSignals.FriendsChanged.Post();
            deleted();
        });

    /// <param name="answered">Called on success, and also if both players are friends already or a request is pending.</param>
    public static void SendRequest(long playerId, Action answered) => Requests.AskForResult<LongIdResultInBound>(
        OpCode.FRIEND_REQUEST_ADD, new OutboundBuilder().PutLong(playerId), answer =>
        {
            if (answer.IsSuccess && !FriendBox.IsRequestSent(playerId)) FriendBox.OutgoingRequests.Add(playerId);
            if (answer.LogicCode is not (LogicCode.SUCCESS or LogicCode.FRIEND_ALREADY_EXISTED or LogicCode.FRIEND_REQUEST_ALREADY_EXISTED))
                PopupManager.Instance.ShowLogicCode(answer.LogicCode, isToast: true);
            else answered();
        });

    /// <param name="answered">Called in any case. An error means, for example, that the other player has answered in the meantime.</param>
    public static void CancelRequest(long playerId, Action answered) => Requests.AskForResult<LongIdResultInBound>(
        OpCode.FRIEND_REQUEST_CANCEL, new OutboundBuilder().PutLong(playerId), answer =>
        {
            if (!answer.IsSuccess) PopupManager.Instance.ShowLogicCode(answer.LogicCode, isToast: true);
            if (answer.LogicCode is LogicCode.SUCCESS or LogicCode.FRIEND_REQUEST_NOT_FOUND) FriendBox.OutgoingRequests.Remove(playerId);
            answered();
        });

    /// <summary>Accepts or refuses friend requests. A request that was withdrawn in the meantime is removed either way.</summary>
    public static void AnswerRequests(bool isAccepted, List<long> playerIds, Action answered) => Requests.AskForResult<FriendManagerRequestInBound>(
        OpCode.FRIEND_REQUEST_MANAGE, new OutboundBuilder().PutLongList(playerIds).PutBool(isAccepted), answer =>
        {
            if (!answer.IsSuccess) PopupManager.Instance.ShowLogicCode(answer.LogicCode);
            if (answer.LogicCode is LogicCode.SUCCESS or LogicCode.FRIEND_REQUEST_NOT_FOUND)
            {
                if (answer.IsSuccess && isAccepted) FriendBox.NewFriendCount += answer.Ids.Count;
                FriendBox.RemoveRequests(answer.Ids);
                AccountSignals.FriendsChanged.Post();
                if (isAccepted) AccountDataHandler.RequestParts(PlayerDataType.FRIEND);
            }
            answered();
        });

    public static void SendPoints(List<long> playerIds, Action sent) => SendInBatches(playerIds, batch => Requests.Ask<ListLongIdInBound>(
        OpCode.FRIEND_POINT_SEND, new OutboundBuilder().PutLongList(batch), answer =>
        {
            FriendBox.PointRecipientsToday.AddRange(answer.Ids.Except(FriendBox.PointRecipientsToday).ToList());
            sent();
        }));

    public static void ClaimPoints(List<long> playerIds, Action claimed) => SendInBatches(playerIds, batch => Requests.Ask<ListLongIdInBound>(
        OpCode.FRIEND_POINT_CLAIM, new OutboundBuilder().PutLongList(batch), answer =>
        {
            FriendBox.SetPointClaimState(answer.Ids, FriendPointClaimState.Claimed);
            ResourcesUtil.Instance.ReceiveAndShow(new FullReward
            {
                Resources = [new Resource(ResourceType.Money, (int)MoneyType.FriendPoint, answer.Ids.Count)]
            });
            claimed();
        }));

    /// <summary>Shows another player's main hero.</summary>
    /// <param name="name">Name of the player, already escaped for rich text.</param>
    public static void ShowHero(long playerId, string name) => Requests.Ask<PreviewHeroInbound>(
        OpCode.GUILD_MEMBER_MAIN_MENU_HERO_GET, new OutboundBuilder().PutLong(playerId), answer => ModuleUIPreviewUserInfo.Open(answer.Heroes, name, playerId));

    private static void SendInBatches(List<long> playerIds, Action<List<long>> send)
    {
        foreach (var batch in playerIds.Chunk(ByteBuf.MaxListCount)) send([.. batch]);
    }
}

/// <summary>Server response with the players found, by id.</summary>
public sealed class FriendSearchInbound : ResultInbound
{
    public Dictionary<long, PlayerFriend> Friends { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Friends = buffer.GetJson<Dictionary<long, PlayerFriend>>();
}

/// <summary>Server response with the friend requests that were accepted or refused.</summary>
public sealed class FriendManagerRequestInBound : ResultInbound
{
    public List<long> Ids { get; private set; } = [];

    public bool IsAccepted { get; private set; }

    protected override void ReadAlways(ByteBuf buffer) => (Ids, IsAccepted) = (buffer.GetLongList(), buffer.GetBool());
}

/// <summary>Server response with another player's main hero.</summary>
public sealed class PreviewHeroInbound : ResultInbound
{
    public List<PlayerHero> Heroes { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Heroes = [buffer.GetJson<PlayerHero>()];
}
