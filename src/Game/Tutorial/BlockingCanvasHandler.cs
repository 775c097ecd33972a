using System.Numerics;

namespace Eightfold;

/// <summary>Covers the screen but for one element, frames that, points at it, and has somebody say what it is for.</summary>
public sealed class BlockingCanvasHandler : SceneComponent
{
    /// <summary>Around the element, inside the frame.</summary>
    private const float Gap = 12;

    /// <summary>Between the frame and what is said beside it, and from there to the edge of the screen.</summary>
    private const float Aside = 36, Edge = 24;

    /// <summary>What hangs below the words has room, too, and what the player owns stands above everything.</summary>
    private const float Below = 60, Above = 84;

    /// <summary>As high as what points at the element.</summary>
    private const float Pointer = 130;

    private readonly ClearPlace _clear = new();
    private SceneObject? _screen;
    private UiTransform? _element;
    private TutorialStep? _lesson;
    private IDisposable? _press;

    /// <summary>What it points at was pressed.</summary>
    public Action Pressed { get; set; } = () => { };

    /// <summary>Left of the element, right of it, above and below: together they leave out nothing else.</summary>
    [FromTemplate] private Image[] BlockRegions { get; set; } = [];

    /// <summary>Lies over an element that is only to be looked at.</summary>
    [FromTemplate] private Image Guard { get; set; } = null!;

    [FromTemplate] private UiTransform FocusImageRect { get; set; } = null!;

    /// <summary>Shades the corners, too.</summary>
    [FromTemplate] private UiTransform FocusImageCircle { get; set; } = null!;

    [FromTemplate] private UiTransform Hand { get; set; } = null!;

    /// <summary>Beside the element, on the side with more room, or where else they cover nothing.</summary>
    [FromTemplate] private UiTransform Words { get; set; } = null!;

    [FromTemplate] private Image SpeakerAvatar { get; set; } = null!;

    [FromTemplate] private Text WordsText { get; set; } = null!;

    /// <param name="screen">On which the words cover as little as they can.</param>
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

    /// <summary>Leaves out nothing.</summary>
    public void Lock() => Cover(null, null);

    public void Hide() => Object.ActiveSelf = false;

    protected override void OnDeactivated() => LetGo();

    /// <summary>The element may still be on its way in. One that is gone, or out of sight, covers nothing.</summary>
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
        // From where there is more room.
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
