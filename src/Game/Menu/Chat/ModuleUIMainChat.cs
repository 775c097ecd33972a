namespace Eightfold;

/// <summary>Chat screen: the public chat, and private conversations with friends.</summary>
public sealed class ModuleUIMainChat : ModuleNonAnimatorPanel, IListSource
{
    private const double SecondsOfKey = 0.25;

    private const long Everybody = 0;

    /// <summary>Duration of the scroll to a new message.</summary>
    private const float SecondsOfPush = 0.15f;

    private readonly Dictionary<PublicChatMessage, float> _heights = [];

    /// <summary>Unsent text by recipient: a friend's id, or 0 for the public chat.</summary>
    private readonly Dictionary<long, string> _drafts = [];
    private CellList<TalkRow> _talks = null!;
    private ChatCell _gauge = null!;
    private PlayerFriend? _friend;

    /// <summary>Whether the screen was opened for a single conversation. Closing the conversation then also closes the screen.</summary>
    private bool _isVisit;
    private IReadOnlyList<PublicChatMessage> _said = [];
    private Tween? _following;
    private double _sentAt = double.NegativeInfinity;

    /// <summary>Music of the chat screen.</summary>
    public SoundClip? Music { get; set; }

    int IListSource.Count => _said.Count;

    [FromTemplate] private Toggle EveryoneTab { get; set; } = null!;
    [FromTemplate] private Toggle FriendsTab { get; set; } = null!;
    [FromTemplate] private ListView Messages { get; set; } = null!;
    [FromTemplate] private Template MessageTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView Talks { get; set; } = null!;
    [FromTemplate] private Template TalkTemplate { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private SceneObject Say { get; set; } = null!;
    [FromTemplate] private InputField InputMessage { get; set; } = null!;
    [FromTemplate] private Button SendButton { get; set; } = null!;
    [FromTemplate] private Text Empty { get; set; } = null!;
    [FromTemplate] private Button SlideDownBtn { get; set; } = null!;

    /// <summary>Friends who are online, at the camp fire.</summary>
    [FromTemplate] private FireCircle Evening { get; set; } = null!;

    private static long Player => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    private bool IsFriendGone => _friend is not null && DataAccountPlayer.PlayerFriendBox?.IsFriend(_friend.FriendId) == false;

    private long Addressee => _friend?.FriendId ?? Everybody;

    /// <summary>Whether the last message is visible, or the list is scrolling there.</summary>
    private bool IsAtEnd => Messages.LastVisible >= Messages.Count - 1 || _following is { IsPlaying: true };

    /// <summary>Opens the conversation with a friend.</summary>
    public void OnClickChatTab(PlayerFriend friend)
    {
        FriendsTab.On = true;
        Open(friend);
        _isVisit = true;
    }

    public void SendMessage()
    {
        // Enter submits the text field and also presses the send button. The second call is ignored.
        if (World.Time.RealNow - _sentAt < SecondsOfKey) return;
        _sentAt = World.Time.RealNow;
        // Keeps the focus for the next message.
        InputMessage.Focus();
        if (IsFriendGone) return;
        var text = InputMessage.Value.Trim();
        if (text.Length == 0) InputMessage.Value = "";
        else if (_friend is { FriendId: var friend }) ChatHandler.SendPrivateMessage(text, friend, () => Said(text, friend));
        else ChatHandler.SendPublicMessage(text, () => Said(text, Everybody));
    }

    /// <summary>Returns from a conversation to the list of conversations, and from there closes the screen.</summary>
    public override void Close()
    {
        if (_friend is null || _isVisit) base.Close();
        else Open(friend: null);
    }

    float IListSource.SizeOf(int index)
    {
        var message = _said[index];
        if (!_heights.TryGetValue(message, out var height)) _heights[message] = height = _gauge.HeightOf(message, Messages.Scroll.Content.Size.X);
        return height;
    }

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var cell = list.TakeCell<ChatCell>(MessageTemplate);
        cell.Show(_said[index]);
        return cell;
    }

    protected override void OnCreated()
    {
        _gauge = MessageTemplate.Create(Messages.Transform).Get<ChatCell>()!;
        _gauge.Object.ActiveSelf = false;
        _talks = new CellList<TalkRow>(TalkTemplate, Talks.Content, row => row.Picked = Open);
        Messages.Source = this;
        foreach (var tab in (Toggle[])[EveryoneTab, FriendsTab]) tab.Changed.Add(isOn =>
        {
            if (isOn && IsOpened) Open(friend: null);
        });
        InputMessage.Changed.Add(text => _drafts[Addressee] = text);
        InputMessage.Submitted.Add(_ => SendMessage());
        SlideDownBtn.Clicked.Add(_ => Follow());
        AccountSignals.GetDataPlayer.Listen(this, Renew, PlayerDataType.FRIEND, PlayerDataType.CHAT_PUBLIC, PlayerDataType.CHAT_PRIVATE);
        AccountSignals.ChatPublic.Listen(this, _ => Hear(isForOpen: EveryoneTab.On));
        AccountSignals.ChatPrivate.Listen(this, message => Hear(isForOpen: FriendsTab.On && (_friend is null || message.SenderId == _friend.FriendId)));
        // The server drops chat subscriptions when the connection is lost.
        SessionSignals.Login.Listen(this, () =>
        {
            if (IsOpened) SitDown();
        });
    }

    protected override void OnShow()
    {
        SoundManager.Instance.PlayOnceSettled(Music);
        EveryoneTab.On = true;
        Evening.Show();
        Open(friend: null);
        SitDown();
    }

    protected override void OnHide()
    {
        SoundManager.Instance.PlayOnceSettled(null);
        ChatHandler.UnSubscribe();
        _heights.Clear();
    }

    protected override void OnLateFrame() => SlideDownBtn.Object.ActiveSelf = Say.ActiveSelf && !IsAtEnd;

    private void SitDown()
    {
        ChatHandler.Subscribe();
        AccountDataHandler.GetPlayerData(PlayerDataType.FRIEND, PlayerDataType.CHAT_PUBLIC, PlayerDataType.CHAT_PRIVATE);
    }

    private void Renew()
    {
        // The friend's name may have changed.
        if (_friend is not null) Address(DataAccountPlayer.PlayerFriendBox?.Friends.GetValueOrDefault(_friend.FriendId) ?? _friend);
        Hear(isForOpen: true);
    }

    private void Open(PlayerFriend? friend)
    {
        _isVisit = false;
        Address(friend);
        InputMessage.Value = _drafts.GetValueOrDefault(Addressee, "");
        Talks.ScrollTo(default(System.Numerics.Vector2));
        Refresh();
        Follow(seconds: 0);
        if (Say.ActiveSelf) InputMessage.Focus();
    }

    private void Address(PlayerFriend? friend)
    {
        _friend = friend;
        FriendName.Content = friend is null ? "" : RichText.Escape(friend.FriendName);
    }

    private void Follow(float seconds = SecondsOfPush) => _following = Messages.ScrollToRow(Messages.Count - 1, viewPoint: 1, rowPoint: 1, seconds);

    /// <summary>Shows new messages. Scrolls to them only if the last message was visible before.</summary>
    private void Hear(bool isForOpen)
    {
        if (!IsOpened) return;
        Evening.Show();
        if (!isForOpen) return;
        var isFollowing = IsAtEnd;
        Refresh();
        if (isFollowing) Follow();
    }

    /// <summary>Clears the sent text, unless the player has typed something else meanwhile.</summary>
    private void Said(string text, long addressee)
    {
        if (_drafts.GetValueOrDefault(addressee)?.Trim() == text) _drafts.Remove(addressee);
        if (addressee == Addressee) InputMessage.Value = _drafts.GetValueOrDefault(addressee, "");
        Refresh();
        Follow();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var isList = FriendsTab.On && _friend is null;
        Talks.Object.ActiveSelf = isList;
        Say.ActiveSelf = Messages.Object.ActiveSelf = !isList;
        if (isList) ShowTalks();
        else ShowMessages();
    }

    private void ShowTalks()
    {
        var talks = DataAccountPlayer.PlayerChatPrivate ?? new PlayerChatPrivate();
        var friends = (DataAccountPlayer.PlayerFriendBox ?? new PlayerFriendBox()).Friends.Values
            .OrderByDescending(friend => talks.GetChat(friend.FriendId, Player).LastOrDefault()?.CreatedTime ?? 0)
            .ThenBy(friend => friend).ToList();
        _talks.Show(friends, (row, friend) =>
            row.Show(friend, talks.GetChat(friend.FriendId, Player).LastOrDefault(), talks.IsNotify(friend.FriendId, Player)));
        (Empty.Key, Empty.Object.ActiveSelf) = ("no_conversation", friends.Count == 0);
    }

    private void ShowMessages()
    {
        if (_friend is not null) ChatHandler.SendReadPrivateChat(_friend.FriendId);
        else DataAccountPlayer.PlayerChatPublic?.IsNofi = false;
        _said = _friend is null
            ? DataAccountPlayer.PlayerChatPublic?.ChatMessage ?? []
            : DataAccountPlayer.PlayerChatPrivate?.GetChat(_friend.FriendId, Player) ?? [];
        Messages.Reload(keepPosition: true);
        // If the friend has ended the friendship, the conversation stays open without the send button. Switching to
        // another chat could send the player's next message to the wrong people.
        SendButton.Interactable = !IsFriendGone;
        Empty.Content = IsFriendGone ? UtilityGame.Format("chat_friend_gone".Localize(), FriendName.Content) : "chat_nothing_yet".Localize();
        Empty.Object.ActiveSelf = _said.Count == 0;
    }
}
