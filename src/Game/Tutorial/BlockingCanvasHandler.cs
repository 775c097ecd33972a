using System.Numerics;

namespace Eightfold;

/// <summary>
/// Tutorial overlay that highlights one element of the screen and blocks input everywhere else. A hand points at the
/// element, and a speech bubble explains it.
/// </summary>
public sealed class BlockingCanvasHandler : SceneComponent
{
    /// <summary>Padding between the element and its frame.</summary>
    private const float Gap = 12;

    /// <summary>Distance from the frame to the speech bubble, and from there to the edge of the screen.</summary>
    private const float Aside = 36, Edge = 24;

    /// <summary>Space for the skip button below the speech bubble, and for the currency bar at the top of the screen.</summary>
    private const float Below = 60, Above = 84;

    /// <summary>Height of the hand.</summary>
    private const float Pointer = 130;

    private readonly ClearPlace _clear = new();
    private SceneObject? _screen;
    private UiTransform? _element;
    private TutorialStep? _lesson;
    private IDisposable? _press;

    /// <summary>Called when the player presses the highlighted control.</summary>
    public Action Pressed { get; set; } = () => { };

    /// <summary>Images that block input to the left, right, top and bottom of the element.</summary>
    [FromTemplate] private Image[] BlockRegions { get; set; } = [];

    /// <summary>Blocks the element itself, if the player should only look at it.</summary>
    [FromTemplate] private Image Guard { get; set; } = null!;

    [FromTemplate] private UiTransform FocusImageRect { get; set; } = null!;

    /// <summary>Highlight of a round element. Darkens the corners around it.</summary>
    [FromTemplate] private UiTransform FocusImageCircle { get; set; } = null!;

    [FromTemplate] private UiTransform Hand { get; set; } = null!;

    /// <summary>Speech bubble. Placed beside the element, on the side with more space, or where it covers less.</summary>
    [FromTemplate] private UiTransform Words { get; set; } = null!;

    [FromTemplate] private Image SpeakerAvatar { get; set; } = null!;

    [FromTemplate] private Text WordsText { get; set; } = null!;

    /// <param name="screen">The screen whose content the speech bubble should leave visible.</param>
    public void Show(UiTransform element, TutorialStep lesson, SceneObject screen)
    {
        if (element == _element && lesson == _lesson && Object.ActiveSelf) return;
        Cover(element, lesson);
        _screen = screen;
        (Hand.Object.ActiveSelf, Guard.Object.ActiveSelf) = (lesson.Ends != LessonEnd.Tap, lesson.Ends == LessonEnd.Tap);
        World.Pointers.Focus.HighlightedControl = TutorialStep.FindControl(element.Object);
        _press = World.Pointers.Focus.HighlightedControl.OrNull() switch
        {
            Button button => button.Clicked.Add(_ => Pressed()),
            Toggle toggle => toggle.Changed.Add(_ => Pressed()),
            _ => null,
        };
        (FocusImageRect.Object.ActiveSelf, FocusImageCircle.Object.ActiveSelf) = (!lesson.IsRound, lesson.IsRound);
        if (lesson.DialogText.Length == 0) return;
        WordsText.Key = lesson.DialogText;
        SpeakerAvatar.Sprite = HeroBannerInfo.Of(lesson.Speaker).IconSquare;
        Words.Object.ActiveSelf = true;
    }

    /// <summary>Blocks the whole screen.</summary>
    public void Lock() => Cover(null, null);

    public void Hide() => Object.ActiveSelf = false;

    protected override void OnDeactivated() => LetGo();

    /// <summary>Follows the element, which may still be moving. The overlay is hidden if the element is inactive or outside the screen.</summary>
    protected override void OnLateFrame()
    {
        var room = Rect.Size / 2;
        if (_lesson is null)
        {
            Place(room, room);
            return;
        }
        if (_element.OrNull() is not { } element || !element.Object.IsActive)
        {
            Hide();
            return;
        }
        var area = element.Area;
        var (low, high) = (element.To(Rect, area.Min) - new Vector2(Gap), element.To(Rect, area.Max) + new Vector2(Gap));
        if (low.X > room.X || low.Y > room.Y || high.X < -room.X || high.Y < -room.Y)
        {
            Hide();
            return;
        }
        Place(low, high);
        Stretch(Guard, low, high);
        FocusImageRect.AnchoredPosition = FocusImageCircle.AnchoredPosition = (low + high) / 2;
        FocusImageRect.SizeDelta = FocusImageCircle.SizeDelta = high - low;
        // The hand points at the element from the side with more space.
        var isLow = low.Y + high.Y < 0;
        Hand.AnchoredPosition = new Vector2((low.X + high.X) / 2, isLow ? high.Y : low.Y);
        Hand.LocalScale = new Vector3(1, isLow ? 1 : -1, 1);
        if (Words.Object.ActiveSelf) PlaceWords(Area.Between(low, high), isLow, room);
    }

    private void PlaceWords(Area hole, bool isLow, Vector2 room)
    {
        if (_screen.OrNull() is not { } screen) return;
        var half = Words.Size / 2;
        var beside = hole.Center with { X = hole.Center.X > 0 ? hole.Min.X - Aside - half.X : hole.Max.X + Aside + half.X };
        var most = Vector2.Max(Vector2.Zero, room - half - new Vector2(Edge));
        var free = Area.Between(-most + new Vector2(0, Below), most - new Vector2(0, Above));
        var pointedAt = new Area(isLow ? hole.Min : hole.Min - new Vector2(0, Pointer), hole.Size + new Vector2(0, Pointer));
        var words = Area.Between(-half - new Vector2(0, Below), half);
        Words.AnchoredPosition = _clear.Find(screen, Rect, pointedAt, words, Vector2.Clamp(beside, free.Min, free.Max), free);
    }

    private void Cover(UiTransform? element, TutorialStep? lesson)
    {
        LetGo();
        (_element, _lesson) = (element, lesson);
        FocusImageRect.Object.ActiveSelf =
            FocusImageCircle.Object.ActiveSelf = Hand.Object.ActiveSelf = Guard.Object.ActiveSelf = Words.Object.ActiveSelf = false;
        Object.ActiveSelf = true;
    }

    private void LetGo()
    {
        _press?.Dispose();
        World.Pointers.Focus.HighlightedControl = null;
    }

    private void Place(Vector2 low, Vector2 high)
    {
        var room = Rect.Size / 2;
        Stretch(BlockRegions[0], -room, new Vector2(low.X, room.Y));
        Stretch(BlockRegions[1], new Vector2(high.X, -room.Y), room);
        Stretch(BlockRegions[2], low with { Y = high.Y }, high with { Y = room.Y });
        Stretch(BlockRegions[3], low with { Y = -room.Y }, high with { Y = low.Y });
    }

    private static void Stretch(Image region, Vector2 low, Vector2 high)
    {
        region.Rect.SizeDelta = Vector2.Max(Vector2.Zero, high - low);
        region.Rect.AnchoredPosition = (low + high) / 2;
    }
}
