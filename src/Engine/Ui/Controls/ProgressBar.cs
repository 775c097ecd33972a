using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Progress bar that moves smoothly. A loss stays visible behind the bar for a moment.</summary>
public sealed class ProgressBar : SceneComponent
{
    private const float SmoothingRate = 14;
    private const float LossDelaySeconds = 0.45f;

    private float _displayedFill;
    private float _displayedLoss;
    private double _lossDelayEnd;

    /// <summary>Filled fraction, 0 to 1.</summary>
    public float Fill { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Bar whose width follows the fill, relative to its parent.</summary>
    [FromTemplate] private UiTransform Bar { get; set; } = null!;

    /// <summary>Second bar, behind the first one. It shows the loss, and shrinks with a delay.</summary>
    [FromTemplate] private UiTransform? Loss { get; set; }

    /// <summary>Sets the fill without animation.</summary>
    public void SetInstantly(float fill)
    {
        Fill = fill;
        _displayedFill = _displayedLoss = Fill;
        Show();
    }

    protected internal override void OnActivated() => SetInstantly(Fill);

    protected internal override void OnLateFrame()
    {
        if (_displayedFill == Fill && _displayedLoss == _displayedFill) return;
        if (Fill < _displayedFill) _lossDelayEnd = World.Time.UnscaledNow + LossDelaySeconds;
        _displayedFill = Smooth(_displayedFill, Fill);
        if (_displayedLoss < _displayedFill) _displayedLoss = _displayedFill;
        else if (World.Time.UnscaledNow > _lossDelayEnd) _displayedLoss = Smooth(_displayedLoss, _displayedFill);
        Show();
    }

    private void Show()
    {
        Show(Bar, _displayedFill);
        if (Loss is { } loss) Show(loss, _displayedLoss);
    }

    /// <summary>Sets the length of a bar. It's never too short for its rounded ends.</summary>
    private static void Show(UiTransform bar, float fraction)
    {
        var parentSize = ((UiTransform)bar.Parent!).Size;
        if (fraction > 0 && parentSize.X > 0) fraction = MathF.Max(fraction, MathF.Min(1, parentSize.Y / parentSize.X));
        bar.AnchorMax = new Vector2(fraction, bar.AnchorMax.Y);
    }

    private static float Smooth(float from, float to)
    {
        var next = from + (to - from) * (1 - MathF.Exp(-SmoothingRate * (float)Clock.FrameLength));
        return MathF.Abs(next - to) < 0.0005f ? to : next;
    }
}
