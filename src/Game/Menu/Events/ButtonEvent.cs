/*
 * Shows one page of a live event as a tab and reports its selection to the owner through Selected.
 * Show fills in the time, badge and count and stores the page, which the handlers added in
 * OnCreated read later. Turning the toggle on leads to Selected, whereas analytics are logged on
 * the click.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Tab of an event page, with the remaining time and the number of claimable rewards.</summary>
public sealed class ButtonEvent : SceneComponent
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

    private EventTab _page = null!;

    public Action<EventTab>? Selected { get; set; }

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text EventName { get; set; } = null!;
    [FromTemplate] private Text TimeEvent { get; set; } = null!;
    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    public void Show(EventTab page, bool isSelected)
    {
        var live = page.Live;
        // The event must be running: without an active context, Value throws.
        var context = live.ActiveContext!.Value;
        var secondsLeft = context.Run.EndTime - context.Now;
        _page = page;
        Icon.Sprite = GameLoaders.EventTabs.Get()!.IconOf(page.Name);
        EventName.Content = page.Name.Localize();
        TimeEvent.Content = TimeHelper.ToTimeSpanString(secondsLeft);
        TimeEvent.Color = secondsLeft < TimeHelper.SecondsInDay ? TextColors.Bad : TextColors.Good;
        // Just the event's first page carries the number of claimable rewards, so an event with
        // several tabs doesn't repeat it on each.
        var claimableCount = page.Name == live.Pages[0] ? live.PendingCount : 0;
        Badge.ActiveSelf = claimableCount > 0 || live.MarksNewPages && live.IsNewPage(page.Name);
        // A badge without claimable rewards marks a new page, with an exclamation mark in place of
        // the number.
        Count.Content = claimableCount > 0 ? claimableCount.ToString(CultureInfo.InvariantCulture) : "!";
        // This turns the toggle on but never off. _page is already set, so a handler triggered
        // here reports the new page.
        if (isSelected) Toggle.On = true;
    }

    protected override void OnCreated()
    {
        Toggle.WhenTurnedOn(() => Selected?.Invoke(_page));
        Toggle.Clicked.Add(_ =>
        {
            if (AnalyticsIds.TryGetValue(_page.Live.Type, out var button)) AnalyticsEvents.ButtonClick.LogEvent("event", button.Name, button.Id);
        });
    }
}
