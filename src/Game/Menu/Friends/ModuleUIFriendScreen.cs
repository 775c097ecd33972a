using System.Numerics;

namespace Eightfold;

/// <summary>Friends screen: the player's friends, suggested or searched players, and friend requests.</summary>
public sealed class ModuleUIFriendScreen : ModuleNonAnimatorPanel
{
    /// <summary>Interval at which the friend list is reloaded, to update names and who is online.</summary>
    private const float SecondsToRenewal = 20;

    private CellList<FriendElement> _rows = null!;
    private List<PlayerFriend>? _found;
    private bool _isLeaving;

    [FromTemplate] private Toggle ListTab { get; set; } = null!;
    [FromTemplate] private Toggle MoreTab { get; set; } = null!;
    [FromTemplate] private Toggle RequestsTab { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Text Message { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private SceneObject Search { get; set; } = null!;
    [FromTemplate] private InputField SearchName { get; set; } = null!;
    [FromTemplate] private Button RemoveButton { get; set; } = null!;
    [FromTemplate] private Button ClaimAndSendButton { get; set; } = null!;

    /// <summary>Friends who are online, at the camp fire.</summary>
    [FromTemplate] private FireCircle Evening { get; set; } = null!;

    private static PlayerFriendBox Box => DataAccountPlayer.PlayerFriendBox ??= new PlayerFriendBox();

    public void SearchFriendOnClick()
    {
        var name = SearchName.Value.Trim();
        if (!DataAccountPlayer.Rules.Account.IsValidLength(name)) PopupManager_uGUI.Instance.ShowLogicCode(LogicCode.PLAYER_NAME_FORMAT_INVALID, isToast: true);
        else FriendInteractsHandler.SearchFriend(name, ShowFound);
    }

    /// <summary>Suggests other players.</summary>
    public void RefreshOnClick()
    {
        SearchName.Value = "";
        FriendInteractsHandler.SearchFriendRecommend(ShowFound);
    }

    public void RemoveOnClick()
    {
        _isLeaving = !_isLeaving;
        Refresh();
    }

    public void ClaimAndSendAll()
    {
        var friends = Box.Friends.Keys;
        FriendInteractsHandler.FriendPointClaim([.. friends.Where(Box.CanClaimPoint)], Refresh);
        FriendInteractsHandler.FriendPointSent([.. friends.Except(Box.PointsSentToday)], Refresh);
    }

    protected override void OnCreated()
    {
        _rows = new CellList<FriendElement>(RowTemplate, View.Content, row => row.Changed = Refresh);
        foreach (var tab in (Toggle[])[ListTab, MoreTab, RequestsTab]) tab.WhenTurnedOn(OpenTab);
        SearchName.Submitted.Add(_ => SearchFriendOnClick());
        AccountSignals.FriendNumberChange.Listen(this, Refresh);
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.FRIEND);
        AccountSignals.ChatPrivate.Listen(this, _ => Refresh());
    }

    protected override void OnShow()
    {
        (_found, _isLeaving) = (IsBack ? _found : null, false);
        MainMenuCanvas.ShowMoney(MoneyType.FriendPoint);
        ListTab.On |= !IsBack;
        OpenTab();
        Every(SecondsToRenewal, static () => AccountDataHandler.GetPlayerData(PlayerDataType.FRIEND));
    }

    private void OpenTab()
    {
        if (!IsOpened) return;
        _isLeaving = false;
        View.ScrollTo(Vector2.Zero);
        if (MoreTab.On && _found is null) RefreshOnClick();
        Refresh();
    }

    private void ShowFound(FriendSearchInbound answer)
    {
        _found = [.. answer.Friends.Values];
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        Evening.Show();
        Count.Content = $"{Box.GetNumberFriendCurrent()}/{DataAccountPlayer.Rules.Account.GetMaxFriend(DataAccountPlayer.Own.Info.Level)}";
        var (people, nobody) = ListTab.On ? (Box.Friends.Values.Order().ToList(), "friend_none")
            : MoreTab.On ? (_found ?? [], "friend_none_found") : ([.. Box.IncomingRequests.Values.Order()], "friend_none_asks");
        _rows.Show(people, (row, friend) =>
        {
            if (ListTab.On) row.ShowFriend(friend, _isLeaving);
            else if (MoreTab.On) row.ShowStranger(friend);
            else row.ShowAsking(friend);
        });
        (Message.Key, Message.Object.ActiveSelf) = (nobody, people.Count == 0 && (!MoreTab.On || _found is not null));
        Search.ActiveSelf = MoreTab.On;
        View.Rect.Fill(16, ListTab.On ? 112 : 20, 10, MoreTab.On ? 172 : 92);
        (RemoveButton.Object.ActiveSelf, ClaimAndSendButton.Object.ActiveSelf) = (ListTab.On, ListTab.On);
        RemoveButton.Object.Child("label")!.Get<Text>()!.Key = _isLeaving ? "friend_done" : "friend_remove";
        RemoveButton.Interactable = people.Count > 0;
        ClaimAndSendButton.Interactable = !_isLeaving && (Box.Friends.Keys.Any(Box.CanClaimPoint) || Box.Friends.Keys.Except(Box.PointsSentToday).Any());
    }
}
