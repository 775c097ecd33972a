namespace Eightfold.Server.Tests;

/// <summary>The friends, as they are seen while they go on.</summary>
public sealed class FriendScreenTests : PlayerInHub
{
    /// <summary>Whoever writes comes first: the row that was pressed shows somebody else by then.</summary>
    [Fact]
    public void OnlyHeGoesAboutWhomThePlayerWasAsked()
    {
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIFriendScreen>(MainMenuPanelType.FriendScreen)!;
        screen.RemoveOnClick();
        var rows = In<FriendElement>(screen.Object);
        var (leaving, writing) = (rows[0].FriendId, rows[^1].FriendId);
        rows[0].Object.Child("remove")!.Get<Button>()!.Click();
        var message = new PrivateChatMessage
        {
            SenderId = writing, RecipientId = NetworkController.ConnectionHandler!.PlayerId, Message = "chat_say", CreatedTime = Server.Now + 60
        };
        Change(account => Server.Push(account, OpCode.CHAT_SERVER_SEND, push => ChatInbound.Write(push, message)));
        Game.StepUntil(() => rows[0].FriendId == writing);
        World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/yesNoBar/yesButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerFriendBox!.Friends.Count < rows.Count);
        Assert.Equal((false, true), (DataAccountPlayer.PlayerFriendBox!.IsFriend(leaving), DataAccountPlayer.PlayerFriendBox.IsFriend(writing)));
    }
}
