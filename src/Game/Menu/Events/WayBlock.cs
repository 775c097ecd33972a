using System.Numerics;

namespace Eightfold;

/// <summary>
/// The gifts of an event along a way, day by day or deed by deed. What lies behind the player looks different, and somebody stands where he is.
/// </summary>
public sealed class WayBlock : EventBlock
{
    private const float SecondsToMoveOn = 0.4f, SecondsToRunOn = 0.8f;

    /// <summary>How high the guest leaps on his way to the next mark.</summary>
    private const float Leap = 80;

    private CellList<WayMark> _marks = null!;
    private LiveEvent _live = null!;
    private (int First, bool IsChosen) _page;

    /// <summary>Where the marks stand, from the lower left. Fewer gifts are spread over the whole way; through more one leafs.</summary>
    public List<Vector2> Places { get; set; } = [];

    /// <summary>Where the way comes from, before the first mark.</summary>
    public Vector2? Beginning { get; set; }

    /// <summary>Where it leads to, behind the last one.</summary>
    public Vector2? End { get; set; }

    /// <summary>The places divide a day: each gift stands where its hours are.</summary>
    public bool IsByHour { get; set; }

    /// <summary>What stands below a mark: {0} is its number, {1} what it takes, {2} and {3} are its hours, {4} its minutes.</summary>
    [TextKey] public string Caption { get; set; } = "day_number";

    /// <summary>Said when something is pressed before whose turn another one has.</summary>
    [TextKey] public string OutOfTurn { get; set; } = "require_checkin_the_day_before";

    /// <summary>How much larger the last gift is.</summary>
    public float Finale { get; set; } = 1.3f;

    /// <summary>The table has gifts for each day, of which only today's are seen.</summary>
    public bool IsForToday { get; set; }

    /// <summary>Of an event with several ways: which one this is; 0 for all gifts.</summary>
    public int Track { get; set; }

    /// <summary>The guest goes along, from mark to mark; this is from one to his feet.</summary>
    public Vector2? GuestStep { get; set; }

    /// <summary>He doesn't stop at marks: he is as far as the player.</summary>
    public bool IsGuestWandering { get; set; }

    public override bool IsTimed => true;

    [FromTemplate] private Template MarkTemplate { get; set; } = null!;
    [FromTemplate] private Transform Marks { get; set; } = null!;

    /// <summary>Runs through all places.</summary>
    [FromTemplate] private PathLine Trail { get; set; } = null!;

    /// <summary>The same as far as the player has come.</summary>
    [FromTemplate] private PathLine Walked { get; set; } = null!;

    [FromTemplate] private UiTransform? Guest { get; set; }
    [FromTemplate] private Button? Back { get; set; }
    [FromTemplate] private Button? Onward { get; set; }

    /// <summary>Points of the trail before the first mark.</summary>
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
        if (Guest.OrNull() is { } guest && GuestStep is { } step && !IsGuestWandering)
            Lead(guest, step + Trail.PointAt(Math.Clamp(here - 1 - _page.First, 0, seen.Count - 1) * Spread(seen.Count) + Before));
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

    /// <summary>From one mark to the next, in points of the trail.</summary>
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

    /// <summary>What was done since the last visit, the light runs on before one's eyes.</summary>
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

    /// <summary>He leaps there if he is seen.</summary>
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
