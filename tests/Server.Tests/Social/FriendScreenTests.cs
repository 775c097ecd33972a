namespace Eightfold.Server.Tests;

/// <summary>The friend list while friends are active.</summary>
public sealed class FriendScreenTests : HubTestBase
{
    /// <summary>
    /// A new message moves its sender to the top of the list. So the clicked row shows another friend by the time the
    /// player confirms.
    /// </summary>
    [Fact]
    public void ConfirmationRemovesClickedFriend()
    {
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIFriendScreen>(PanelType.FriendScreen)!;
        screen.ToggleRemovalMode();
        var rows = FindIn<FriendElement>(screen.Object);
        var (removedId, writingId) = (rows[0].FriendId, rows[^1].FriendId);
        rows[0].Object.Child("remove")!.Get<Button>()!.Click();
        var message = new PrivateChatMessage
        {
            SenderId = writingId, RecipientId = NetworkController.ConnectionHandler!.PlayerId, Message = "chat_say", CreatedTime = Server.Now + 60
        };
        ChangeAccount(account => Server.Push(account, OpCode.CHAT_SERVER_SEND, payload => ChatInbound.Write(payload, message)));
        Game.StepUntil(() => rows[0].FriendId == writingId);
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerFriendBox!.Friends.Count < rows.Count);
        Assert.Equal((false, true), (DataAccountPlayer.PlayerFriendBox!.IsFriend(removedId), DataAccountPlayer.PlayerFriendBox.IsFriend(writingId)));
    }
}
