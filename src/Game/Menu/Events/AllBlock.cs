/*
 * Counts the steps that the event's first bulk claim has ready and offers to claim them together.
 * Show keeps the event for the click handler, which passes on that same bulk claim, so the count
 * and the click refer to the same quests.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Button that claims all completed quests at once, with the time until there are new ones.</summary>
public sealed class AllBlock : EventBlock
{
    private LiveEvent _live = null!;

    public override bool IsTimed => true;

    [FromTemplate] private SceneObject Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;
    [FromTemplate] private Button AllButton { get; set; } = null!;
    [FromTemplate] private SceneObject Badge { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var (ready, wait) = (live.BulkClaims[0].ReadySteps(standing, now).Count, IEventClock.ToNextDay(now));
        // A null wait means there is no next day to count down to; the zero written below is then
        // hidden.
        Label.ActiveSelf = Time.Object.ActiveSelf = wait is not null;
        Time.WriteTimeSpan(wait.GetValueOrDefault());
        AllButton.Interactable = Badge.ActiveSelf = ready > 0;
        Count.Content = ready.ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnCreated() => AllButton.Clicked.Add(_ => GameEventHandler.ClaimAll(_live, _live.BulkClaims[0]));
}
