using System.Globalization;

namespace Eightfold;

/// <summary>Button that claims all completed quests at once, with the time until there are new ones.</summary>
public sealed class ClaimAllBlock : EventBlock
{
    private LiveEvent _liveEvent = null!;

    public override bool UpdatesEverySecond => true;

    /// <summary>Caption of <see cref="Time"/>.</summary>
    [FromTemplate] private SceneObject Label { get; set; } = null!;

    /// <summary>Time until there are new quests.</summary>
    [FromTemplate] private Text Time { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    /// <summary>Number of quests that can be claimed.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var (claimableCount, secondsLeft) = (liveEvent.BulkClaims[0].ReadySteps(progress, context).Count, IEventCountdown.SecondsToNextDay(context));
        Label.ActiveSelf = Time.Object.ActiveSelf = secondsLeft is not null;
        Time.WriteTimeSpan(secondsLeft.GetValueOrDefault());
        ClaimAllButton.Interactable = Badge.ActiveSelf = claimableCount > 0;
        Count.Content = claimableCount.ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnCreated() => ClaimAllButton.Clicked.Add(_ => LiveEventRequests.ClaimAll(_liveEvent, _liveEvent.BulkClaims[0]));
}
