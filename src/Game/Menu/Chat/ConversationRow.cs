/*
 * Fills one row of the chat screen's conversation list and, when pressed, passes the friend it
 * currently shows to its owner.
 */
namespace Eightfold;

/// <summary>Conversation with a friend, with its last message.</summary>
public sealed class ConversationRow : SceneComponent
{
    private PlayerFriend _friend = null!;

    public Action<PlayerFriend>? Selected { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private Text FriendName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;

    /// <summary>The last message. If there is none, the time when the friend was last online.</summary>
    [FromTemplate] private Text LastMessage { get; set; } = null!;

    [FromTemplate] private SceneObject UnreadMark { get; set; } = null!;

    /// <summary>
    /// The row keeps no link to the chat data, so a new message or a read mark appears only after
    /// another call.
    /// </summary>
    public void Show(PlayerFriend friend, PublicChatMessage? last, bool isUnread)
    {
        _friend = friend;
        Avatar.Sprite = IconHelper.GetAvatar(friend.AvatarId);
        (FriendName.Content, Level.Content) = (RichText.Escape(friend.FriendName), $"{"lv".Localize()} {friend.Level}");
        // A message takes precedence, even if the friend is online; the online state or last
        // activity appears only without one.
        LastMessage.Content = last is not null ? RichText.Escape(last.Text) : friend.IsOnline() ? "online".Localize() : friend.FormatLastActivity();
        UnreadMark.ActiveSelf = isUnread;
    }

    /// <summary>
    /// Selected and the friend are read at the press, so both may change after creation.
    /// </summary>
    protected override void OnCreated() => Button.Clicked.Add(_ => Selected?.Invoke(_friend));
}
