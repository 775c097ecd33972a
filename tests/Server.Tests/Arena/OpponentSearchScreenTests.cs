/*
 * Drives the client's opponent search against the test server and checks which panel is open after
 * a refusal, an interruption and a stall. OpenSearch stores the ticket count on the server,
 * fetches the account and then opens the arena with the search on top. Each test then steps the
 * game until the panel state it waits for appears, because responses arrive while the game runs.
 */
using static Eightfold.PanelType;

namespace Eightfold.Server.Tests;

/// <summary>The opponent search when it is refused, interrupted or gets no response.</summary>
public sealed class OpponentSearchScreenTests : HubTestBase
{
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    private static MenuPanel SearchScreen => Panels.GetOrCreatePanel(FindOpponentScreen)!;

    /// <summary>A popup covers the search screen when the response arrives.</summary>
    [Fact]
    public void RefusedSearchClosesBeforeErrorIsShown()
    {
        OpenSearch(tickets: 0);
        MainMenuCanvas.Open(AccountLevelUp);
        Game.StepUntil(() => Panels.CurrentPanel == Dialog);
        Assert.False(SearchScreen.IsOpened);
    }

    [Fact]
    public void InterruptedSearchKeepsItsOpponent()
    {
        OpenSearch(tickets: 2);
        Panels.OpenInPlace(MailScreen);
        Game.StepUntil(() => !SearchScreen.IsOpened && NetworkController.Instance.Requests.IsIdle);
        // No request is pending by now, so the opponent shown after going back can't come from a
        // late response.
        Game.Step(200);
        Panels.GoBack();
        var fightButton = SearchScreen.Object.Child("stage/fightButton")!;
        Game.StepUntil(() => fightButton.IsActive);
        Panels.GoBack();
        Assert.True(SearchScreen.IsOpened);
        // One of the two tickets is left, so coming back to the screen didn't pay for a second
        // search.
        ChangeAccount(account => Assert.Equal(1, account.Info.GetMoney(MoneyType.PVPTicket)));

        fightButton.Get<Button>()!.Click();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerPVPMode);
    }

    /// <summary>A stalled connection reports no error. If the player could dismiss the question, the search would never end.</summary>
    [Fact]
    public void TimeoutQuestionCannotBeDismissed()
    {
        using var connection = new ConnectionProxy(Server.GamePort) { StallAtRequest = OpCode.ARENA_OPPONENT_FIND };
        // Dropping the current connection once the proxy exists keeps the search from running over
        // the old one.
        NetworkController.Instance.Connector!.Disconnect();
        OpenSearch(tickets: 1);
        Game.StepUntil(() => Panels.CurrentPanel == Dialog);
        Panels.GoBack();
        Assert.Equal(Dialog, Panels.CurrentPanel);
        connection.IsStalled = false;
        Game.StepUntil(() => Panels.CurrentPanel == FindOpponentScreen);
    }

    private void OpenSearch(int tickets)
    {
        ChangeAccount(account =>
        {
            FeatureUnlocker.UnlockAll(Server, account);
            account.Info.Money[MoneyType.PVPTicket] = tickets;
        });
        FetchAccount();
        Panels.SetRootPanel(ArenaScreen);
        MainMenuCanvas.Open(FindOpponentScreen);
    }
}
