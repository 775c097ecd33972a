namespace Eightfold;

/// <summary>Sends and receives messages of the public chat and of private conversations.</summary>
public static class ChatHandler
{
    private static long Player => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    public static void Subscribe() => Requests.AskQuietly<LogicCodeInBound>(OpCode.CHAT_SUBSCRIBE);

    public static void UnSubscribe() => Requests.AskQuietly<LogicCodeInBound>(OpCode.CHAT_UNSUBSCRIBE);

    /// <param name="said">Called when the server has accepted the message.</param>
    public static void SendPublicMessage(string message, Action said) => Requests.Ask(
        OpCode.CHAT_PUBLIC_SEND, new UnknownOutbound().PutLongString(message), () =>
        {
            DataAccountPlayer.PlayerChatPublic?.Add(Sign(new PublicChatMessage { Message = message }));
            said();
        });

    /// <inheritdoc cref="SendPublicMessage"/>
    public static void SendPrivateMessage(string message, long friend, Action said) => Requests.Ask(
        OpCode.CHAT_PRIVATE_SEND, new UnknownOutbound().PutLongString(message).PutLong(friend), () =>
        {
            DataAccountPlayer.PlayerChatPrivate?.Add(Sign(new PrivateChatMessage { Message = message, RecipientId = friend }), Player);
            said();
        });

    /// <summary>Marks a friend's messages as read.</summary>
    public static void SendReadPrivateChat(long friend)
    {
        if (DataAccountPlayer.PlayerChatPrivate is not { } talks || !talks.IsNotify(friend, Player)) return;
        // The server's clock may be slightly ahead, so the last message can have a later time than now.
        talks.MarkRead(friend, Math.Max(GameManager.GetCurrentTime(), talks.GetChat(friend, Player)[^1].CreatedTime));
        Requests.AskQuietly<LogicCodeInBound>(OpCode.CHAT_PRIVATE_READ, new UnknownOutbound().PutLong(friend));
    }

    internal static void OnServerSendMessage(ChatInbound heard)
    {
        switch (heard.Message)
        {
            case null when !heard.IsSuccess:
                PopupManager_uGUI.Instance.ShowLogicCode(heard.LogicCode);
                break;
            case PrivateChatMessage message:
                DataAccountPlayer.PlayerChatPrivate?.Add(message, Player);
                // A message shows that the friend is online.
                if (DataAccountPlayer.PlayerFriendBox?.Friends.GetValueOrDefault(message.SenderId) is { } friend) friend.LastTimeLogin = message.CreatedTime;
                AccountSignals.ChatPrivate.Post(message);
                break;
            case { } message when DataAccountPlayer.PlayerChatPublic is { } fire:
                fire.Add(message);
                fire.IsNofi = true;
                AccountSignals.ChatPublic.Post(message);
                break;
        }
    }

    private static T Sign<T>(T message) where T : PublicChatMessage
    {
        var info = DataAccountPlayer.Own.Info;
        (message.ServerId, message.SenderId, message.PlayerName, message.AvatarId) = (info.Server, Player, info.Name, info.Avatar);
        (message.PlayerLevel, message.CreatedTime) = (info.Level, GameManager.GetCurrentTime());
        return message;
    }
}
