namespace Eightfold;

/// <summary>Chat screen: the public chat, and private conversations with friends.</summary>
public sealed class ModuleUIMainChat : UnanimatedPanel, IListSource
{
    private const double DuplicateSendSeconds = 0.25;

    private const long PublicChatId = 0;

    /// <summary>Duration of the scroll to a new message.</summary>
    private const float ScrollSeconds = 0.15f;

    private readonly Dictionary<PublicChatMessage, float> _heights = [];

    /// <summary>Unsent text by recipient: a friend's id, or 0 for the public chat.</summary>
    private readonly Dictionary<long, string> _drafts = [];
    private CellList<ConversationRow> _conversationRows = null!;
    private ChatCell _measuringCell = null!;
    private PlayerFriend? _friend;

    /// <summary>Whether the screen was opened for a single conversation. Closing the conversation then also closes the screen.</summary>
    private bool _isSingleConversation;
    private IReadOnlyList<PublicChatMessage> _messages = [];
    private Tween? _scrollTween;
    private double _lastSendTime = double.NegativeInfinity;

    public SoundClip? Music { get; set; }

    int IListSource.Count => _messages.Count;

    [FromTemplate] private Toggle PublicTab { get; set; } = null!;
    [FromTemplate] private Toggle FriendsTab { get; set; } = null!;
    [FromTemplate] private ListView Messages { get; set; } = null!;
    [FromTemplate] private Template MessageTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView Conversations { get; set; } = null!;
    [FromTemplate] private Template ConversationTemplate { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private SceneObject InputArea { get; set; } = null!;
    [FromTemplate] private InputField InputMessage { get; set; } = null!;
    [FromTemplate] private Button SendButton { get; set; } = null!;
    [FromTemplate] private Text EmptyText { get; set; } = null!;
    [FromTemplate] private Button ScrollDownButton { get; set; } = null!;

    /// <summary>View of the friends who are online, around a camp fire.</summary>
    [FromTemplate] private OnlineFriendsView OnlineFriends { get; set; } = null!;

    private static long PlayerId => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    private bool IsFriendGone => _friend is not null && DataAccountPlayer.PlayerFriendBox?.IsFriend(_friend.FriendId) == false;

    private long RecipientId => _friend?.FriendId ?? PublicChatId;

    /// <summary>Whether the last message is visible, or the list is scrolling there.</summary>
    private bool IsAtLastMessage => Messages.LastVisibleRow >= Messages.Count - 1 || _scrollTween is { IsPlaying: true };

    /// <summary>Opens the conversation with a friend.</summary>
    public void OpenSingleConversation(PlayerFriend friend)
    {
        FriendsTab.On = true;
        Open(friend);
        _isSingleConversation = true;
    }

    public void SendMessage()
    {
        // Enter submits the text field and also presses the send button. The second call is ignored.
        if (World.Time.UnscaledNow - _lastSendTime < DuplicateSendSeconds) return;
        _lastSendTime = World.Time.UnscaledNow;
        // Keeps the focus for the next message.
        InputMessage.Focus();
        if (IsFriendGone) return;
        var text = InputMessage.Value.Trim();
        if (text.Length == 0) InputMessage.Value = "";
        else if (_friend is { FriendId: var friend }) ChatHandler.SendPrivateMessage(text, friend, () => OnSent(text, friend));
        else ChatHandler.SendPublicMessage(text, () => OnSent(text, PublicChatId));
    }

    /// <summary>Returns from a conversation to the list of conversations, and from there closes the screen.</summary>
    public override void Close()
    {
        if (_friend is null || _isSingleConversation) base.Close();
        else Open(friend: null);
    }

    float IListSource.SizeOf(int index)
    {
        var message = _messages[index];
        if (!_heights.TryGetValue(message, out var height))
            _heights[message] = height = _measuringCell.MeasureHeight(message, Messages.ScrollComponent.Content.Size.X);
        return height;
    }

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var cell = list.TakeCell<ChatCell>(MessageTemplate);
        cell.Show(_messages[index]);
        return cell;
    }

    protected override void OnCreated()
    {
        _measuringCell = MessageTemplate.Create(Messages.Transform).Get<ChatCell>()!;
        _measuringCell.Object.ActiveSelf = false;
        _conversationRows = new CellList<ConversationRow>(ConversationTemplate, Conversations.Content, row => row.Selected = Open);
        Messages.Source = this;
        foreach (var tab in (Toggle[])[PublicTab, FriendsTab]) tab.Changed.Add(isOn =>
        {
            if (isOn && IsOpened) Open(friend: null);
        });
        InputMessage.Changed.Add(text => _drafts[RecipientId] = text);
        InputMessage.Submitted.Add(_ => SendMessage());
        ScrollDownButton.Clicked.Add(_ => ScrollToEnd());
        AccountSignals.PartsRequestAnswered.Listen(this, OnAccountDataLoaded, PlayerDataType.FRIEND, PlayerDataType.CHAT_PUBLIC, PlayerDataType.CHAT_PRIVATE);
        AccountSignals.PublicMessageReceived.Listen(this, _ => ShowNewMessages(isForOpenChat: PublicTab.On));
        AccountSignals.PrivateMessageReceived.Listen(this,
            message => ShowNewMessages(isForOpenChat: FriendsTab.On && (_friend is null || message.SenderId == _friend.FriendId)));
        // The server drops chat subscriptions when the connection is lost.
        SessionSignals.LoginAnswered.Listen(this, () =>
        {
            if (IsOpened) SubscribeAndLoad();
        });
    }

    protected override void OnShow()
    {
        SoundManager.Instance.PlayMusicDelayed(Music);
        PublicTab.On = true;
        OnlineFriends.Show();
        Open(friend: null);
        SubscribeAndLoad();
    }

    protected override void OnHide()
    {
        SoundManager.Instance.PlayMusicDelayed(null);
        ChatHandler.Unsubscribe();
        _heights.Clear();
    }

    protected override void OnLateFrame() => ScrollDownButton.Object.ActiveSelf = InputArea.ActiveSelf && !IsAtLastMessage;

    private void SubscribeAndLoad()
    {
        ChatHandler.Subscribe();
        AccountDataHandler.RequestParts(PlayerDataType.FRIEND, PlayerDataType.CHAT_PUBLIC, PlayerDataType.CHAT_PRIVATE);
    }

    private void OnAccountDataLoaded()
    {
        // The friend's name may have changed.
        if (_friend is not null) SetFriend(DataAccountPlayer.PlayerFriendBox?.Friends.GetValueOrDefault(_friend.FriendId) ?? _friend);
        ShowNewMessages(isForOpenChat: true);
    }

    /// <param name="friend">Null for the public chat, or for the list of conversations.</param>
    private void Open(PlayerFriend? friend)
    {
        _isSingleConversation = false;
        SetFriend(friend);
        InputMessage.Value = _drafts.GetValueOrDefault(RecipientId, "");
        Conversations.ScrollTo(default(System.Numerics.Vector2));
        Refresh();
        ScrollToEnd(seconds: 0);
        if (InputArea.ActiveSelf) InputMessage.Focus();
    }

    private void SetFriend(PlayerFriend? friend)
    {
        _friend = friend;
        FriendName.Content = friend is null ? "" : RichText.Escape(friend.FriendName);
    }

    private void ScrollToEnd(float seconds = ScrollSeconds) => _scrollTween = Messages.ScrollToRow(Messages.Count - 1, viewPoint: 1, rowPoint: 1, seconds);

    /// <summary>Shows new messages. Scrolls to them only if the last message was visible before.</summary>
    private void ShowNewMessages(bool isForOpenChat)
    {
        if (!IsOpened) return;
        OnlineFriends.Show();
        if (!isForOpenChat) return;
        var wasAtLastMessage = IsAtLastMessage;
        Refresh();
        if (wasAtLastMessage) ScrollToEnd();
    }

    /// <summary>Clears the sent text, unless the player has typed something else meanwhile.</summary>
    private void OnSent(string text, long recipientId)
    {
        if (_drafts.GetValueOrDefault(recipientId)?.Trim() == text) _drafts.Remove(recipientId);
        if (recipientId == RecipientId) InputMessage.Value = _drafts.GetValueOrDefault(recipientId, "");
        Refresh();
        ScrollToEnd();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var isConversationList = FriendsTab.On && _friend is null;
        Conversations.Object.ActiveSelf = isConversationList;
        InputArea.ActiveSelf = Messages.Object.ActiveSelf = !isConversationList;
        if (isConversationList) ShowConversations();
        else ShowMessages();
    }

    private void ShowConversations()
    {
        var privateChat = DataAccountPlayer.PlayerChatPrivate ?? new PlayerChatPrivate();
        var friends = (DataAccountPlayer.PlayerFriendBox ?? new PlayerFriendBox()).Friends.Values
            .OrderByDescending(friend => privateChat.GetChat(friend.FriendId, PlayerId).LastOrDefault()?.CreatedTime ?? 0)
            .ThenBy(friend => friend).ToList();
        _conversationRows.Show(friends, (row, friend) =>
            row.Show(friend, privateChat.GetChat(friend.FriendId, PlayerId).LastOrDefault(), privateChat.HasUnread(friend.FriendId, PlayerId)));
        (EmptyText.Key, EmptyText.Object.ActiveSelf) = ("no_conversation", friends.Count == 0);
    }

    private void ShowMessages()
    {
        if (_friend is not null) ChatHandler.MarkAsRead(_friend.FriendId);
        else DataAccountPlayer.PlayerChatPublic?.HasUnread = false;
        _messages = _friend is null
            ? DataAccountPlayer.PlayerChatPublic?.Messages ?? []
            : DataAccountPlayer.PlayerChatPrivate?.GetChat(_friend.FriendId, PlayerId) ?? [];
        Messages.Reload(keepPosition: true);
        // If the friend has ended the friendship, the conversation stays open with the send button disabled. Switching
        // to another chat could send the player's next message to the wrong people.
        SendButton.Interactable = !IsFriendGone;
        EmptyText.Content = IsFriendGone ? UtilityGame.Format("chat_friend_gone".Localize(), FriendName.Content) : "chat_nothing_yet".Localize();
        EmptyText.Object.ActiveSelf = _messages.Count == 0;
    }
}
