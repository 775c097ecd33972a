/*
 * Drives the chat screen in the hub and checks its message list, its input field and the client's
 * chat data against each other. The constructor unlocks the features, fetches friends and chats,
 * and only then opens the screen, which the tests share through three fields. Incoming messages
 * are fed straight into the client's handler, while sent messages, notices and changes to friends
 * pass through the server. Tests therefore step the game and wait for idle requests before they
 * look at the result.
 */
namespace Eightfold.Server.Tests;

/// <summary>The screen for public and private chats.</summary>
public sealed class ChatScreenTests : HubTestBase
{
    private readonly ModuleUIMainChat _screen;
    private readonly ListView _messages;
    private readonly InputField _input;

    public ChatScreenTests()
    {
        ChangeAccount(account => FeatureUnlocker.UnlockAll(Server, account));
        FetchAccount(PlayerDataType.FRIEND, PlayerDataType.CHAT_PUBLIC, PlayerDataType.CHAT_PRIVATE);
        _screen = MainMenuCanvas.Open<ModuleUIMainChat>(PanelType.ChatScreen)!;
        // Also waits for the requests that the screen has sent itself.
        FetchAccount(PlayerDataType.CHAT_PUBLIC);
        (_messages, _input) = (_screen.Object.GetInChildren<ListView>()!, _screen.Object.GetInChildren<InputField>()!);
    }

    [Fact]
    public void NewMessagesKeepScrollPosition()
    {
        // The texts grow from 0 to 145 letters after the number, so the list has to cope with rows
        // of different lengths while it follows the newest message.
        foreach (var number in Enumerable.Range(0, 30)) ReceiveMessage(new PublicChatMessage { SenderId = 9,
            Message = $"{number} {new string('a', number * 5)}" });
        Game.Step(30);
        // A list that is at its end follows new messages, and what it shows counts as read.
        Assert.Equal(_messages.Count - 1, _messages.LastVisibleRow);
        Assert.False(DataAccountPlayer.PlayerChatPublic!.HasUnread);

        // The zero vector is the top of the list. From here on, new messages must not pull the
        // player away from what is being read.
        _messages.ScrollComponent.ScrollTo(default(System.Numerics.Vector2));
        ReceiveMessage(new PublicChatMessage { SenderId = 9, Message = "one" });
        ReceiveMessage(new PublicChatMessage { SenderId = 9, Message = "two" });
        Game.Step(30);
        Assert.Equal((0, 0), (_messages.ScrollComponent.Position.Y, _messages.FirstVisibleRow));
        // A friend has sent a friend point.
        ChangeAccount(account => Server.Notify(account, NotificationType.FRIEND_CAN_CLAIM_POINT));
        // Waits for the notice to arrive before waiting for idle requests. Without this step, the
        // requests could be idle simply because the reload had not begun.
        Game.StepUntil(() => DataAccountPlayer.PlayerFriendBox!.IsOutdated);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Game.Step(30);
        Assert.Equal(0, _messages.ScrollComponent.Position.Y);
        Assert.Equal(["one", "two"], DataAccountPlayer.PlayerChatPublic.Messages.TakeLast(2).Select(message => message.Message));
    }

    [Fact]
    public void PrivateMessagesAppearOnlyInTheirConversation()
    {
        // Needs at least two friends. With fewer, the pattern doesn't match and both variables
        // stay at their defaults.
        var (openFriend, otherFriend) = DataAccountPlayer.PlayerFriendBox!.Friends.Values.ToList() is [var first, var second, ..] ? (first, second) : default;
        _screen.OpenSingleConversation(openFriend);
        // Counted after the conversation is opened, since the same list shows every chat.
        var previousCount = _messages.Count;
        ReceiveFrom(otherFriend);
        Assert.Equal(previousCount, _messages.Count);
        // The message is stored although the list doesn't show it, and stays unread until its
        // conversation is opened. A message in the open conversation is read at once.
        Assert.True(DataAccountPlayer.PlayerChatPrivate!.HasUnread(otherFriend.FriendId, PlayerId));
        ReceiveFrom(openFriend);
        Assert.Equal(previousCount + 1, _messages.Count);
        Assert.False(DataAccountPlayer.PlayerChatPrivate.HasUnread(openFriend.FriendId, PlayerId));

        static void ReceiveFrom(PlayerFriend friend) =>
            ReceiveMessage(new PrivateChatMessage { SenderId = friend.FriendId, RecipientId = PlayerId, Message = "chat_say",
                CreatedTime = GameManager.GetCurrentTime() });
    }

    /// <summary>The rate limit refuses messages that are sent too quickly.</summary>
    [Fact]
    public void RefusedMessageStaysInInputField()
    {
        // Five messages in quick succession are accepted, and each empties the field. The sixth is
        // refused, so its text stays for another attempt.
        for (var i = 0; i < 5; i++) Send($"word {i}");
        Assert.Equal("", _input.Value);
        Send("too much");
        Assert.Equal("too much", _input.Value);
        // The refused text must not show up in the chat either, so the player's last message is
        // still the fifth.
        Assert.Equal("word 4", DataAccountPlayer.PlayerChatPublic!.Messages.Last(message => message.SenderId == PlayerId).Message);
        // Blank text is treated differently from a refused message: sending it just empties the
        // field.
        _input.Value = "   ";
        Game.Step(60);
        _screen.SendMessage();
        Assert.Equal("", _input.Value);

        void Send(string text)
        {
            _input.Value = text;
            _screen.SendMessage();
            Game.Step(20);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>
    /// A draft for a friend must never reach the public chat, neither by changing tabs nor if the friendship ends while
    /// the player writes.
    /// </summary>
    [Fact]
    public void DraftStaysInItsConversation()
    {
        var friend = DataAccountPlayer.PlayerFriendBox!.Friends.Values.First();
        Toggle everyoneTab = GetTab("everyone"), friendsTab = GetTab("friends");
        _screen.OpenSingleConversation(friend);
        _input.Value = "my secret";
        everyoneTab.On = true;
        // Each conversation keeps its own draft. The public one is still empty, so the field is
        // cleared instead of carrying the secret over.
        Assert.Equal("", _input.Value);
        _input.Value = "hello all";
        friendsTab.On = true;
        _screen.OpenSingleConversation(friend);
        Assert.Equal("my secret", _input.Value);

        ChangeAccount(account =>
        {
            // Ends the friendship on the server and sends the notice, as if the friend had done it
            // while the draft is open.
            account.Get<PlayerFriendBox>().Friends.Remove(friend.FriendId);
            Server.Notify(account, NotificationType.FRIEND_DELETE);
        });
        Game.StepUntil(() => !DataAccountPlayer.PlayerFriendBox!.IsFriend(friend.FriendId));
        Game.Step(5);
        // The screen stays on the friends tab with the draft. Falling back to the public tab would
        // put the secret one click away from everyone.
        Assert.Equal((true, "my secret"), (friendsTab.On, _input.Value));
        // With the friend gone, the draft has no valid recipient. Sending must not choose the
        // public chat instead, whose own draft also has to survive.
        _screen.SendMessage();
        Game.Step(5);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.DoesNotContain(DataAccountPlayer.PlayerChatPublic!.Messages, message => message.SenderId == PlayerId);
        everyoneTab.On = true;
        Assert.Equal("hello all", _input.Value);

        Toggle GetTab(string name) => _screen.Object.Child($"panel/tabs/{name}")!.Get<Toggle>()!;
    }

    private static long PlayerId => NetworkController.ConnectionHandler!.PlayerId;

    /// <summary>Receives the message as if the server had sent it.</summary>
    private static void ReceiveMessage(PublicChatMessage message)
    {
        // Writes the message and reads it back, so the handler gets an object that went through
        // the network format. The buffer must be rewound in between, or reading would start behind
        // the written data. Private messages take the same path, as they derive from the public
        // ones.
        var (payload, received) = (new ByteBuf(), new ChatInbound());
        ChatInbound.Write(payload, message);
        payload.Rewind();
        received.Deserialize(payload);
        ChatHandler.OnMessageReceived(received);
    }
}
