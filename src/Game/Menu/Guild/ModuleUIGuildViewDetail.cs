/*
 * Offers the actions for one guild member: viewing the heroes, sending a friend request and, for
 * the leader only, promoting or removing the member. InitData must run before a button is used,
 * because the handlers from OnCreated read the stored member on each click.
 */
namespace Eightfold;

/// <summary>Popup with actions for another guild member.</summary>
public sealed class ModuleUIGuildViewDetail : AnimatedPanel
{
    private GuildMember _member = null!;

    [FromTemplate] private Text PersonName { get; set; } = null!;
    [FromTemplate] private Button ShowHeroButton { get; set; } = null!;
    [FromTemplate] private Button FriendButton { get; set; } = null!;
    [FromTemplate] private Button PromoteButton { get; set; } = null!;
    [FromTemplate] private Button RemoveButton { get; set; } = null!;

    public void InitData(GuildMember member)
    {
        _member = member;
        // Escaped once here. The preview and the questions reuse this text, so they must not
        // escape it again.
        PersonName.Content = RichText.Escape(member.PlayerName);
        // Hidden if the friend data is missing, or if the member is already a friend or has been
        // sent a request.
        FriendButton.Object.ActiveSelf = DataAccountPlayer.PlayerFriendBox is { } box && !box.IsFriend(member.PlayerId) && !box.IsRequestSent(member.PlayerId);
        var isLeader = DataAccountPlayer.PlayerGuild!.IsMaster(NetworkController.ConnectionHandler!.PlayerId);
        (PromoteButton.Object.ActiveSelf, RemoveButton.Object.ActiveSelf) = (isLeader, isLeader);
    }

    protected override void OnCreated()
    {
        ShowHeroButton.Clicked.Add(_ => ModuleUIPreviewUserInfo.Open(_member.Heroes, PersonName.Content, _member.PlayerId));
        FriendButton.Clicked.Add(_ => FriendInteractsHandler.SendRequest(_member.PlayerId, () => FriendButton.Object.ActiveSelf = false));
        PromoteButton.Clicked.Add(_ => Confirm("guild_sure_promote", () => GuildHandler.Promote(_member.PlayerId)));
        RemoveButton.Clicked.Add(_ => Confirm("guild_sure_remove", () => GuildHandler.Kick(_member.PlayerId)));
    }

    /// <summary>
    /// Runs the action only after a yes, then closes the popup; a no leaves it open.
    /// </summary>
    private void Confirm(string questionKey, Action action) =>
        PopupManager.Instance.OpenNotification(UtilityGame.Format(questionKey.Localize(), PersonName.Content), () =>
        {
            action();
            Close();
        }, isYesNo: true);
}
