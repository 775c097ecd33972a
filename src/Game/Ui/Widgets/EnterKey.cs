using R3;

namespace Eightfold;

/// <summary>
/// Enter presses the golden button of a screen, and a sign on it says so. Where there are several, it is the largest that a pointer
/// could press.
/// </summary>
public sealed class EnterKey : SceneComponent
{
    private const float RefreshSeconds = 0.2f;

    /// <summary>Between the sign and the words.</summary>
    private const float Gap = 14;

    private static readonly List<EnterKey> Seen = [];

    private Button _button = null!;
    private Shortcut? _other;

    [FromTemplate] private Image Sign { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    private float Extent => Rect.Size.X * Rect.Size.Y;

    /// <summary>The sign covers no word.</summary>
    private bool HasRoom => Label.Object.IsActive && (Rect.Size.X - Label.PreferredSize.X) / 2 >= Sign.Rect.Size.X - Sign.Rect.AnchoredPosition.X + Gap;

    protected override void OnCreated() => (_button, _other) = (Object.Get<Button>()!, Object.Get<Shortcut>());

    protected override void OnActivated()
    {
        Seen.Add(this);
        Sign.Object.ActiveSelf = false;
        World.Streams.Interval(RefreshSeconds, real: true).Subscribe(_ => Sign.Object.ActiveSelf = HasRoom && _other.OrNull()?.Key is null or Key.Enter && IsNext()).UntilDeactivated(this);
    }

    protected override void OnDeactivated() => Seen.Remove(this);

    protected override void OnEveryFrame()
    {
        // Who goes from button to button by the arrow keys presses the one that he has come to.
        if (!World.Input.WentDown(Key.Enter) || World.Input.IsTyping || World.Pointers.Focus.IsShown || _other.OrNull()?.Key == Key.Enter) return;
        if (IsNext() && World.Input.Take(Key.Enter)) _button.Click();
    }

    private bool IsNext()
    {
        if (!_button.IsFirst || !Shortcut.IsWithinReach(_button)) return false;
        foreach (var other in Seen)
            if (other != this && other._button.IsFirst && other.Extent > Extent && Shortcut.IsWithinReach(other._button))
                return false;
        return true;
    }
}
