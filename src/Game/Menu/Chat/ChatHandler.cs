namespace Eightfold;

/// <summary>Sends and receives messages of the public chat and of private conversations.</summary>
public static class ChatHandler
{
    private static long PlayerId => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    public static void Subscribe() => Requests.AskInBackground<LogicCodeInBound>(OpCode.CHAT_SUBSCRIBE);

    public static void Unsubscribe() => Requests.AskInBackground<LogicCodeInBound>(OpCode.CHAT_UNSUBSCRIBE);

    /// <param name="onSent">Called when the server has accepted the message.</param>
    public static void SendPublicMessage(string message, Action onSent) => Requests.Ask(
        OpCode.CHAT_PUBLIC_SEND, new OutboundBuilder().PutLongString(message), () =>
        {
            DataAccountPlayer.PlayerChatPublic?.Add(FillInSender(new PublicChatMessage { Message = message }));
            onSent();
        });

    /// <inheritdoc cref="SendPublicMessage"/>
    /// <param name="friendId">Friend who receives the message.</param>
    public static void SendPrivateMessage(string message, long friendId, Action onSent) => Requests.Ask(
        OpCode.CHAT_PRIVATE_SEND, new OutboundBuilder().PutLongString(message).PutLong(friendId), () =>
        {
            DataAccountPlayer.PlayerChatPrivate?.Add(FillInSender(new PrivateChatMessage { Message = message, RecipientId = friendId }), PlayerId);
            onSent();
        });

    /// <summary>Marks a friend's messages as read.</summary>
    public static void MarkAsRead(long friendId)
    {
        if (DataAccountPlayer.PlayerChatPrivate is not { } privateChat || !privateChat.HasUnread(friendId, PlayerId)) return;
        // The server's clock may be slightly ahead, so the last message can have a later time than now.
        privateChat.MarkRead(friendId, Math.Max(GameManager.GetCurrentTime(), privateChat.GetChat(friendId, PlayerId)[^1].CreatedTime));
        Requests.AskInBackground<LogicCodeInBound>(OpCode.CHAT_PRIVATE_READ, new OutboundBuilder().PutLong(friendId));
    }

    internal static void OnMessageReceived(ChatInbound response)
    {
        switch (response.Message)
        {
            case null when !response.IsSuccess:
                PopupManager.Instance.ShowLogicCode(response.LogicCode);
                break;
            case PrivateChatMessage message:
                DataAccountPlayer.PlayerChatPrivate?.Add(message, PlayerId);
                // A message shows that the friend is online.
                if (DataAccountPlayer.PlayerFriendBox?.Friends.GetValueOrDefault(message.SenderId) is { } friend) friend.LastLoginTime = message.CreatedTime;
                AccountSignals.PrivateMessageReceived.Post(message);
                break;
            case { } message when DataAccountPlayer.PlayerChatPublic is { } publicChat:
                publicChat.Add(message);
                publicChat.HasUnread = true;
                AccountSignals.PublicMessageReceived.Post(message);
                break;
        }
    }

    private static T FillInSender<T>(T message) where T : PublicChatMessage
    {
        var info = DataAccountPlayer.Account.Info;
        (message.ServerId, message.SenderId, message.PlayerName, message.AvatarId) = (info.ServerId, PlayerId, info.Name, info.AvatarId);
        (message.PlayerLevel, message.CreatedTime) = (info.Level, GameManager.GetCurrentTime());
        return message;
    }
}
