using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>
/// Plays all live events to their end. A player comes every day, presses all buttons of their pages in random order and
/// claims all rewards.
/// </summary>
public sealed class EventPlayTests : PlayerOfEvents
{
    private const int MostDays = 15, MostPresses = 100, PressesInPopup = 4;

    /// <summary>Names of cells that only show details when pressed, unless they contain a claimable reward.</summary>
    private static readonly string[] Things = ["choice", "icon", "item", "lens", "row", "thing"];

    /// <summary>Names of buttons that close, explain or lead to other screens. The test doesn't press them.</summary>
    private static readonly string[] Others =
    [
        "about", "back", "chances", "closeButton", "info", "leaderBoardRewardBtn", "prizes", "reviewBtn", "shade", "tryButton",
        "continueButton", "go", "goButton", "lock", "nextBtn", "node", "shopBtn",
    ];

    /// <summary>Messages that don't change the account.</summary>
    private static readonly OpCode[] Questions = [0, OpCode.REQUEST_NUMBER, OpCode.EVENT_DATA_GET, OpCode.PLAYER_GET_DATA];

    private readonly Random _luck = new(1);

    /// <summary>Controls pressed since the current event was opened, for failure messages.</summary>
    private readonly List<string> _way = [];

    private readonly HashSet<(EventClaim Claim, int Step)> _had = [];

    private readonly HashSet<LiveEvent> _generous = [];

    /// <summary>Rewards outside of reward tracks that were ready at the last check, by claim.</summary>
    private readonly Dictionary<EventClaim, IEventStep> _gifts = [];

    /// <summary>All requests sent so far.</summary>
    private readonly HashSet<OpCode> _tried = [];

    /// <summary>The player's balances at the last check.</summary>
    private Dictionary<MoneyType, long> _purse = [];

    private int _asked;

    [AliveOrNull]
    private static MainMenuUGUIBase? Panel => Panels.GetCurrentPanel().OrNull();

    /// <summary>Page of the selected event; null on screens without event pages.</summary>
    [AliveOrNull]
    private static LiveEventPage? Page => (Panel is ModuleUIEvent screen ? screen.Object.GetInChildren<LiveEventPage>() : null).OrNull();

    private static bool IsInHub => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
        && MainMenuCanvas.Instance?.ControllerPanel.OrNull() is { CurrentWindow: not MainMenuPanelType.None };

    /// <summary>Controls that the player can press, each with a unique path.</summary>
    private static List<(Control Control, string Path)> Choices => [.. In<Control>(Panel!.Object)
        .Where(control => control.IsPressable && !Others.Contains(control.Name) && !(Panel is ModuleUIEvent && control.Object.Path.Contains("/tabs/")))
        .GroupBy(control => control.Object.Path.Split("anvas/")[^1]).SelectMany(same => same.Select((control, i) => (control, $"{same.Key} {i}")))];

    /// <summary>Running events, in random order.</summary>
    private LiveEvent[] Running => [.. Events.Where(live => live.ActiveContext is not null).OrderBy(_ => _luck.Next())];

    [Fact]
    public void WhatIsEarnedIsHadOnce()
    {
        var curious = Begin(Server.GetTable<EventCalendar>("conf/event/event_times"));
        for (var day = 0; day < MostDays; day++)
        {
            Work();
            foreach (var live in Running)
                if (curious[live.Type] == day || Earned(live).Count > 0) Play(live, $"{live.Type} on day {day}", curious[live.Type] == day);
            // Some rewards only become available in the course of the day.
            Stay(hours: 4);
            foreach (var live in Running)
                if (Earned(live).Count > 0) Play(live, $"{live.Type} on the evening of day {day}", isCurious: false);
            Sleep();
        }
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
        // Whether an event gives rewards may depend on chance.
        var silent = LiveEvents.All.Values.Where(live => live.Claims.Length > 0 && !_generous.Contains(live)).Select(live => live.Type).ToList();
        Assert.True(silent.Count < 4, $"nothing was had from {string.Join(", ", silent)}");
        var offers = LiveEvents.All.Values.SelectMany(OffersOf).ToHashSet();
        var left = offers.Except(_tried).ToList();
        Assert.True(left.Count < offers.Count / 4, $"he never tried {string.Join(", ", left)}");
    }

    /// <summary>Requests that the pages of an event can send.</summary>
    private static IEnumerable<OpCode> OffersOf(LiveEvent live) => ((OpCode?[])
    [
        .. live.Claims.Select(claim => claim.OpCode), .. live.BulkClaims.Select(all => all.OpCode), live.Leveling?.BuyRequest, live.PrizeWheel?.OpCode,
        .. live.Shops.SelectMany(shop => (OpCode?[])[shop.StoreRequest, shop.ShopRequest, shop.AdRequest, shop.Selection?.Request]),
    ]).OfType<OpCode>();

    /// <summary>Gives the events the length and data that they have in the game's calendar, within the duration of the test.</summary>
    /// <returns>For each event, the day on which the player tries everything, from 0.</returns>
    private Dictionary<GameEventType, int> Begin(EventCalendar calendar)
    {
        var year = Enumerable.Range(0, 365)
            .Select(day => Server.Now + day * TimeHelper.SecondsInDay)
            .SelectMany(time => (long[])[0, time], calendar.GetEventTimes)
            .SelectMany(runs => runs.EventTimes.Values)
            .ToLookup(run => run.EventType);
        Change(_ =>
        {
            foreach (var run in Server.DeveloperEvents.Values)
                if (year[run.EventType].FirstOrDefault() is { } usual)
                    (run.EndTime, run.DataId) = (run.StartTime + Math.Min(MostDays * TimeHelper.SecondsInDay, usual.EndTime - usual.StartTime), usual.DataId);
        });
        Fetch();
        return Server.DeveloperEvents.Values.ToDictionary(run => run.EventType,
            run => _luck.Next((int)((run.EndTime - run.StartTime) / TimeHelper.SecondsInDay)));
    }

    /// <summary>Simulates play outside of the event pages, which completes the events' quests by their end.</summary>
    private void Work()
    {
        Change(account =>
        {
            foreach (var live in LiveEvents.All.Values)
                if (Server.Feature<LiveEventFeature>().Find(account, live) is ({ } standing, var now)) Work(account, live, standing, now);
            var gear = Server.GetTable(Loaders.ItemCollection).All.ToArray();
            Server.Feature<LiveEventFeature>().AddToArmoury(account,
                Enumerable.Range(0, 40).Select(_ => new PlayerEquipment { Id = gear[_luck.Next(gear.Length)].Id }));
        });
        Fetch();
    }

    private void Work(Account account, LiveEvent live, object standing, EventContext now)
    {
        var daysLeft = (int)((now.Run.EndTime - now.Now) / TimeHelper.SecondsInDay) + 1;
        foreach (var claim in live.Claims.OfType<QuestClaim>())
            foreach (var quest in claim.Quests(now))
                if (claim.SelectQuests(standing).QuestProgress.GetProgress(quest.Id).State == QuestState.Doing && _luck.Next(Math.Min(daysLeft, 7)) == 0)
                    Server.CountAction(account, quest.Type, quest.Required, quest.TargetId);
        var share =
            1 + live.Claims.SelectMany(claim => claim.Steps(now)).OfType<RewardStep>().Select(step => (long)step.Required).DefaultIfEmpty().Max() / daysLeft;
        var worth = live.PointValues is { } table ? now.Get(table)!.Content : null;
        foreach (var deed in live.ScoredActions)
            Server.CountAction(account, deed.Type,
                deed.PointsColumn is { } points ? 1 + share / Math.Max(1, worth![points]) : share * (worth?.All.Max() ?? 1), deed.Target);
        if (live.Leveling is { } ladder && !live.Claims.OfType<QuestClaim>().Any())
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)ladder.Experience, 300));
    }

    private void Play(LiveEvent live, string name, bool isCurious)
    {
        var complaints = Game.Complaints.Count;
        _way.Clear();
        Press(live, isCurious);
        Faults.AddRange(Game.Complaints.Skip(complaints).Select(complaint => $"{name}: {complaint} after {string.Join(", ", _way)}"));
        if (Earned(live) is { Count: > 0 } left) Faults.Add($"{name}: {string.Join(", ", left)} can't be had after {string.Join(", ", _way)}");
        Compare(name, live);
    }

    /// <summary>Presses buttons until all ready rewards are claimed.</summary>
    private void Press(LiveEvent live, bool isCurious)
    {
        Show(() => Open(live));
        var (page, pressed) = (Page, new Dictionary<string, int>());
        for (var presses = 0; presses < MostPresses; presses++)
        {
            var isLeft = Earned(live).Count > 0;
            if (!isLeft && !isCurious) return;
            var (most, before) = (isLeft ? MostPresses : live.HasAvailableAction is null && live.PrizeWheel is null ? 2 : 4, _way.Count);
            // Sometimes presses again before the server has responded.
            for (var haste = _luck.Next(3) == 0 ? 2 : 1; haste > 0; haste--)
            {
                var choices = Choices.FindAll(choice =>
                    pressed.GetValueOrDefault(choice.Path) < (choice.Control.Name != "fightButton" ? most : isCurious ? 1 : 0)
                        && (!Things.Contains(choice.Control.Name) || IsShining(choice.Control)));
                if (choices.Count == 0) break;
                var least = choices.Min(choice => pressed.GetValueOrDefault(choice.Path));
                pressed[Press(choices.FindAll(choice => pressed.GetValueOrDefault(choice.Path) == least))] = least + 1;
            }
            Settle();
            AnswerPopup(live);
            Return(live.Screen);
            if (_way.Count == before && !isLeft) return;
            if (_way.Count == before || Panels.CurrentWindow != live.Screen || Page != page)
            {
                Show(() => Open(live));
                page = Page;
            }
        }
    }

    /// <summary>Whether the cell glows, which marks a claimable reward.</summary>
    private static bool IsShining(Control thing) => In<RarityLight>(thing.Object).Count > 0;

    private string Press(List<(Control Control, string Path)> choices)
    {
        var (control, place) = choices[_luck.Next(choices.Count)];
        _way.Add(place);
        Click(control);
        return place;
    }

    /// <summary>Presses the buttons of a popup over the event's page. Some popups need a selection first.</summary>
    private void AnswerPopup(LiveEvent live)
    {
        var popup = Panels.CurrentWindow;
        if (!IsInHub || popup == live.Screen || Panels.FindCreatedPanel(live.Screen) is not { IsOpened: true }
            || Panel is ModuleUINotification or ModuleUIRewardScreen or ModuleUIGachaScreen) return;
        for (var press = 1; press <= PressesInPopup; press++)
        {
            var (choices, buttons) = (Choices, Choices.FindAll(choice => !Things.Contains(choice.Control.Name)));
            if (press == PressesInPopup || buttons.Count == choices.Count) choices = buttons;
            else choices.RemoveAll(buttons.Contains);
            if (choices.Count == 0) return;
            Press(choices);
            Settle();
            if (!IsInHub || Panels.CurrentWindow == live.Screen) return;
            Answer(popup);
        }
    }

    /// <summary>Wins any battle that has started, and closes all popups over the event's page.</summary>
    private void Return(MainMenuPanelType screen)
    {
        while (!IsInHub)
        {
            Game.StepUntil(() => IsInHub || ManagerModeBase.Instance != null);
            if (ManagerModeBase.Instance is not { } battle) continue;
            Game.StepUntil(() => !battle.IsFinishGame);
            battle.Finish(isWin: true);
            Game.StepUntil(() => Panels.CurrentWindow != MainMenuPanelType.None);
            Settle();
            battle.BackMenu();
            Game.StepUntil(() => IsInHub);
            Settle();
        }
        Answer(screen);
    }

    /// <summary>
    /// Returns the rewards that the server has ready for the player. Also checks that the rewards claimed since the
    /// last call were paid exactly once.
    /// </summary>
    private List<string> Earned(LiveEvent live)
    {
        var earned = new List<string>();
        Change(account =>
        {
            if (Server.Feature<LiveEventFeature>().Find(account, live) is not ({ } standing, var now)) return;
            var had = new List<IEventStep>();
            // At the maximum level, the player doesn't need rewards of quests.
            var isAtTop = live.Leveling is { } ladder && ((IPass)standing).Level >= ladder.MaxLevelOf(now);
            foreach (var claim in live.Claims)
            {
                var ready = claim.ReadySteps(standing, now).ToList();
                if (claim.PaymentMethod == PaymentMethod.Free && !(isAtTop && claim is QuestClaim))
                    earned.AddRange(ready.Select(step => $"{claim.OpCode} {step.Id}"));
                if (claim is GiftClaim or DailyMapClaim && _gifts.Remove(claim, out var gift) && ready.Count == 0) had.Add(gift);
                if (claim is GiftClaim or DailyMapClaim && ready.Count > 0) _gifts[claim] = ready[0];
                foreach (var step in claim.Steps(now))
                    if (claim.StateOf(standing, step, now) != StepState.Claimed)
                    {
                        // Quests change daily, under the same ids.
                        if (_had.Remove((claim, step.Id)) && claim is not QuestClaim) Faults.Add($"{claim.OpCode} {step.Id} can be had again");
                    }
                    else if (_had.Add((claim, step.Id)) && !had.Contains(step)) had.Add(step);
            }
            if (had.Count > 0) _generous.Add(live);
            Count(live, had, account.Info.Money);
        });
        return earned;
    }

    private void Count(LiveEvent live, List<IEventStep> had, Dictionary<MoneyType, long> purse)
    {
        var requests = Line.Asked;
        OpCode[] asked = [.. requests.Skip(_asked).Select(message => (OpCode)message.OpCode).Except(Questions)];
        _asked = requests.Count;
        _tried.UnionWith(asked);
        var gifts = had.SelectMany(step => step.Rewards).ToLookup(reward => reward.Type);
        // Only possible if nothing but rewards was claimed. A duplicate costume would become gems.
        if (asked.Length > 0
            && asked.All(code => Array.Exists(live.Claims, claim => claim.OpCode == code) || Array.Exists(live.BulkClaims, all => all.OpCode == code))
            && !gifts.Contains(TypeResources.Costume))
            foreach (var (money, amount) in purse)
            {
                var (gain, promised) = (amount - _purse.GetValueOrDefault(money),
                    gifts[TypeResources.Money].Where(reward => reward.Id == (int)money).Sum(reward => reward.Value));
                if (gain != promised) Faults.Add($"{live.Type} gave {gain} {money}, not {promised}, after {string.Join(", ", _way)}");
            }
        _purse = new(purse);
    }
}
