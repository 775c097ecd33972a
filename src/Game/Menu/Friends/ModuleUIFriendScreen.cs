/*
 * Runs the friends screen, whose three tabs share one list of reusable rows. Tab changes, server
 * answers, account signals and reloads lead to UpdateView, which draws everything again from
 * FriendBox, _foundPlayers and _isRemoving, so a change of state only has to be stored before that
 * call. OnCreated builds the row list that UpdateView needs, and OnShow resets the state and
 * starts the periodic reload.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Friends screen: the player's friends, suggested or searched players, and friend requests.</summary>
public sealed class ModuleUIFriendScreen : UnanimatedPanel
{
    /// <summary>Interval at which the friend list is reloaded, to update names and who is online.</summary>
    private const float ReloadIntervalSeconds = 20;

    private CellList<FriendElement> _rows = null!;
    /// <summary>
    /// Null means that no answer has arrived yet, which makes OpenTab ask for suggestions. An empty
    /// list means that the answer held no players.
    /// </summary>
    private List<PlayerFriend>? _foundPlayers;

    /// <summary>Whether the friend list is in removal mode, in which each row has a remove button.</summary>
    private bool _isRemoving;

    [FromTemplate] private Toggle ListTab { get; set; } = null!;
    [FromTemplate] private Toggle FindTab { get; set; } = null!;
    [FromTemplate] private Toggle RequestsTab { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <summary>Explains why the list is empty.</summary>
    [FromTemplate] private Text EmptyListText { get; set; } = null!;

    /// <summary>Number of friends, and the maximum.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    [FromTemplate] private SceneObject SearchControls { get; set; } = null!;
    [FromTemplate] private InputField SearchName { get; set; } = null!;
    [FromTemplate] private Button RemoveButton { get; set; } = null!;

    /// <summary>Claims all friend points, and sends points to all friends.</summary>
    [FromTemplate] private Button ClaimAndSendPointsButton { get; set; } = null!;

    /// <summary>View of the friends who are online, around a camp fire.</summary>
    [FromTemplate] private OnlineFriendsView OnlineFriends { get; set; } = null!;

    /// <summary>
    /// Stores an empty box if none is loaded, so the screen can show zero friends, and the rows and
    /// FriendInteractsHandler find a box in the same place.
    /// </summary>
    private static PlayerFriendBox FriendBox => DataAccountPlayer.PlayerFriendBox ??= new PlayerFriendBox();

    public void SearchFriendOnClick()
    {
        // The trimmed name is both checked and sent, so outer spaces don't count towards the
        // length, and an invalid name causes no request.
        var name = SearchName.Value.Trim();
        if (!DataAccountPlayer.Rules.AccountRules.IsValidLength(name))
            PopupManager.Instance.ShowLogicCode(LogicCode.PLAYER_NAME_FORMAT_INVALID, isToast: true);
        else FriendInteractsHandler.SearchFriend(name, ShowFoundPlayers);
    }

    public void SuggestPlayers()
    {
        SearchName.Value = "";
        FriendInteractsHandler.SuggestFriends(ShowFoundPlayers);
    }

    public void ToggleRemovalMode()
    {
        // Followed by UpdateView and not OpenTab, which would set the flag back to false.
        _isRemoving = !_isRemoving;
        UpdateView();
    }

    /// <summary>Claims the friend points that friends have sent, and sends points to each friend who hasn't got any today.</summary>
    public void ClaimAndSendPoints()
    {
        var friends = FriendBox.Friends.Keys;
        // Both id lists are copied before sending. An empty list makes no batch, so neither a
        // request nor a callback follows. With friends 1, 2 and 3, and 2 among today's recipients,
        // points go to 1 and 3.
        FriendInteractsHandler.ClaimPoints([.. friends.Where(FriendBox.CanClaimPoint)], UpdateView);
        FriendInteractsHandler.SendPoints([.. friends.Except(FriendBox.PointRecipientsToday)], UpdateView);
    }

    protected override void OnCreated()
    {
        _rows = new CellList<FriendElement>(RowTemplate, View.Content, row => row.Changed = UpdateView);
        foreach (var tab in (Toggle[])[ListTab, FindTab, RequestsTab]) tab.WhenTurnedOn(OpenTab);
        SearchName.Submitted.Add(_ => SearchFriendOnClick());
        AccountSignals.FriendsChanged.Listen(this, UpdateView);
        // A new message can change the unread mark of a friend's row.
        AccountSignals.PrivateMessageReceived.Listen(this, _ => UpdateView());
    }

    /// <summary>
    /// A return from another panel keeps the tab and the found players, while a fresh opening
    /// starts on the friend list without results. Removal mode ends in both cases.
    /// </summary>
    protected override void OnShow()
    {
        (_foundPlayers, _isRemoving) = (IsReturning ? _foundPlayers : null, false);
        MainMenuCanvas.ShowMoney(MoneyType.FriendPoint);
        ListTab.On |= !IsReturning;
        // On a return no tab is switched, so this call is what draws the view.
        OpenTab();
        Every(ReloadIntervalSeconds, static () => AccountDataHandler.RequestParts(PlayerDataType.FRIEND));
    }

    /// <summary>
    /// Drawing again is enough to pick up new data, because UpdateView reads FriendBox each time
    /// and keeps no copy.
    /// </summary>
    protected internal override void OnAccountReloaded() => UpdateView();

    private void OpenTab()
    {
        if (!IsOpened) return;
        _isRemoving = false;
        View.ScrollTo(Vector2.Zero);
        // Asks only while there are no results, so going back to this tab keeps an earlier search.
        // The view is drawn at once, and again when the answer arrives.
        if (FindTab.On && _foundPlayers is null) SuggestPlayers();
        UpdateView();
    }

    private void ShowFoundPlayers(FriendSearchInbound answer)
    {
        // Stored even if the panel has been closed in the meantime. OnShow then drops the result
        // unless the player is returning.
        _foundPlayers = [.. answer.Friends.Values];
        UpdateView();
    }

    private void UpdateView()
    {
        // Answers and signals can arrive while the panel is closed. OnShow draws the current state
        // when it opens again.
        if (!IsOpened) return;
        OnlineFriends.Show();
        Count.Content = $"{FriendBox.GetFriendCount()}/{DataAccountPlayer.Rules.AccountRules.GetMaxFriends(DataAccountPlayer.Account.Info.Level)}";
        // Friends and requests are sorted by the order that PlayerFriend defines, while found
        // players keep the order of the answer. The requests tab is the fallback when neither of
        // the other two is on.
        var (players, emptyKey) = ListTab.On ? (FriendBox.Friends.Values.Order().ToList(), "friend_none")
            : FindTab.On ? (_foundPlayers ?? [], "friend_none_found") : ([.. FriendBox.IncomingRequests.Values.Order()], "friend_none_asks");
        _rows.Show(players, (row, friend) =>
        {
            if (ListTab.On) row.ShowFriend(friend, _isRemoving);
            else if (FindTab.On) row.ShowFoundPlayer(friend);
            else row.ShowRequest(friend);
        });
        (EmptyListText.Key, EmptyListText.Object.ActiveSelf) = (emptyKey, players.Count == 0 && (!FindTab.On || _foundPlayers is not null));
        SearchControls.ActiveSelf = FindTab.On;
        View.Rect.FillParent(16, ListTab.On ? 112 : 20, 10, FindTab.On ? 172 : 92);
        (RemoveButton.Object.ActiveSelf, ClaimAndSendPointsButton.Object.ActiveSelf) = (ListTab.On, ListTab.On);
        RemoveButton.Object.Child("label")!.Get<Text>()!.Key = _isRemoving ? "friend_done" : "friend_remove";
        RemoveButton.Interactable = players.Count > 0;
        // Needs at least one friend whose points can be claimed or who isn't among today's
        // recipients. With three friends, all sent to and none claimable, the button is disabled.
        ClaimAndSendPointsButton.Interactable = !_isRemoving
            && (FriendBox.Friends.Keys.Any(FriendBox.CanClaimPoint) || FriendBox.Friends.Keys.Except(FriendBox.PointRecipientsToday).Any());
    }
}
