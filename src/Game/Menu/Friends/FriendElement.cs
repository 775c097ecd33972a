namespace Eightfold;

/// <summary>Row for another player: a friend, a suggested friend, or the sender of a friend request.</summary>
public sealed class FriendElement : SceneComponent
{
    private PlayerFriend _friend = null!;

    public long FriendId => _friend.FriendId;

    /// <summary>Called after one of the row's actions has succeeded.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private Button Portrait { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private SceneObject Online { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;

    /// <summary>Whether the player is online, or the time of the last login.</summary>
    [FromTemplate] private Text Seen { get; set; } = null!;

    /// <summary>Controls for a friend.</summary>
    [FromTemplate] private SceneObject List { get; set; } = null!;

    [FromTemplate] private Button Claim { get; set; } = null!;
    [FromTemplate] private SceneObject Claimed { get; set; } = null!;
    [FromTemplate] private Button Send { get; set; } = null!;
    [FromTemplate] private SceneObject Sent { get; set; } = null!;
    [FromTemplate] private Button Talk { get; set; } = null!;
    [FromTemplate] private SceneObject Unread { get; set; } = null!;
    [FromTemplate] private Button Remove { get; set; } = null!;

    /// <summary>Controls for a player who was found or suggested.</summary>
    [FromTemplate] private SceneObject Stranger { get; set; } = null!;

    [FromTemplate] private Button Add { get; set; } = null!;

    /// <summary>Label of a player who is a friend already or has a pending request.</summary>
    [FromTemplate] private SceneObject Asked { get; set; } = null!;

    [FromTemplate] private Button Cancel { get; set; } = null!;

    /// <summary>Controls for a friend request.</summary>
    [FromTemplate] private SceneObject Asking { get; set; } = null!;

    [FromTemplate] private Button Accept { get; set; } = null!;
    [FromTemplate] private Button Refuse { get; set; } = null!;

    private static PlayerFriendBox Box => DataAccountPlayer.PlayerFriendBox!;

    /// <param name="isRemoving">Whether the list is in removal mode, where each row has a remove button.</param>
    public void ShowFriend(PlayerFriend friend, bool isRemoving)
    {
        Show(friend, List);
        List.ActiveSelf = !isRemoving;
        Remove.Object.ActiveSelf = isRemoving;
        Claim.Object.ActiveSelf = Box.CanClaimPoint(friend.FriendId);
        Claimed.ActiveSelf = Box.ClaimStates.GetValueOrDefault(friend.FriendId) == FriendPointClaimState.Claimed;
        Sent.ActiveSelf = Box.PointsSentToday.Contains(friend.FriendId);
        Send.Object.ActiveSelf = !Sent.ActiveSelf;
        Talk.Object.ActiveSelf = DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.CHAT);
        Unread.ActiveSelf = DataAccountPlayer.PlayerChatPrivate?.HasUnread(friend.FriendId, NetworkController.ConnectionHandler?.PlayerId ?? 0) == true;
    }

    public void ShowFoundPlayer(PlayerFriend friend)
    {
        Show(friend, Stranger);
        var (isFriend, isAsked) = (Box.IsFriend(friend.FriendId), Box.IsRequestSent(friend.FriendId));
        Add.Object.ActiveSelf = !isFriend && !isAsked;
        Cancel.Object.ActiveSelf = isAsked && !isFriend;
        Asked.ActiveSelf = isFriend || isAsked;
        Asked.Get<Text>()!.Key = isFriend ? "friend_added" : "friend_asked";
    }

    public void ShowRequest(PlayerFriend friend) => Show(friend, Asking);

    protected override void OnCreated()
    {
        Portrait.Clicked.Add(_ => FriendInteractsHandler.ShowHero(_friend.FriendId, FriendName.Content));
        Claim.Clicked.Add(_ => FriendInteractsHandler.FriendPointClaim([_friend.FriendId], NotifyChanged));
        Send.Clicked.Add(_ => FriendInteractsHandler.FriendPointSent([_friend.FriendId], NotifyChanged));
        // Updates the row when the player returns, because the messages have been read.
        Talk.Clicked.Add(_ =>
            (MainMenuCanvas.Instance?.ControllerPanel.OpenPopupAndKeepParent2(MainMenuPanelType.ChatScreen, NotifyChanged) as ModuleUIMainChat)?.OnClickChatTab(
                _friend));
        Remove.Clicked.Add(_ =>
        {
            // While the confirmation is open, this row can be reused for another friend.
            var friendId = _friend.FriendId;
            PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format("confirm_delete_friend".Localize(), FriendName.Content),
                () => FriendInteractsHandler.DeleteFriend(friendId, NotifyChanged), isYesNo: true);
        });
        Add.Clicked.Add(_ => FriendInteractsHandler.FriendRequestAdd(_friend.FriendId, NotifyChanged));
        Cancel.Clicked.Add(_ => FriendInteractsHandler.FriendRequestCancel(_friend.FriendId, NotifyChanged));
        Accept.Clicked.Add(_ => FriendInteractsHandler.FriendRequestManager(isAccept: true, [_friend.FriendId], NotifyChanged));
        Refuse.Clicked.Add(_ => FriendInteractsHandler.FriendRequestManager(isAccept: false, [_friend.FriendId], NotifyChanged));
    }

    private void NotifyChanged() => Changed?.Invoke();

    private void Show(PlayerFriend friend, SceneObject section)
    {
        _friend = friend;
        List.ActiveSelf = section == List;
        Stranger.ActiveSelf = section == Stranger;
        Asking.ActiveSelf = section == Asking;
        Remove.Object.ActiveSelf = false;
        Avatar.Sprite = IconHelper.GetAccountIconSprite(friend.Avatar);
        (FriendName.Content, Level.Content) = (RichText.Escape(friend.FriendName), $"{"lv".Localize()} {friend.Level}");
        var isOnline = friend.IsOnline();
        Online.ActiveSelf = isOnline;
        (Seen.Content, Seen.Color) = isOnline ? ("online".Localize(), Color.Hex("#7BE495")) : (friend.GetLastTimeLoginString(), Color.Hex("#A9B0C3"));
    }
}
