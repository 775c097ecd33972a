using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rewards of an event along a path, for days or other steps. The path is highlighted up to the player's progress, and
/// a guest, such as a hero, can stand there.
/// </summary>
public sealed class WayBlock : EventBlock
{
    private const float SecondsToMoveOn = 0.4f, SecondsToRunOn = 0.8f;

    /// <summary>Height of the guest's jump to the next reward.</summary>
    private const float Leap = 80;

    private CellList<WayMark> _marks = null!;
    private LiveEvent _live = null!;
    private (int First, bool IsChosen) _page;

    /// <summary>Positions of the rewards. Fewer rewards are spread over the whole path; more are divided into pages.</summary>
    public List<Vector2> Places { get; set; } = [];

    /// <summary>Start of the path, if it begins before the first reward.</summary>
    public Vector2? Beginning { get; set; }

    /// <summary>End of the path, if it continues after the last reward.</summary>
    public Vector2? End { get; set; }

    /// <summary>Whether the path represents a day from midnight to midnight. Each reward is then positioned by its time slot.</summary>
    public bool IsByHour { get; set; }

    /// <summary>
    /// Key of the text below each reward: {0} is its number, {1} the required progress, {2} and {3} its start and end
    /// time, {4} the required minutes.
    /// </summary>
    [TextKey] public string Caption { get; set; } = "day_number";

    /// <summary>Toast when the player tries to claim a reward before an earlier one.</summary>
    [TextKey] public string OutOfTurn { get; set; } = "require_checkin_the_day_before";

    /// <summary>Scale of the last reward.</summary>
    public float Finale { get; set; } = 1.3f;

    /// <summary>Whether only today's rewards are shown, in an event that has others for each day.</summary>
    public bool IsForToday { get; set; }

    /// <summary>Group of rewards to show, in an event with several groups; 0 for all.</summary>
    public int Track { get; set; }

    /// <summary>Offset of the guest from a reward; null for a guest who doesn't move.</summary>
    public Vector2? GuestStep { get; set; }

    /// <summary>Whether the guest follows the player's exact progress, and doesn't stop only at rewards.</summary>
    public bool IsGuestWandering { get; set; }

    public override bool IsTimed => true;

    [FromTemplate] private Template MarkTemplate { get; set; } = null!;
    [FromTemplate] private Transform Marks { get; set; } = null!;

    /// <summary>Whole path, with a point for each reward position.</summary>
    [FromTemplate] private PathLine Trail { get; set; } = null!;

    /// <summary>Highlighted part of the path, up to the player's progress.</summary>
    [FromTemplate] private PathLine Walked { get; set; } = null!;

    [FromTemplate] private UiTransform? Guest { get; set; }
    [FromTemplate] private Button? Back { get; set; }
    [FromTemplate] private Button? Onward { get; set; }

    /// <summary>Number of path points before the first reward.</summary>
    private int Before => Beginning is null ? 0 : 1;

    internal override ModuleShowRewards? GiftOf(int step) => GiftIn(_marks, step);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var gifts = EventStepStatus.Of(live, standing, now);
        if (IsForToday) gifts.RemoveAll(gift => ((RewardStep)gift.Step).Day != now.Day);
        if (Track > 0) gifts.RemoveAll(gift => ((RewardStep)gift.Step).Group != Track);
        if (gifts.Count == 0) return;
        var here = gifts.FindIndex(gift => gift.State != StepState.Claimed);
        if (here < 0) here = gifts.Count;
        if (!_page.IsChosen) _page.First = Math.Min(here, gifts.Count - 1) / Places.Count * Places.Count;
        var seen = gifts.Skip(_page.First).Take(Places.Count).ToList();
        var next = gifts.FindIndex(gift => gift.State == StepState.NotReached);
        var first = gifts.FindIndex(gift => gift.Claim?.PaymentMethod == PaymentMethod.Free);
        _marks.Show([.. seen.Index()], (mark, gift) =>
        {
            var number = _page.First + gift.Index;
            mark.Rect.AnchoredPosition = Trail.PointAt(PointOf(gift.Item, gift.Index, seen.Count));
            mark.Rect.LocalScale = new Vector3(number == gifts.Count - 1 ? Finale : 1);
            mark.Show(gift.Item, number + 1, CaptionOf(gift.Item.Step, number + 1), isNext: number == next, isFirst: number == first, now);
        });
        var reached = IsByHour ? now.Now % TimeHelper.SecondsInDay / (float)TimeHelper.SecondsInDay * (Places.Count - 1)
            : EventStepStatus.CountReached(seen) - 1 + Before;
        RunTo(reached);
        if (Guest.OrNull() is { } guest && GuestStep is { } offset && !IsGuestWandering)
            Lead(guest, offset + Trail.PointAt(Math.Clamp(here - 1 - _page.First, 0, seen.Count - 1) * Spread(seen.Count) + Before));
        if (Back.OrNull() is { } back) back.Object.ActiveSelf = _page.First > 0;
        if (Onward.OrNull() is { } onward) onward.Object.ActiveSelf = _page.First + Places.Count < gifts.Count;
    }

    protected override void OnCreated()
    {
        _marks = new CellList<WayMark>(MarkTemplate, Marks, mark => mark.Claimed = Claim);
        Trail.Points = Walked.Points = [.. new[] { Beginning }.OfType<Vector2>(), .. Places, .. new[] { End }.OfType<Vector2>()];
        Reach(0);
        Back.OrNull()?.Clicked.Add(_ => Leaf(-Places.Count));
        Onward.OrNull()?.Clicked.Add(_ => Leaf(Places.Count));
    }

    protected override void OnDeactivated() => _page = default;

    /// <summary>Distance between two rewards, in path points.</summary>
    private float Spread(int count) => count < 2 ? 0 : (Places.Count - 1f) / (count - 1);

    private float PointOf(EventStepStatus gift, int index, int count) => IsByHour && gift.Step is RewardStep hours
        ? (hours.TimeStart + hours.Duration / 2f) / TimeHelper.SecondsInDay * (Places.Count - 1) : index * Spread(count) + Before;

    private void Leaf(int marks)
    {
        _page = (_page.First + marks, true);
        if (_live is { Now: { } now, Standing: { } standing }) Show(_live, standing, now);
    }

    private void Claim(EventStepStatus gift)
    {
        if (!gift.Claim!.IsInTurn(_live.Standing!, gift.Step)) AndroidUtils.ShowToast(OutOfTurn.Localize());
        else GameEventHandler.Claim(_live, gift.Claim, gift.Step);
    }

    private string CaptionOf(IEventStep step, int number)
    {
        var track = step as RewardStep;
        return UtilityGame.Format(Caption.Localize(), number, track?.Required, HourOf(track?.TimeStart),
            HourOf(track?.TimeStart + track?.Duration), track?.Required / 60);

        static string HourOf(int? time) => time is { } seconds ? $"{seconds / 3600 % 24}:{seconds / 60 % 60:00}" : "";
    }

    /// <summary>Extends the highlighted path to the player's progress, with an animation.</summary>
    private void RunTo(float point)
    {
        const float noticed = 0.05f;
        Walked.Object.KillTweens();
        if (Math.Abs(point - Walked.VisibleTo) < noticed) Reach(point);
        else Walked.Object.Count(Walked.VisibleTo, point, SecondsToRunOn, Reach).InRealTime();
    }

    private void Reach(float point)
    {
        Walked.VisibleTo = point;
        if (IsGuestWandering && Guest.OrNull() is { } guest) guest.AnchoredPosition = Trail.PointAt(point) + GuestStep.GetValueOrDefault();
    }

    /// <summary>Moves the guest to a position, with a jump if he is visible.</summary>
    private static void Lead(UiTransform guest, Vector2 place)
    {
        if (Vector2.Distance(guest.AnchoredPosition, place) < 1) return;
        guest.Object.KillTweens();
        var from = guest.AnchoredPosition;
        if (!guest.Object.IsActive || from == Vector2.Zero) guest.AnchoredPosition = place;
        else
            guest.Object.Count(0, 1, SecondsToMoveOn, share =>
                guest.AnchoredPosition = Vector2.Lerp(from, place, share) + new Vector2(0, Leap * 4 * share * (1 - share))).InRealTime();
    }
}
