namespace Eightfold.Server.Tests;

/// <summary>
/// A player comes late, misses days, and has the page of each event open when it ends. Requests in time are fulfilled.
/// For later ones, the game shows that the event is over.
/// </summary>
public sealed class EventEndTests : LiveEventTestBase
{
    private const int MissedDays = 3;

    /// <summary>Seconds before the end of an event at which the player opens its page, and presses a button.</summary>
    private const int PageLeadSeconds = 30, PressLeadSeconds = 8;

    /// <summary>Delay of the client's clock behind the server's.</summary>
    private const int ClockDelaySeconds = 2;

    /// <summary>Frames until a popup has opened.</summary>
    private const int PopupFrames = 20;

    private static readonly string[] EventOverErrors = [$"LOGIC_CODE: {(int)LogicCode.EVENT_OVER}", $"LOGIC_CODE: {(int)LogicCode.PURCHASE_PACK_NOT_FOUND}"];

    /// <summary>Screens that stay open after the event. The boss trial's shows when the next one begins.</summary>
    private static readonly PanelType[] ScreensThatStayOpen = [PanelType.EventScreen, PanelType.EventBossTrialMenuScreen];

    private enum RequestTiming
    {
        /// <summary>The server processes the request in time, but the event ends before the response arrives.</summary>
        BeforeEnd,

        /// <summary>The event ends while a question or a popup is open.</summary>
        PopupAtEnd,

        /// <summary>The event has ended on the server, but not yet by the client's clock.</summary>
        AfterEnd,
    }

    /// <summary>Usable buttons that claim or buy something on the current screen.</summary>
    private static List<Button> OfferButtons => FindIn<Button>(Panels.GetCurrentPanel()!.Object)
        .FindAll(button => button.IsPressable
            && (button.Object.Get<PriceButton>() != null || button.Name is "claimButton" or "claimAllBtn" or "purchaseLevelBtn")
            && button.Name != "fight");

    [Fact]
    public void RequestsBeforeTheEndOfAnEventAreFulfilled()
    {
        SkipDays(MissedDays);
        foreach (var liveEvent in Events)
        {
            ChangeAccount(account => Server.Feature<EventGameFeature>().AddSampleProgress(account, liveEvent, MissedDays));
            FetchAccount();
            foreach (var timing in Enum.GetValues<RequestTiming>()) TestEndOf(liveEvent, timing);
        }
        Assert.True(Problems.Count == 0, string.Join('\n', Problems));
    }

    /// <summary>The event ends while the client waits to enter a battle. Client and server still have to deduct the same price.</summary>
    [Fact]
    public void BattlesStartedBeforeTheEndOfAnEventArePaidFor()
    {
        ChangeAccount(account => Server.Rewards.Grant(account, [new Resource(ResourceType.EventExpeditionMap, 1, 1)]));
        foreach (var (liveEvent, startBattle) in ((LiveEvent, Action)[])
        [
            (LiveEvents.ExpeditionChallenge, () =>
                ExpeditionHandler.StartExpedition(DataAccountPlayer.PlayerInventory!.ExpeditionMaps[0], _ => { })),
            (LiveEvents.BossTrial, () => BossTrialHandler.StartBossTrial(DifficultyLevel.Normal, _ => { })),
            .. Land.EventLands.Select(land => ((LiveEvent)land.Event!,
                (Action)(() => CampaignHandler.StartStage(new LandStage(land, CampaignConfig.FirstStageId), hasWatchedAd: false, _ => { })))),
        ])
        {
            FetchAccount();
            EndEventIn(PressLeadSeconds, liveEvent);
            SendAndHoldResponses(startBattle);
            SkipTime(PressLeadSeconds);
            Proxy.IsStalled = false;
            CompareWithServer($"{liveEvent.Type}");
        }
        Assert.True(Problems.Count == 0, string.Join('\n', Problems));
        Assert.Empty(Game.LoggedProblems);
    }

    private void TestEndOf(LiveEvent liveEvent, RequestTiming timing)
    {
        EndEventIn(PageLeadSeconds, liveEvent);
        if (timing == RequestTiming.AfterEnd) GameManager.SetServerTime(Server.Now - ClockDelaySeconds);
        OpenFromHome(() => OpenPage(liveEvent));
        if (liveEvent == LiveEvents.BossTrialShop) FindIn<Toggle>(Panels.GetCurrentPanel()!.Object).Find(toggle => toggle.Name == "shopTab")!.On = true;
        SkipTime(Server.DeveloperEvents[liveEvent.Type].EndTime - Server.Now - (timing == RequestTiming.AfterEnd ? 0 : PressLeadSeconds));
        WaitUntilIdle();
        var offers = OfferButtons;
        var name = $"{liveEvent.Type}, {timing}, {(offers.Count == 0 ? "nothing" : offers[timing == RequestTiming.PopupAtEnd ? ^1 : 0].Object.Path)}";
        if (offers.Count > 0) SendAndHoldResponses(() =>
            Press(liveEvent, offers[timing == RequestTiming.PopupAtEnd ? ^1 : 0], isConfirming: timing != RequestTiming.PopupAtEnd));
        if (timing != RequestTiming.AfterEnd) SkipTime(PressLeadSeconds);
        Proxy.IsStalled = false;
        SkipTime(ClockDelaySeconds);
        Game.Step(70);
        WaitUntilIdle();
        CollectComplaints(name, timing == RequestTiming.AfterEnd ? EventOverErrors : []);
        ClosePopups(liveEvent.Screen);
        CompareWithServer(name);
        CollectComplaints(name, []);
        if (Panels.CurrentPanel == liveEvent.Screen && !ScreensThatStayOpen.Contains(liveEvent.Screen) && Panels.GetCurrentPanel() is not ModuleUIEvent)
            Problems.Add($"{name}: {liveEvent.Screen} is still open");
        EndEventIn(7 * TimeHelper.SecondsInDay, liveEvent);
    }

    /// <param name="isConfirming">Whether to confirm questions and to press the first offer in a popup.</param>
    private void Press(LiveEvent liveEvent, Button offer, bool isConfirming)
    {
        Click(offer);
        Game.Step(PopupFrames);
        for (var attempt = 0; isConfirming && attempt < 2 && NetworkController.Instance.Requests.IsIdle; attempt++)
        {
            if (Panels.GetCurrentPanel().OrNull() is ModuleUINotification question) question.ClickBtnYes();
            else if (Panels.CurrentPanel != liveEvent.Screen && Panels.FindCreatedPanel(liveEvent.Screen) is { IsOpened: true }
                && OfferButtons.Count > 0) Click(OfferButtons[0]);
            Game.Step(PopupFrames);
        }
    }

    /// <summary>Sends requests and waits until the server has processed them. The proxy holds back the responses.</summary>
    private void SendAndHoldResponses(Action sendRequests)
    {
        var previousResponseCount = Proxy.Responses.Count;
        Proxy.IsStalled = true;
        sendRequests();
        var pendingRequests = Enum.GetValues<OpCode>().Where(NetworkController.Instance.Requests.IsPending).ToList();
        while (pendingRequests.Exists(code => !Proxy.Responses.Skip(previousResponseCount).Any(answer => answer.OpCode == (int)code))) Thread.Sleep(1);
    }

    private void EndEventIn(int seconds, LiveEvent liveEvent)
    {
        ChangeAccount(_ => Server.DeveloperEvents[liveEvent.Type].EndTime = Server.Now + seconds);
        DataAccountPlayer.PlayerEventTimes.GetRun(liveEvent.Type)!.EndTime = Server.DeveloperEvents[liveEvent.Type].EndTime;
        GameManager.SetServerTime(Server.Now);
    }

    private static void SkipTime(double seconds) => World.RunFrame(hitchSeconds: seconds);

    private void CollectComplaints(string name, string[] expectedComplaints)
    {
        Problems.AddRange(Game.LoggedProblems.Except(expectedComplaints).Select(complaint => $"{name}: {complaint}"));
        Game.LoggedProblems.Clear();
    }
}
