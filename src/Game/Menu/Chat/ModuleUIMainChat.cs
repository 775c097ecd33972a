namespace Eightfold;

/// <summary>What everybody says at the fire, and talks with one friend.</summary>
public sealed class ModuleUIMainChat : ModuleNonAnimatorPanel
{
    /// <summary>Whoever is no further than this from the last message reads along.</summary>
    private const float NearEnd = 60;

    private const double SecondsOfKey = 0.25;

    private CellList<ChatCell> _messages = null!;
    private CellList<TalkRow> _talks = null!;
    private PlayerFriend? _friend;
    private bool _isFollowing;
    private double _sentAt = double.NegativeInfinity;

    [FromTemplate] private Toggle EveryoneTab { get; set; } = null!;
    [FromTemplate] private Toggle FriendsTab { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template MessageTemplate { get; set; } = null!;
    [FromTemplate] private Template TalkTemplate { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private SceneObject Say { get; set; } = null!;
    [FromTemplate] private InputField InputMessage { get; set; } = null!;
    [FromTemplate] private Text Empty { get; set; } = null!;
    [FromTemplate] private Button SlideDownBtn { get; set; } = null!;
    [FromTemplate] private FireCircle Evening { get; set; } = null!;

    private static long Player => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    private bool IsAtEnd => View.Position.Y >= View.MostPosition.Y - NearEnd;

    /// <summary>Opens the talk with a friend.</summary>
    public void OnClickChatTab(PlayerFriend friend)
    {
        FriendsTab.On = true;
        Open(friend);
    }

    public void SendMessage()
    {
        // Enter sends from the field, and presses the button, too.
        if (World.Time.RealNow - _sentAt < SecondsOfKey) return;
        _sentAt = World.Time.RealNow;
        var text = InputMessage.Value.Trim();
        if (text.Length == 0) InputMessage.Value = "";
        else if (_friend is { } friend) ChatHandler.SendPrivateMessage(text, friend.FriendId, () => Said(text));
        else ChatHandler.SendPublicMessage(text, () => Said(text));
    }

    /// <summary>From a talk to all of them, and from there out.</summary>
    public void GoBack()
    {
        if (_friend is null) Close();
        else Open(friend: null);
    }

    protected override void OnCreated()
    {
        _messages = new CellList<ChatCell>(MessageTemplate, View.Content);
        _talks = new CellList<TalkRow>(TalkTemplate, View.Content, row => row.Picked = Open);
        foreach (var tab in (Toggle[])[EveryoneTab, FriendsTab]) tab.Changed.Add(isOn =>
        {
            if (isOn && IsOpened) Open(friend: null);
        });
        InputMessage.Submitted.Add(_ => SendMessage());
        SlideDownBtn.Clicked.Add(_ => View.ScrollTo(View.MostPosition, 0.2f));
        AccountSignals.ChatPublic.Listen(this, _ => Hear(isForOpen: EveryoneTab.On));
        AccountSignals.ChatPrivate.Listen(this, message => Hear(isForOpen: FriendsTab.On && (_friend is null || message.SenderId == _friend.FriendId)));
    }

    protected override void OnShow()
    {
        EveryoneTab.On = true;
        Evening.Show();
        Open(friend: null);
        ChatHandler.Subscribe();
        AccountDataHandler.GetPlayerData(_ =>
        {
            if (EveryoneTab.On) Open(friend: null);
        }, PlayerDataType.CHAT_PUBLIC);
    }

    protected override void OnHide() => ChatHandler.UnSubscribe();

    protected override void OnLateFrame()
    {
        // The new text is laid out by now.
        if (_isFollowing) View.ScrollTo(View.MostPosition);
        _isFollowing = false;
        SlideDownBtn.Object.ActiveSelf = Say.ActiveSelf && !IsAtEnd;
    }

    private void Open(PlayerFriend? friend)
    {
        _friend = friend;
        FriendName.Content = friend is null ? "" : RichText.Escape(friend.FriendName);
        Refresh();
        View.ScrollTo(default(System.Numerics.Vector2));
        _isFollowing = Say.ActiveSelf;
    }

    /// <summary>Who reads further up keeps his place.</summary>
    private void Hear(bool isForOpen)
    {
        if (!IsOpened || !isForOpen) return;
        _isFollowing = IsAtEnd;
        Refresh();
    }

    /// <summary>What has been written meanwhile stays.</summary>
    private void Said(string text)
    {
        if (InputMessage.Value.Trim() == text) InputMessage.Value = "";
        _isFollowing = true;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var isList = FriendsTab.On && _friend is null;
        Say.ActiveSelf = !isList;
        if (isList) ShowTalks();
        else ShowMessages();
    }

    private void ShowTalks()
    {
        var talks = DataAccountPlayer.PlayerChatPrivate ?? new PlayerChatPrivate();
        var friends = (DataAccountPlayer.PlayerFriendBox ?? new PlayerFriendBox()).Friends.Values.OrderByDescending(friend => talks.With(friend.FriendId, Player).LastOrDefault()?.CreatedTime ?? 0)
            .ThenBy(friend => friend).ToList();
        _messages.HideAll();
        _talks.Show(friends, (row, friend) => row.Show(friend, talks.With(friend.FriendId, Player).LastOrDefault(), talks.IsNotify(friend.FriendId, Player)));
        (Empty.Key, Empty.Object.ActiveSelf) = ("no_conversation", friends.Count == 0);
    }

    private void ShowMessages()
    {
        if (_friend is not null) ChatHandler.SendReadPrivateChat(_friend.FriendId);
        IReadOnlyList<PublicChatMessage> said = _friend is null ? DataAccountPlayer.PlayerChatPublic?.ChatMessage ?? [] : DataAccountPlayer.PlayerChatPrivate?.With(_friend.FriendId, Player) ?? [];
        _talks.HideAll();
        _messages.Show(said, (cell, message) => cell.Show(message));
        (Empty.Key, Empty.Object.ActiveSelf) = ("chat_nothing_yet", said.Count == 0);
    }
}
