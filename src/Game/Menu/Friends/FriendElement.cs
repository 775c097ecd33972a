/*
 * Fills one reusable list row with a player and shows the controls that fit the list it is in.
 * ShowFriend, ShowFoundPlayer and ShowRequest each store the player through Show, and one of them
 * must run before a click, because the handlers registered in OnCreated act on that stored player.
 * The handlers pass its id to FriendInteractsHandler, whose callback leads through NotifyChanged
 * to Changed, so that the owner of the list can draw the rows again.
 */
namespace Eightfold;

/// <summary>Row for another player: a friend, a suggested friend, or the sender of a friend request.</summary>
public sealed class FriendElement : SceneComponent
{
    /// <summary>
    /// Replaced each time the row is reused. It is null until the first Show call, so reading
    /// FriendId before that throws.
    /// </summary>
    private PlayerFriend _friend = null!;

    public long FriendId => _friend.FriendId;

    /// <summary>Called after one of the row's actions has succeeded.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private Button AvatarButton { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private SceneObject OnlineMark { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;

    /// <summary>Whether the player is online, or the time of the last login.</summary>
    [FromTemplate] private Text LastSeen { get; set; } = null!;

    /// <summary>Controls for a friend.</summary>
    [FromTemplate] private SceneObject FriendControls { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;
    [FromTemplate] private Button SendButton { get; set; } = null!;
    [FromTemplate] private SceneObject SentMark { get; set; } = null!;
    [FromTemplate] private Button ChatButton { get; set; } = null!;
    [FromTemplate] private SceneObject UnreadMark { get; set; } = null!;
    [FromTemplate] private Button RemoveButton { get; set; } = null!;

    /// <summary>Controls for a player who was found or suggested.</summary>
    [FromTemplate] private SceneObject FoundPlayerControls { get; set; } = null!;

    [FromTemplate] private Button AddButton { get; set; } = null!;

    /// <summary>Label of a player who is a friend already or has a pending request.</summary>
    [FromTemplate] private SceneObject StatusLabel { get; set; } = null!;

    [FromTemplate] private Button CancelButton { get; set; } = null!;

    /// <summary>Controls for a friend request.</summary>
    [FromTemplate] private SceneObject RequestControls { get; set; } = null!;

    [FromTemplate] private Button AcceptButton { get; set; } = null!;
    [FromTemplate] private Button RefuseButton { get; set; } = null!;

    /// <summary>
    /// Doesn't create a box if there is none. ModuleUIFriendScreen does that through its own
    /// FriendBox property before it draws its rows.
    /// </summary>
    private static PlayerFriendBox FriendBox => DataAccountPlayer.PlayerFriendBox!;

    /// <param name="isRemoving">Whether the list is in removal mode, where each row has a remove button.</param>
    public void ShowFriend(PlayerFriend friend, bool isRemoving)
    {
        // In removal mode the remove button itself is the section, so Show turns FriendControls
        // off and the button on.
        Show(friend, isRemoving ? RemoveButton.Object : FriendControls);
        ClaimButton.Object.ActiveSelf = FriendBox.CanClaimPoint(friend.FriendId);
        // A friend without an entry gives the enum's default value instead of an exception.
        ClaimedMark.ActiveSelf = FriendBox.PointClaimStates.GetValueOrDefault(friend.FriendId) == FriendPointClaimState.Claimed;
        SentMark.ActiveSelf = FriendBox.PointRecipientsToday.Contains(friend.FriendId);
        // Reads back the mark set one line above, so the order matters. The button and the mark
        // are never on together.
        SendButton.Object.ActiveSelf = !SentMark.ActiveSelf;
        ChatButton.Object.ActiveSelf = DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.CHAT);
        // Without chat data the comparison with true gives false and the mark stays hidden.
        // Without a connection, 0 is passed as the player's own id.
        UnreadMark.ActiveSelf = DataAccountPlayer.PlayerChatPrivate?.HasUnread(friend.FriendId, NetworkController.ConnectionHandler?.PlayerId ?? 0) == true;
    }

    public void ShowFoundPlayer(PlayerFriend friend)
    {
        Show(friend, FoundPlayerControls);
        // Friendship wins over a request that is still listed as sent. If both are true, the add
        // and cancel buttons are off and the label reads friend_added. With only a request, the
        // cancel button and friend_asked are shown. With neither, only the add button is on, and
        // the label's key doesn't matter because it is hidden.
        var (isFriend, isRequestSent) = (FriendBox.IsFriend(friend.FriendId), FriendBox.IsRequestSent(friend.FriendId));
        AddButton.Object.ActiveSelf = !isFriend && !isRequestSent;
        CancelButton.Object.ActiveSelf = isRequestSent && !isFriend;
        StatusLabel.ActiveSelf = isFriend || isRequestSent;
        StatusLabel.Get<Text>()!.Key = isFriend ? "friend_added" : "friend_asked";
    }

    public void ShowRequest(PlayerFriend friend) => Show(friend, RequestControls);

    /// <summary>
    /// The handlers read _friend when the click comes, not when they are registered, so a row that
    /// is reused for another player needs no new registration.
    /// </summary>
    protected override void OnCreated()
    {
        // The name was escaped in Show, as ShowHero requires, so it must not be escaped again.
        AvatarButton.Clicked.Add(_ => FriendInteractsHandler.ShowHero(_friend.FriendId, FriendName.Content));
        ClaimButton.Clicked.Add(_ => FriendInteractsHandler.ClaimPoints([_friend.FriendId], NotifyChanged));
        SendButton.Clicked.Add(_ => FriendInteractsHandler.SendPoints([_friend.FriendId], NotifyChanged));
        // Updates the row when the player returns, because the messages have been read.
        ChatButton.Clicked.Add(_ =>
            (MainMenuCanvas.Instance?.Panels.OpenOverAndNotify(PanelType.ChatScreen, NotifyChanged) as ModuleUIMainChat)?.OpenSingleConversation(
                _friend));
        RemoveButton.Clicked.Add(_ =>
        {
            // While the confirmation is open, this row can be reused for another friend.
            var friendId = _friend.FriendId;
            PopupManager.Instance.OpenNotification(UtilityGame.Format("confirm_delete_friend".Localize(), FriendName.Content),
                () => FriendInteractsHandler.DeleteFriend(friendId, NotifyChanged), isYesNo: true);
        });
        AddButton.Clicked.Add(_ => FriendInteractsHandler.SendRequest(_friend.FriendId, NotifyChanged));
        CancelButton.Clicked.Add(_ => FriendInteractsHandler.CancelRequest(_friend.FriendId, NotifyChanged));
        AcceptButton.Clicked.Add(_ => FriendInteractsHandler.AnswerRequests(isAccepted: true, [_friend.FriendId], NotifyChanged));
        RefuseButton.Clicked.Add(_ => FriendInteractsHandler.AnswerRequests(isAccepted: false, [_friend.FriendId], NotifyChanged));
    }

    /// <summary>
    /// Looks up Changed when the answer arrives, so a handler assigned after OnCreated is still
    /// called, and a row without one does nothing.
    /// </summary>
    private void NotifyChanged() => Changed?.Invoke();

    /// <summary>
    /// Compares the given section with all four candidates, so the one that matches is turned on
    /// and whatever an earlier use of the row left visible is turned off. A new section needs its
    /// own line here, or it would stay visible on reused rows.
    /// </summary>
    private void Show(PlayerFriend friend, SceneObject section)
    {
        _friend = friend;
        FriendControls.ActiveSelf = section == FriendControls;
        FoundPlayerControls.ActiveSelf = section == FoundPlayerControls;
        RequestControls.ActiveSelf = section == RequestControls;
        RemoveButton.Object.ActiveSelf = section == RemoveButton.Object;
        Avatar.Sprite = IconHelper.GetAvatar(friend.AvatarId);
        (FriendName.Content, Level.Content) = (RichText.Escape(friend.FriendName), $"{"lv".Localize()} {friend.Level}");
        // Evaluated once, so that the mark, the text and its colour can't disagree.
        var isOnline = friend.IsOnline();
        OnlineMark.ActiveSelf = isOnline;
        (LastSeen.Content, LastSeen.Color) = isOnline ? ("online".Localize(), Color.Hex("#7BE495")) : (friend.FormatLastActivity(), Color.Hex("#A9B0C3"));
    }
}
