namespace Eightfold.Server.Tests;

/// <summary>
/// Plays all live events to their end. A player comes every day, presses all buttons of their pages in random order and
/// claims all rewards.
/// </summary>
public sealed class EventPlaythroughTests : LiveEventTestBase
{
    private const int MaxDays = 15, MaxClicks = 100, MaxClicksInPopup = 4;

    /// <summary>Names of cells that only show details when pressed, unless they contain a claimable reward.</summary>
    private static readonly string[] ItemCellNames = ["choice", "icon", "item", "lens", "row", "thing"];

    /// <summary>Names of buttons that close, explain or lead to other screens. The test doesn't press them.</summary>
    private static readonly string[] IgnoredButtonNames =
    [
        "about", "back", "chances", "closeButton", "info", "leaderBoardRewardBtn", "prizes", "reviewBtn", "shade", "tryButton",
        "continueButton", "go", "goButton", "lock", "nextBtn", "node", "shopBtn",
    ];

    /// <summary>Messages that don't change the account.</summary>
    private static readonly OpCode[] ReadOnlyRequests = [0, OpCode.REQUEST_NUMBER, OpCode.EVENT_DATA_GET, OpCode.PLAYER_GET_DATA];

    private readonly Random _random = new(1);

    /// <summary>Controls pressed since the current event was opened, for failure messages.</summary>
    private readonly List<string> _clickedPaths = [];

    private readonly HashSet<(EventClaim Claim, int Step)> _claimedSteps = [];

    private readonly HashSet<LiveEvent> _eventsWithRewards = [];

    /// <summary>Rewards outside of reward tracks that were ready at the last check, by claim.</summary>
    private readonly Dictionary<EventClaim, IEventStep> _readyRewards = [];

    /// <summary>All requests sent so far.</summary>
    private readonly HashSet<OpCode> _sentRequests = [];

    /// <summary>The player's balances at the last check.</summary>
    private Dictionary<MoneyType, long> _previousBalances = [];

    private int _previousRequestCount;

    [AliveOrNull]
    private static MenuPanel? Panel => Panels.GetCurrentPanel().OrNull();

    /// <summary>Page of the selected event; null on screens without event pages.</summary>
    [AliveOrNull]
    private static LiveEventPage? Page => (Panel is ModuleUIEvent screen ? screen.Object.GetInChildren<LiveEventPage>() : null).OrNull();

    private static bool IsInHub => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
        && MainMenuCanvas.Instance?.Panels.OrNull() is { CurrentPanel: not PanelType.None };

    /// <summary>Controls that the player can press, each with a unique path.</summary>
    private static List<(Control Control, string Path)> AvailableControls => [.. FindIn<Control>(Panel!.Object)
        .Where(control =>
            control.IsPressable && !IgnoredButtonNames.Contains(control.Name) && !(Panel is ModuleUIEvent && control.Object.Path.Contains("/tabs/")))
        .GroupBy(control => control.Object.Path.Split("anvas/")[^1]).SelectMany(samePath => samePath.Select((control, i) => (control, $"{samePath.Key} {i}")))];

    /// <summary>Running events, in random order.</summary>
    private LiveEvent[] RunningEvents => [.. Events.Where(liveEvent => liveEvent.ActiveContext is not null).OrderBy(_ => _random.Next())];

    [Fact]
    public void EarnedRewardsCanBeClaimedOnce()
    {
        var explorationDays = ScheduleEvents(Server.GetTable<EventCalendar>("conf/event/event_times"));
        for (var day = 0; day < MaxDays; day++)
        {
            AdvanceQuests();
            foreach (var liveEvent in RunningEvents)
                if (explorationDays[liveEvent.Type] == day || FindReadyRewards(liveEvent).Count > 0) Play(liveEvent, $"{liveEvent.Type} on day {day}",
                    explorationDays[liveEvent.Type] == day);
            // Some rewards only become available in the course of the day.
            SkipHours(hours: 4);
            foreach (var liveEvent in RunningEvents)
                if (FindReadyRewards(liveEvent).Count > 0) Play(liveEvent, $"{liveEvent.Type} on the evening of day {day}", triesEverything: false);
            SkipDays();
        }
        Assert.True(Problems.Count == 0, string.Join('\n', Problems));
        // Whether an event gives rewards may depend on chance.
        var eventsWithoutRewards = LiveEvents.All.Values.Where(liveEvent =>
            liveEvent.Claims.Length > 0 && !_eventsWithRewards.Contains(liveEvent)).Select(liveEvent => liveEvent.Type).ToList();
        Assert.True(eventsWithoutRewards.Count < 4, $"nothing was had from {string.Join(", ", eventsWithoutRewards)}");
        var offeredRequests = LiveEvents.All.Values.SelectMany(RequestsOf).ToHashSet();
        var remaining = offeredRequests.Except(_sentRequests).ToList();
        Assert.True(remaining.Count < offeredRequests.Count / 4, $"he never tried {string.Join(", ", remaining)}");
    }

    /// <summary>Requests that the pages of an event can send.</summary>
    private static IEnumerable<OpCode> RequestsOf(LiveEvent liveEvent) => ((OpCode?[])
    [
        .. liveEvent.Claims.Select(claim => claim.OpCode), .. liveEvent.BulkClaims.Select(bulkClaim => bulkClaim.OpCode), liveEvent.Leveling?.BuyRequest,
            liveEvent.PrizeWheel?.OpCode,
        .. liveEvent.Shops.SelectMany(shop => (OpCode?[])[shop.StoreRequest, shop.ShopRequest, shop.AdRequest, shop.Selection?.Request]),
    ]).OfType<OpCode>();

    /// <summary>Gives the events the length and data that they have in the game's calendar, within the duration of the test.</summary>
    /// <returns>For each event, the day on which the player tries everything, from 0.</returns>
    private Dictionary<GameEventType, int> ScheduleEvents(EventCalendar calendar)
    {
        var eventRuns = Enumerable.Range(0, 365)
            .Select(day => Server.Now + day * TimeHelper.SecondsInDay)
            .SelectMany(time => (long[])[0, time], calendar.GetEventTimes)
            .SelectMany(runs => runs.Runs.Values)
            .ToLookup(run => run.EventType);
        ChangeAccount(_ =>
        {
            foreach (var run in Server.DeveloperEvents.Values)
            {
                if (eventRuns[run.EventType].FirstOrDefault() is not { } regularRun) continue;
                run.EndTime = run.StartTime + Math.Min(MaxDays * TimeHelper.SecondsInDay, regularRun.EndTime - regularRun.StartTime);
                run.DataId = regularRun.DataId;
            }
        });
        FetchAccount();
        return Server.DeveloperEvents.Values.ToDictionary(run => run.EventType,
            run => _random.Next((int)((run.EndTime - run.StartTime) / TimeHelper.SecondsInDay)));
    }

    /// <summary>Simulates play outside of the event pages, which completes the events' quests by their end.</summary>
    private void AdvanceQuests()
    {
        ChangeAccount(account =>
        {
            foreach (var liveEvent in LiveEvents.All.Values)
                if (Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent) is ({ } progress, var context)) AdvanceQuests(account, liveEvent,
                    progress,
                    context);
            var gear = Server.GetTable(AssetPaths.Equipment).All.ToArray();
            Server.Feature<LiveEventFeature>().AddToArmoury(account,
                Enumerable.Range(0, 40).Select(_ => new EquipmentPiece { Id = gear[_random.Next(gear.Length)].Id }));
        });
        FetchAccount();
    }

    private void AdvanceQuests(Account account, LiveEvent liveEvent, object progress, EventContext context)
    {
        var daysLeft = (int)((context.Run.EndTime - context.Now) / TimeHelper.SecondsInDay) + 1;
        foreach (var claim in liveEvent.Claims.OfType<QuestClaim>())
            foreach (var quest in claim.Quests(context))
                if (claim.SelectQuests(progress).QuestProgress.GetProgress(quest.Id).State == QuestState.Doing && _random.Next(Math.Min(daysLeft, 7)) == 0)
                    Server.CountAction(account, quest.Type, quest.RequiredProgress, quest.TargetId);
        var pointsPerDay =
            1 + liveEvent.Claims.SelectMany(claim => claim.Steps(context)).OfType<RewardStep>().Select(step =>
                (long)step.RequiredAmount).DefaultIfEmpty().Max() / daysLeft;
        var pointValues = liveEvent.PointValues is { } table ? context.Get(table)!.Content : null;
        foreach (var action in liveEvent.ScoredActions)
            Server.CountAction(account, action.Type,
                action.PointsColumn is { } points ? 1 + pointsPerDay / Math.Max(1, pointValues![points])
                    : pointsPerDay * (pointValues?.All.Max() ?? 1), action.TargetId);
        if (liveEvent.Leveling is { } leveling && !liveEvent.Claims.OfType<QuestClaim>().Any())
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)leveling.ExpCurrency, 300));
    }

    private void Play(LiveEvent liveEvent, string name, bool triesEverything)
    {
        var complaints = Game.LoggedProblems.Count;
        _clickedPaths.Clear();
        ClickControls(liveEvent, triesEverything);
        Problems.AddRange(Game.LoggedProblems.Skip(complaints).Select(complaint => $"{name}: {complaint} after {string.Join(", ", _clickedPaths)}"));
        if (FindReadyRewards(liveEvent) is { Count: > 0 } remaining) Problems.Add($"{name}: {string.Join(", ", remaining)} can't be had after {string.Join(", ",
            _clickedPaths)}");
        CompareWithServer(name, liveEvent);
    }

    /// <summary>Presses buttons until all ready rewards are claimed.</summary>
    private void ClickControls(LiveEvent liveEvent, bool triesEverything)
    {
        OpenFromHome(() => OpenPage(liveEvent));
        var (page, clickCounts) = (Page, new Dictionary<string, int>());
        for (var clickCount = 0; clickCount < MaxClicks; clickCount++)
        {
            var hasReadyRewards = FindReadyRewards(liveEvent).Count > 0;
            if (!hasReadyRewards && !triesEverything) return;
            var maxClicks = hasReadyRewards ? MaxClicks : liveEvent.HasAvailableAction is null && liveEvent.PrizeWheel is null ? 2 : 4;
            var previousClickCount = _clickedPaths.Count;
            // Sometimes presses again before the server has responded.
            for (var remainingClicks = _random.Next(3) == 0 ? 2 : 1; remainingClicks > 0; remainingClicks--)
            {
                var choices = AvailableControls.FindAll(choice =>
                    clickCounts.GetValueOrDefault(choice.Path) < (choice.Control.Name != "fightButton" ? maxClicks : triesEverything ? 1 : 0)
                        && (!ItemCellNames.Contains(choice.Control.Name) || IsGlowing(choice.Control)));
                if (choices.Count == 0) break;
                var minClicks = choices.Min(choice => clickCounts.GetValueOrDefault(choice.Path));
                clickCounts[ClickControls(choices.FindAll(choice => clickCounts.GetValueOrDefault(choice.Path) == minClicks))] = minClicks + 1;
            }
            WaitUntilIdle();
            // Also notices rewards that have just become ready, because the player may claim them in the popup.
            FindReadyRewards(liveEvent);
            UsePopup(liveEvent);
            ReturnTo(liveEvent.Screen);
            if (_clickedPaths.Count == previousClickCount && !hasReadyRewards) return;
            if (_clickedPaths.Count == previousClickCount || Panels.CurrentPanel != liveEvent.Screen || Page != page)
            {
                OpenFromHome(() => OpenPage(liveEvent));
                page = Page;
            }
        }
    }

    /// <summary>Whether the cell glows, which marks a claimable reward.</summary>
    private static bool IsGlowing(Control cell) => FindIn<RarityLight>(cell.Object).Count > 0;

    private string ClickControls(List<(Control Control, string Path)> choices)
    {
        var (control, path) = choices[_random.Next(choices.Count)];
        _clickedPaths.Add(path);
        Click(control);
        return path;
    }

    /// <summary>Presses the buttons of a popup over the event's page. Some popups need a selection first.</summary>
    private void UsePopup(LiveEvent liveEvent)
    {
        var popup = Panels.CurrentPanel;
        if (!IsInHub || popup == liveEvent.Screen || Panels.FindCreatedPanel(liveEvent.Screen) is not { IsOpened: true }
            || Panel is ModuleUINotification or ModuleUIRewardScreen or ModuleUIDrawResult) return;
        for (var press = 1; press <= MaxClicksInPopup; press++)
        {
            var (choices, buttons) = (AvailableControls, AvailableControls.FindAll(choice => !ItemCellNames.Contains(choice.Control.Name)));
            if (press == MaxClicksInPopup || buttons.Count == choices.Count) choices = buttons;
            else choices.RemoveAll(buttons.Contains);
            if (choices.Count == 0) return;
            ClickControls(choices);
            WaitUntilIdle();
            if (!IsInHub || Panels.CurrentPanel == liveEvent.Screen) return;
            ClosePopups(popup);
        }
    }

    /// <summary>Wins any battle that has started, and closes all popups over the event's page.</summary>
    private void ReturnTo(PanelType screen)
    {
        while (!IsInHub)
        {
            Game.StepUntil(() => IsInHub || ManagerModeBase.Instance != null);
            if (ManagerModeBase.Instance is not { } battle) continue;
            Game.StepUntil(() => !battle.IsFightInactive);
            battle.Finish(isWin: true);
            Game.StepUntil(() => Panels.CurrentPanel != PanelType.None);
            WaitUntilIdle();
            battle.ReturnToHub();
            Game.StepUntil(() => IsInHub);
            WaitUntilIdle();
        }
        ClosePopups(screen);
    }

    /// <summary>
    /// Returns the rewards that the server has ready for the player. Also checks that the rewards claimed since the
    /// last call were paid exactly once.
    /// </summary>
    private List<string> FindReadyRewards(LiveEvent liveEvent)
    {
        var readyRewards = new List<string>();
        ChangeAccount(account =>
        {
            if (Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent) is not ({ } progress, var context)) return;
            var claimedSteps = new List<IEventStep>();
            var areQuestsOver = liveEvent.Leveling?.AreQuestsOver((IPass)progress, context) == true;
            foreach (var claim in liveEvent.Claims)
            {
                var ready = claim.ReadySteps(progress, context).ToList();
                if (claim.PaymentMethod == PaymentMethod.Free && !(areQuestsOver && claim is QuestClaim))
                    readyRewards.AddRange(ready.Select(step => $"{claim.OpCode} {step.Id}"));
                if (claim is GiftClaim or DailyMapClaim && _readyRewards.Remove(claim, out var readyReward) && ready.Count == 0) claimedSteps.Add(readyReward);
                if (claim is GiftClaim or DailyMapClaim && ready.Count > 0) _readyRewards[claim] = ready[0];
                foreach (var step in claim.Steps(context))
                    if (claim.StateOf(progress, step, context) != StepState.Claimed)
                    {
                        // Quests change daily, under the same ids.
                        if (_claimedSteps.Remove((claim, step.Id)) && claim is not QuestClaim) Problems.Add($"{claim.OpCode} {step.Id} can be had again");
                    }
                    else if (_claimedSteps.Add((claim, step.Id)) && !claimedSteps.Contains(step)) claimedSteps.Add(step);
            }
            if (claimedSteps.Count > 0) _eventsWithRewards.Add(liveEvent);
            CheckBalances(liveEvent, claimedSteps, account.Info.Money);
        });
        return readyRewards;
    }

    private void CheckBalances(LiveEvent liveEvent, List<IEventStep> claimedSteps, Dictionary<MoneyType, long> balances)
    {
        var requests = Proxy.Requests;
        OpCode[] newRequests = [.. requests.Skip(_previousRequestCount).Select(message => (OpCode)message.OpCode).Except(ReadOnlyRequests)];
        _previousRequestCount = requests.Count;
        _sentRequests.UnionWith(newRequests);
        var rewards = claimedSteps.SelectMany(step => step.Rewards).ToLookup(reward => reward.Type);
        // Only possible if nothing but rewards was claimed. A duplicate costume would become gems.
        if (newRequests.Length > 0
            && newRequests.All(code =>
                Array.Exists(liveEvent.Claims, claim => claim.OpCode == code) || Array.Exists(liveEvent.BulkClaims, bulkClaim => bulkClaim.OpCode == code))
            && !rewards.Contains(ResourceType.Costume))
            foreach (var (money, amount) in balances)
            {
                var gain = amount - _previousBalances.GetValueOrDefault(money);
                var expectedGain = rewards[ResourceType.Money].Where(reward => reward.Id == (int)money).Sum(reward => reward.Value);
                if (gain != expectedGain) Problems.Add($"{liveEvent.Type} gave {gain} {money}, not {expectedGain}, after {string.Join(", ", _clickedPaths)}");
            }
        _previousBalances = new(balances);
    }
}
