namespace Eightfold.Server.Tests;

/// <summary>
/// A player comes late, misses days, and has the page of each event open when it ends. Requests in time are fulfilled.
/// For later ones, the game shows that the event is over.
/// </summary>
public sealed class EventEndTests : PlayerOfEvents
{
    private const int DaysMissed = 3;

    /// <summary>Seconds before the end of an event at which the player opens its page, and presses a button.</summary>
    private const int SecondsToLook = 30, SecondsToPress = 8;

    /// <summary>Delay of the client's clock behind the server's.</summary>
    private const int SecondsBehind = 2;

    /// <summary>Frames until a popup has opened.</summary>
    private const int FramesToOpen = 20;

    private static readonly string[] ThatItIsOver = [$"LOGIC_CODE: {(int)LogicCode.EVENT_OVER}", $"LOGIC_CODE: {(int)LogicCode.PURCHASE_PACK_NOT_FOUND}"];

    /// <summary>Screens that stay open after the event. The boss trial's shows when the next one begins.</summary>
    private static readonly MainMenuPanelType[] Staying = [MainMenuPanelType.EventScreen, MainMenuPanelType.EventBossTrialMenuScreen];

    private enum Moment
    {
        /// <summary>The server processes the request in time, but the event ends before the response arrives.</summary>
        Asked,

        /// <summary>The event ends while a question or a popup is open.</summary>
        Thinking,

        /// <summary>The event has ended on the server, but not yet by the client's clock.</summary>
        TooLate,
    }

    /// <summary>Usable buttons that claim or buy something on the current screen.</summary>
    private static List<Button> Offers => In<Button>(Panels.GetCurrentPanel()!.Object)
        .FindAll(button => button.IsPressable
            && (button.Object.Get<PriceButton>() != null || button.Name is "claimButton" or "claimAllBtn" or "purchaseLevelBtn")
            && button.Name != "fight");

    [Fact]
    public void WhatIsAskedForInTimeIsHad()
    {
        Sleep(DaysMissed);
        foreach (var live in Events)
        {
            Change(account => Server.Feature<EventGameFeature>().AddSampleProgress(account, live, DaysMissed));
            Fetch();
            foreach (var moment in Enum.GetValues<Moment>()) SeeTheEndOf(live, moment);
        }
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    /// <summary>The event ends while the client waits to enter a battle. Client and server still have to deduct the same price.</summary>
    [Fact]
    public void WhoWasLetInHasPaid()
    {
        Change(account => Server.Rewards.Grant(account, [new Resource(TypeResources.EventExpeditionMap, 1, 1)]));
        foreach (var (live, begin) in ((LiveEvent, Action)[])
        [
            (LiveEvents.ExpeditionChallenge, () =>
                ExpeditionHandler.StartPlayEventExpedition(DataAccountPlayer.PlayerInventory!.ItemMapExpeditions[0], _ => { })),
            (LiveEvents.BossTrial, () => BossTrialHandler.StartBossTrial(DifficultLevel.Normal, _ => { })),
            .. Land.EventLands.Select(land => ((LiveEvent)land.Event!,
                (Action)(() => CampaignHandler.StartCampaign(new LandStage(land, CampaignConfig.FirstStage), isWatchAds: false, _ => { })))),
        ])
        {
            Fetch();
            EndIn(SecondsToPress, live);
            AskOnASlowLine(begin);
            Pass(SecondsToPress);
            Line.IsStalled = false;
            Compare($"{live.Type}");
        }
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
        Assert.Empty(Game.Complaints);
    }

    private void SeeTheEndOf(LiveEvent live, Moment moment)
    {
        EndIn(SecondsToLook, live);
        if (moment == Moment.TooLate) GameManager.SetServerTime(Server.Now - SecondsBehind);
        Show(() => Open(live));
        if (live == LiveEvents.BossTrialShop) In<Toggle>(Panels.GetCurrentPanel()!.Object).Find(toggle => toggle.Name == "shopTab")!.On = true;
        Pass(Server.DeveloperEvents[live.Type].EndTime - Server.Now - (moment == Moment.TooLate ? 0 : SecondsToPress));
        Settle();
        var offers = Offers;
        var name = $"{live.Type}, {moment}, {(offers.Count == 0 ? "nothing" : offers[moment == Moment.Thinking ? ^1 : 0].Object.Path)}";
        if (offers.Count > 0) AskOnASlowLine(() => Press(live, offers[moment == Moment.Thinking ? ^1 : 0], isSure: moment != Moment.Thinking));
        if (moment != Moment.TooLate) Pass(SecondsToPress);
        Line.IsStalled = false;
        Pass(SecondsBehind);
        Game.Step(70);
        Settle();
        Expect(name, moment == Moment.TooLate ? ThatItIsOver : []);
        Answer(live.Screen);
        Compare(name);
        Expect(name, []);
        if (Panels.CurrentWindow == live.Screen && !Staying.Contains(live.Screen) && Panels.GetCurrentPanel() is not ModuleUIEvent)
            Faults.Add($"{name}: {live.Screen} is still open");
        EndIn(7 * TimeHelper.SecondsInDay, live);
    }

    /// <param name="isSure">Whether to confirm questions and to press the first offer in a popup.</param>
    private void Press(LiveEvent live, Button offer, bool isSure)
    {
        Click(offer);
        Game.Step(FramesToOpen);
        for (var more = 0; isSure && more < 2 && NetworkController.Instance.Requests.IsIdle; more++)
        {
            if (Panels.GetCurrentPanel().OrNull() is ModuleUINotification question) question.ClickBtnYes();
            else if (Panels.CurrentWindow != live.Screen && Panels.FindCreatedPanel(live.Screen) is { IsOpened: true } && Offers.Count > 0) Click(Offers[0]);
            Game.Step(FramesToOpen);
        }
    }

    /// <summary>Sends requests and waits until the server has processed them. The proxy holds back the responses.</summary>
    private void AskOnASlowLine(Action ask)
    {
        var heard = Line.Answered.Count;
        Line.IsStalled = true;
        ask();
        var asked = Enum.GetValues<OpCode>().Where(NetworkController.Instance.Requests.IsPending).ToList();
        while (asked.Exists(code => !Line.Answered.Skip(heard).Any(answer => answer.OpCode == (int)code))) Thread.Sleep(1);
    }

    private void EndIn(int seconds, LiveEvent live)
    {
        Change(_ => Server.DeveloperEvents[live.Type].EndTime = Server.Now + seconds);
        DataAccountPlayer.PlayerEventTimes.GetEventTime(live.Type)!.EndTime = Server.DeveloperEvents[live.Type].EndTime;
        GameManager.SetServerTime(Server.Now);
    }

    private static void Pass(double seconds) => World.Frame(hitchSeconds: seconds);

    private void Expect(string name, string[] complaints)
    {
        Faults.AddRange(Game.Complaints.Except(complaints).Select(complaint => $"{name}: {complaint}"));
        Game.Complaints.Clear();
    }
}
