using System.Numerics;

namespace Eightfold;

/// <summary>
/// Tutorial overlay that highlights one element of the screen and blocks input everywhere else. A hand points at the
/// element, and a speech bubble explains it.
/// </summary>
public sealed class TutorialOverlay : SceneComponent
{
    /// <summary>Padding between the element and its frame.</summary>
    private const float FramePadding = 12;

    /// <summary>Distance from the frame to the speech bubble, and minimum distance from the speech bubble to the edge of the screen.</summary>
    private const float BubbleSpacing = 36, ScreenMargin = 24;

    /// <summary>Space for the skip button below the speech bubble, and for the currency bar at the top of the screen.</summary>
    private const float SkipButtonHeight = 60, CurrencyBarHeight = 84;

    /// <summary>Height of the hand.</summary>
    private const float HandHeight = 130;

    private readonly SpeechBubblePlacement _bubblePlacement = new();
    private SceneObject? _screen;
    private UiTransform? _element;
    private TutorialStep? _step;
    private IDisposable? _pressSubscription;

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

    private ShowHideAnimation Animation => Object.Get<ShowHideAnimation>()!;

    private UiGroup Group => Object.Get<UiGroup>()!;

    /// <param name="screen">The screen whose content the speech bubble should leave visible.</param>
    public void Show(UiTransform element, TutorialStep step, SceneObject screen)
    {
        if (element == _element && step == _step && Object.ActiveSelf && !Animation.IsHiding) return;
        BlockAllExcept(element, step);
        _screen = screen;
        (Hand.Object.ActiveSelf, Guard.Object.ActiveSelf) = (step.Condition != LessonCondition.Tap, step.Condition == LessonCondition.Tap);
        World.Pointers.Focus.HighlightedControl = TutorialStep.FindControl(element.Object);
        _pressSubscription = World.Pointers.Focus.HighlightedControl.OrNull() switch
        {
            Button button => button.Clicked.Add(_ => Pressed()),
            Toggle toggle => toggle.Changed.Add(_ => Pressed()),
            _ => null,
        };
        (FocusImageRect.Object.ActiveSelf, FocusImageCircle.Object.ActiveSelf) = (!step.IsRound, step.IsRound);
        if (step.DialogTextKey.Length == 0) return;
        WordsText.Key = step.DialogTextKey;
        SpeakerAvatar.Sprite = HeroProfile.Of(step.SpeakerHeroId).SquareIcon;
        Words.Object.ActiveSelf = true;
    }

    /// <summary>Blocks the whole screen.</summary>
    public void BlockAll() => BlockAllExcept(null, null);

    /// <summary>Fades out. The screen below can be used at once.</summary>
    public void Hide()
    {
        if (!Object.ActiveSelf || Animation.IsHiding) return;
        ClearHighlight();
        Group.TakesPointer = false;
        Animation.Hide();
    }

    protected override void OnDeactivated() => ClearHighlight();

    /// <summary>Follows the element, which may still be moving. The overlay is hidden if the element is inactive or outside the screen.</summary>
    protected override void OnLateFrame()
    {
        var halfSize = Rect.Size / 2;
        if (_step is null)
        {
            PlaceBlockers(halfSize, halfSize);
            return;
        }
        if (_element.OrNull() is not { } element)
        {
            // The scene has changed.
            Object.ActiveSelf = false;
            return;
        }
        if (Animation.IsHiding) return;
        if (!element.Object.IsActive)
        {
            Hide();
            return;
        }
        var area = element.Area;
        var (min, max) = (element.ConvertTo(Rect, area.Min) - new Vector2(FramePadding), element.ConvertTo(Rect, area.Max) + new Vector2(FramePadding));
        if (min.X > halfSize.X || min.Y > halfSize.Y || max.X < -halfSize.X || max.Y < -halfSize.Y)
        {
            Hide();
            return;
        }
        PlaceBlockers(min, max);
        SetArea(Guard, min, max);
        FocusImageRect.AnchoredPosition = FocusImageCircle.AnchoredPosition = (min + max) / 2;
        FocusImageRect.SizeDelta = FocusImageCircle.SizeDelta = max - min;
        // The hand points at the element from the side with more space.
        var isInLowerHalf = min.Y + max.Y < 0;
        Hand.AnchoredPosition = new Vector2((min.X + max.X) / 2, isInLowerHalf ? max.Y : min.Y);
        Hand.LocalScale = new Vector3(1, isInLowerHalf ? 1 : -1, 1);
        if (!Words.Object.ActiveSelf) return;
        PlaceSpeechBubble(Area.Between(min, max), isInLowerHalf, halfSize);
        // The skip button can't be pressed before it appears.
        Words.Object.Get<UiGroup>()!.TakesPointer = Words.Alpha > 0;
    }

    private void PlaceSpeechBubble(Area highlightedArea, bool isInLowerHalf, Vector2 halfSize)
    {
        if (_screen.OrNull() is not { } screen) return;
        var halfBubble = Words.Size / 2;
        var preferred = highlightedArea.Center with { X = highlightedArea.Center.X > 0 ? highlightedArea.Min.X - BubbleSpacing - halfBubble.X
            : highlightedArea.Max.X + BubbleSpacing + halfBubble.X };
        var maxCenter = Vector2.Max(Vector2.Zero, halfSize - halfBubble - new Vector2(ScreenMargin));
        var allowedArea = Area.Between(-maxCenter + new Vector2(0, SkipButtonHeight), maxCenter - new Vector2(0, CurrencyBarHeight));
        var areaWithHand = new Area(isInLowerHalf ? highlightedArea.Min : highlightedArea.Min - new Vector2(0, HandHeight),
            highlightedArea.Size + new Vector2(0, HandHeight));
        var bubbleArea = Area.Between(-halfBubble - new Vector2(0, SkipButtonHeight), halfBubble);
        Words.AnchoredPosition = _bubblePlacement.Find(screen, Rect, areaWithHand, bubbleArea, Vector2.Clamp(preferred, allowedArea.Min, allowedArea.Max),
            allowedArea);
    }

    private void BlockAllExcept(UiTransform? element, TutorialStep? step)
    {
        ClearHighlight();
        (_element, _step) = (element, step);
        FocusImageRect.Object.ActiveSelf =
            FocusImageCircle.Object.ActiveSelf = Hand.Object.ActiveSelf = Guard.Object.ActiveSelf = Words.Object.ActiveSelf = false;
        Group.TakesPointer = true;
        Animation.Open();
    }

    private void ClearHighlight()
    {
        _pressSubscription?.Dispose();
        World.Pointers.Focus.HighlightedControl = null;
    }

    private void PlaceBlockers(Vector2 min, Vector2 max)
    {
        var halfSize = Rect.Size / 2;
        SetArea(BlockRegions[0], -halfSize, new Vector2(min.X, halfSize.Y));
        SetArea(BlockRegions[1], new Vector2(max.X, -halfSize.Y), halfSize);
        SetArea(BlockRegions[2], min with { Y = max.Y }, max with { Y = halfSize.Y });
        SetArea(BlockRegions[3], min with { Y = -halfSize.Y }, max with { Y = min.Y });
    }

    private static void SetArea(Image region, Vector2 min, Vector2 max)
    {
        region.Rect.SizeDelta = Vector2.Max(Vector2.Zero, max - min);
        region.Rect.AnchoredPosition = (min + max) / 2;
    }
}
