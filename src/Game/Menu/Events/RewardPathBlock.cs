using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rewards of an event along a path, for days or other steps. The path is highlighted up to the player's progress, and
/// a guest, such as a hero, can stand there.
/// </summary>
public sealed class RewardPathBlock : EventBlock
{
    private const float JumpSeconds = 0.4f, HighlightSeconds = 0.8f;

    /// <summary>Height of the guest's jump to the next reward.</summary>
    private const float JumpHeight = 80;

    private CellList<RewardPathMarker> _markers = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>
    /// Index of the first reward on the page, and whether the player has turned to this page. If not, the page follows
    /// the progress.
    /// </summary>
    private (int FirstIndex, bool IsChosen) _page;

    /// <summary>Animation of the highlighted path, and the point at which it ends.</summary>
    private (Tween? Tween, float End) _highlight;

    /// <summary>Position at which the guest stands, or to which he is jumping.</summary>
    private Vector2 _guestPosition;

    /// <summary>
    /// Positions of the rewards on the path. If an event has fewer rewards, they are spread over the whole path; if it
    /// has more, they are divided into pages.
    /// </summary>
    public List<Vector2> MarkerPositions { get; set; } = [];

    /// <summary>Start of the path, if it begins before the first reward.</summary>
    public Vector2? PathStart { get; set; }

    /// <summary>End of the path, if it continues after the last reward.</summary>
    public Vector2? PathEnd { get; set; }

    /// <summary>Whether the path represents a day from midnight to midnight. Each reward is then positioned by its time slot.</summary>
    public bool IsDayPath { get; set; }

    /// <summary>
    /// Key of the text below each reward: {0} is its number, {1} the required progress, {2} and {3} its start and end
    /// time, {4} the required minutes.
    /// </summary>
    [TextKey] public string CaptionKey { get; set; } = "day_number";

    /// <summary>Toast when the player tries to claim a reward before an earlier one.</summary>
    [TextKey] public string TooEarlyKey { get; set; } = "require_checkin_the_day_before";

    /// <summary>Scale of the last reward.</summary>
    public float LastMarkerScale { get; set; } = 1.3f;

    /// <summary>Whether only today's rewards are shown, in an event that has others for each day.</summary>
    public bool ShowsOnlyToday { get; set; }

    /// <summary>Group of rewards to show, in an event with several groups; 0 for all.</summary>
    public int RewardGroup { get; set; }

    /// <summary>Offset of the guest from a reward; null for a guest who doesn't move.</summary>
    public Vector2? GuestOffset { get; set; }

    /// <summary>Whether the guest stands at the player's exact progress. Otherwise, the guest stands at the last claimed reward.</summary>
    public bool GuestFollowsExactProgress { get; set; }

    public override bool UpdatesEverySecond => true;

    [FromTemplate] private Template MarkerTemplate { get; set; } = null!;
    [FromTemplate] private Transform Markers { get; set; } = null!;

    /// <summary>Whole path, with a point for each reward position.</summary>
    [FromTemplate] private PathLine Path { get; set; } = null!;

    /// <summary>Highlighted part of the path, up to the player's progress.</summary>
    [FromTemplate] private PathLine HighlightedPath { get; set; } = null!;

    [FromTemplate] private UiTransform? Guest { get; set; }
    [FromTemplate] private Button? PreviousPageButton { get; set; }
    [FromTemplate] private Button? NextPageButton { get; set; }

    /// <summary>Number of path points before the first reward.</summary>
    private int PointsBeforeMarkers => PathStart is null ? 0 : 1;

    internal override ModuleShowRewards? RewardsOf(int stepId) => FindRewards(_markers, stepId);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var steps = EventStepStatus.GetAll(liveEvent, progress, context);
        if (ShowsOnlyToday) steps.RemoveAll(step => ((RewardStep)step.Step).Day != context.Day);
        if (RewardGroup > 0) steps.RemoveAll(step => ((RewardStep)step.Step).TrackNumber != RewardGroup);
        if (steps.Count == 0) return;
        var firstUnclaimedIndex = steps.FindIndex(step => step.State != StepState.Claimed);
        if (firstUnclaimedIndex < 0) firstUnclaimedIndex = steps.Count;
        if (!_page.IsChosen) _page.FirstIndex = Math.Min(firstUnclaimedIndex, steps.Count - 1) / MarkerPositions.Count * MarkerPositions.Count;
        var pageSteps = steps.Skip(_page.FirstIndex).Take(MarkerPositions.Count).ToList();
        var firstUnreachedIndex = steps.FindIndex(step => step.State == StepState.NotReached);
        var firstClaimableIndex = steps.FindIndex(step => step.Claim?.PaymentMethod == PaymentMethod.Free);
        _markers.Show([.. pageSteps.Index()], (marker, step) =>
        {
            var index = _page.FirstIndex + step.Index;
            marker.Rect.AnchoredPosition = Path.PointAt(PathPointOf(step.Item, step.Index, pageSteps.Count));
            marker.Rect.LocalScale = new Vector3(index == steps.Count - 1 ? LastMarkerScale : 1);
            marker.Show(step.Item, index + 1, CaptionOf(step.Item.Step, index + 1), isNext: index == firstUnreachedIndex,
                isDefault: index == firstClaimableIndex,
                context);
        });
        var progressPoint = IsDayPath ? context.Now % TimeHelper.SecondsInDay / (float)TimeHelper.SecondsInDay * (MarkerPositions.Count - 1)
            : EventStepStatus.GetStepProgress(pageSteps) - 1 + PointsBeforeMarkers;
        AnimateHighlight(progressPoint);
        if (Guest.OrNull() is { } guest && GuestOffset is { } offset && !GuestFollowsExactProgress)
            MoveGuest(guest,
                offset + Path.PointAt(Math.Clamp(firstUnclaimedIndex - 1 - _page.FirstIndex, 0, pageSteps.Count - 1) * MarkerSpacing(pageSteps.Count)
                    + PointsBeforeMarkers));
        if (PreviousPageButton.OrNull() is { } previousButton) previousButton.Object.ActiveSelf = _page.FirstIndex > 0;
        if (NextPageButton.OrNull() is { } nextButton) nextButton.Object.ActiveSelf = _page.FirstIndex + MarkerPositions.Count < steps.Count;
    }

    protected override void OnCreated()
    {
        _markers = new CellList<RewardPathMarker>(MarkerTemplate, Markers, marker => marker.Claimed = Claim);
        Path.Points = HighlightedPath.Points = [.. new[] { PathStart }.OfType<Vector2>(), .. MarkerPositions, .. new[] { PathEnd }.OfType<Vector2>()];
        SetHighlight(0);
        PreviousPageButton.OrNull()?.Clicked.Add(_ => TurnPage(-MarkerPositions.Count));
        NextPageButton.OrNull()?.Clicked.Add(_ => TurnPage(MarkerPositions.Count));
    }

    protected override void OnDeactivated() => _page = default;

    /// <summary>Distance between two rewards, in path points.</summary>
    private float MarkerSpacing(int count) => count < 2 ? 0 : (MarkerPositions.Count - 1f) / (count - 1);

    private float PathPointOf(EventStepStatus step, int index, int count) => IsDayPath && step.Step is RewardStep timeSlot
        ? (timeSlot.DailyStartTime + timeSlot.DailyDuration / 2f) / TimeHelper.SecondsInDay * (MarkerPositions.Count - 1)
            : index * MarkerSpacing(count) + PointsBeforeMarkers;

    private void TurnPage(int offset)
    {
        _page = (_page.FirstIndex + offset, true);
        if (_liveEvent is { ActiveContext: { } context, Progress: { } progress }) Show(_liveEvent, progress, context);
    }

    private void Claim(EventStepStatus step)
    {
        if (!step.Claim!.ArePreviousStepsClaimed(_liveEvent.Progress!, step.Step)) Toasts.Show(TooEarlyKey.Localize());
        else LiveEventRequests.Claim(_liveEvent, step.Claim, step.Step);
    }

    private string CaptionOf(IEventStep step, int number)
    {
        var rewardStep = step as RewardStep;
        return UtilityGame.Format(CaptionKey.Localize(), number, rewardStep?.RequiredAmount, HourOf(rewardStep?.DailyStartTime),
            HourOf(rewardStep?.DailyStartTime + rewardStep?.DailyDuration), rewardStep?.RequiredAmount / 60);

        static string HourOf(int? time) => time is { } seconds ? $"{seconds / 3600 % 24}:{seconds / 60 % 60:00}" : "";
    }

    /// <summary>Extends the highlighted path to the player's progress, with an animation.</summary>
    private void AnimateHighlight(float point)
    {
        const float tolerance = 0.05f;
        if (_highlight.Tween is { IsPlaying: true } && Math.Abs(point - _highlight.End) < tolerance) return;
        _highlight.Tween?.Kill();
        if (Math.Abs(point - HighlightedPath.VisibleTo) < tolerance) SetHighlight(point);
        else _highlight = (HighlightedPath.Object.AnimateNumber(HighlightedPath.VisibleTo, point, HighlightSeconds, SetHighlight).InRealTime(), point);
    }

    private void SetHighlight(float point)
    {
        HighlightedPath.VisibleTo = point;
        if (GuestFollowsExactProgress && Guest.OrNull() is { } guest) guest.AnchoredPosition = Path.PointAt(point) + GuestOffset.GetValueOrDefault();
    }

    /// <summary>Moves the guest to a position, with a jump if the guest is visible.</summary>
    private void MoveGuest(UiTransform guest, Vector2 position)
    {
        if (position == _guestPosition) return;
        _guestPosition = position;
        if (Vector2.Distance(guest.AnchoredPosition, position) < 1) return;
        guest.Object.KillTweens();
        var from = guest.AnchoredPosition;
        if (!guest.Object.IsActive || from == Vector2.Zero) guest.AnchoredPosition = position;
        else
            guest.Object.AnimateNumber(0, 1, JumpSeconds, fraction =>
                guest.AnchoredPosition = Vector2.Lerp(from, position, fraction) + new Vector2(0, JumpHeight * 4 * fraction * (1 - fraction))).InRealTime();
    }
}
