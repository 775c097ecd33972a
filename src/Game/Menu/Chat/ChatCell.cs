namespace Eightfold;

/// <summary>Message in a chat. A press on another player's avatar shows that player's hero.</summary>
public sealed class ChatCell : ListCell
{
    private PublicChatMessage _message = null!;

    [FromTemplate] private ColumnLayout Layout { get; set; } = null!;

    /// <summary>Layout of another player's message.</summary>
    [FromTemplate] private SceneObject OtherPlayerLayout { get; set; } = null!;

    [FromTemplate] private Text OtherText { get; set; } = null!;
    [FromTemplate] private Text OtherName { get; set; } = null!;
    [FromTemplate] private Image OtherAvatar { get; set; } = null!;
    [FromTemplate] private Button AvatarButton { get; set; } = null!;

    /// <summary>Layout of the local player's message.</summary>
    [FromTemplate] private SceneObject OwnLayout { get; set; } = null!;

    [FromTemplate] private Text OwnText { get; set; } = null!;
    [FromTemplate] private Text OwnName { get; set; } = null!;
    [FromTemplate] private Image OwnAvatar { get; set; } = null!;

    public void Show(PublicChatMessage message)
    {
        _message = message;
        var isOwn = message.SenderId == NetworkController.ConnectionHandler?.PlayerId;
        (OwnLayout.ActiveSelf, OtherPlayerLayout.ActiveSelf) = (isOwn, !isOwn);
        var (text, name, avatar) = isOwn ? (OwnText, OwnName, OwnAvatar) : (OtherText, OtherName, OtherAvatar);
        (text.Content, name.Content) = (RichText.Escape(message.Text), RichText.Escape(message.PlayerName));
        avatar.Sprite = IconHelper.GetAvatar(message.AvatarId);
    }

    /// <summary>Measures the height of a message. The cell shows that message afterwards.</summary>
    internal float MeasureHeight(PublicChatMessage message, float width)
    {
        Show(message);
        return Layout.MeasureHeight(width).Preferred;
    }

    protected override void OnCreated() => AvatarButton.Clicked.Add(_ => FriendInteractsHandler.ShowHero(_message.SenderId, OtherName.Content));
}
