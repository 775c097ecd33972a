/*
 * Checks that a pending opponent search ends, survives or recovers properly when something gets in
 * its way. Begin prepares the account on the server, has the client fetch it and opens the search
 * above the arena. From there each test changes the panels or the connection and steps the game
 * until the expected window is current.
 */
using static Eightfold.MainMenuPanelType;

namespace Eightfold.Server.Tests;

/// <summary>The opponent search when it is refused, interrupted or gets no response.</summary>
public sealed class SearchTests : PlayerInHub
{
    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    private static MainMenuUGUIBase Search => Panels.GetPanelPopup(FindOpponentScreen)!;

    /// <summary>A popup covers the search screen when the response arrives.</summary>
    [Fact]
    public void ARefusedSearchIsOverBeforeThePlayerReadsWhy()
    {
        Begin(tickets: 0);
        // Opened right after the search, without a game step between, so the refusal finds another
        // window on top.
        MainMenuCanvas.Open(LevelUpUser);
        Game.StepUntil(() => Panels.CurrentWindow == Notification);
        Assert.False(Search.IsOpened);
    }

    [Fact]
    public void WhoIsCalledAwayComesBackToTheSameOpponent()
    {
        Begin(tickets: 2);
        Panels.OpenPopupAndCloseParent(MailScreen);
        Game.StepUntil(() => !Search.IsOpened && NetworkController.Instance.Requests.IsIdle);
        Game.Step(200);
        Panels.BackGlobalWindow();
        var fight = Search.Object.Child("stage/fightButton")!;
        Game.StepUntil(() => fight.IsActive);
        Panels.BackGlobalWindow();
        // Going back a second time must leave the search open, since its opponent is already found
        // and paid for.
        Assert.True(Search.IsOpened);
        Change(account => Assert.Equal(1, account.Info.GetMoney(MoneyType.PVPTicket)));

        fight.Get<Button>()!.Click();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerPVPMode);
    }

    /// <summary>A stalled connection reports no error. If the player could dismiss the question, the search would never end.</summary>
    [Fact]
    public void WhoWaitsForTooLongHasToSayHowToGoOn()
    {
        using var line = new Line(Server.Port) { StallAt = OpCode.ARENA_OPPONENT_FIND };
        NetworkController.Instance.Connector!.Disconnect();
        Begin(tickets: 1);
        Game.StepUntil(() => Panels.CurrentWindow == Notification);
        Panels.BackGlobalWindow();
        Assert.Equal(Notification, Panels.CurrentWindow);
        // Nobody answers the question here. The search must return to the front once the
        // connection delivers again.
        line.IsStalled = false;
        Game.StepUntil(() => Panels.CurrentWindow == FindOpponentScreen);
    }

    private void Begin(int tickets)
    {
        Change(account =>
        {
            Gates.Open(Server, account);
            account.Info.Money[MoneyType.PVPTicket] = tickets;
        });
        // The client has to learn the new ticket count and unlocked features before the arena
        // opens.
        Fetch();
        Panels.SetRootPanel(ArenaScreen);
        MainMenuCanvas.Open(FindOpponentScreen);
    }
}
