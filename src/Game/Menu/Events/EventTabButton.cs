/*
 * Fills one tab from an event page and reports back when the player picks it. Show stores the page
 * in a field and refreshes icon, name, time and badge from its live event. The toggle handlers,
 * attached once in OnCreated, read that field when they run, so a button that is shown again with
 * another page reports the new one.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Tab of an event page, with the remaining time and the number of claimable rewards.</summary>
public sealed class EventTabButton : SceneComponent
{
    /// <summary>Names and ids of events in analytics. Newer events aren't tracked.</summary>
    private static readonly Dictionary<GameEventType, (string Name, int Id)> AnalyticsIds = new()
    {
        [GameEventType.EVENT_ONLINE] = ("happy_time", 0), [GameEventType.EVENT_LUCKY_DAY] = ("lucky_day", 1),
        [GameEventType.EVENT_WEEKLY_CHALLENGE] = ("7day_login", 2),
        [GameEventType.EVENT_THREE_DAY_CHALLENGE] = ("3day_adv", 3), [GameEventType.EVENT_BINGO] = ("bingo", 4),
        [GameEventType.EVENT_VIDEVU_SHOP] = ("videvu_shop", 4),
        [GameEventType.EVENT_ENHANCE_GEAR] = ("enhance_gear", 5), [GameEventType.EVENT_BUNDLE] = ("bundle", 6),
        [GameEventType.EVENT_CELESTIAL_BUNDLE] = ("celes_bundle", 7),
        [GameEventType.EVENT_CELESTIAL_HAVEN] = ("celes_heaven", 8),
    };

    private EventTab _tab = null!;

    public Action<EventTab>? Selected { get; set; }

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text EventName { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;
    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text ClaimableCount { get; set; } = null!;

    public void Show(EventTab tab, bool isSelected)
    {
        var liveEvent = tab.LiveEvent;
        // Throws if the event has no active run, so pass only tabs of events that are running.
        var context = liveEvent.ActiveContext!.Value;
        var secondsLeft = context.Run.EndTime - context.Now;
        _tab = tab;
        Icon.Sprite = GameAssetPaths.EventTabIcons.Get()!.IconOf(tab.Name);
        EventName.Content = tab.Name.Localize();
        TimeLeft.Content = TimeHelper.FormatTime(secondsLeft);
        TimeLeft.Color = secondsLeft < TimeHelper.SecondsInDay ? TextColors.Bad : TextColors.Good;
        // Only the event's first page carries the count, so an event with three pages and 2
        // claimable rewards shows "2" once, not three times.
        var claimableCount = tab.Name == liveEvent.Pages[0] ? liveEvent.AvailableActionCount : 0;
        // A page without a count still gets the badge, with "!" as its text, if its event marks
        // new pages and this one is new.
        Badge.ActiveSelf = claimableCount > 0 || liveEvent.MarksNewPages && liveEvent.IsNewPage(tab.Name);
        ClaimableCount.Content = claimableCount > 0 ? claimableCount.ToString(CultureInfo.InvariantCulture) : "!";
        // Show only ever turns the toggle on; passing false leaves its state alone.
        if (isSelected) Toggle.On = true;
    }

    protected override void OnCreated()
    {
        Toggle.WhenTurnedOn(() => Selected?.Invoke(_tab));
        Toggle.Clicked.Add(_ =>
        {
            if (AnalyticsIds.TryGetValue(_tab.LiveEvent.Type, out var analyticsEvent))
                AnalyticsEvents.ButtonClick.LogEvent("event", analyticsEvent.Name, analyticsEvent.Id);
        });
    }
}
