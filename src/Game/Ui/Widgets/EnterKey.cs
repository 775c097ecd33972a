using R3;

namespace Eightfold;

/// <summary>A sign on a golden button, which says when Enter presses it.</summary>
public sealed class EnterKey : SceneComponent
{
    private const float RefreshSeconds = 0.2f;

    /// <summary>Between the sign and the words.</summary>
    private const float Gap = 14;

    private Button _button = null!;

    [FromTemplate] private Image Sign { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    /// <summary>The sign covers no word.</summary>
    private bool HasRoom => Label.Object.IsActive && (Rect.Size.X - Label.PreferredSize.X) / 2 >= Sign.Rect.Size.X - Sign.Rect.AnchoredPosition.X + Gap;

    /// <summary>Where another key is promised, there is no room for two.</summary>
    private bool IsMeant => _button.IsFirst && _button.Keys is [Key.Enter] && World.Pointers.Focus.Find(Key.Enter) == _button;

    protected override void OnCreated() => _button = Object.Get<Button>()!;

    protected override void OnActivated()
    {
        Sign.Object.ActiveSelf = false;
        World.Streams.Interval(RefreshSeconds, real: true).Subscribe(_ => Sign.Object.ActiveSelf = IsMeant && HasRoom).UntilDeactivated(this);
    }
}
