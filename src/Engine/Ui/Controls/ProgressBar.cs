using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shows a share of something. It moves there softly; what was lost stays visible behind it for a moment.</summary>
public sealed class ProgressBar : SceneComponent
{
    private const float Speed = 14;
    private const float LossDelay = 0.45f;

    private float _shown;
    private float _loss;
    private double _lossUntil;

    /// <summary>0 to 1.</summary>
    public float Fill { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Grows with the share, in the room of its parent.</summary>
    [FromTemplate] private UiTransform Bar { get; set; } = null!;

    /// <summary>Lies behind the bar and follows late when it shrinks.</summary>
    [FromTemplate] private UiTransform? Loss { get; set; }

    /// <summary>Shows another share without moving there.</summary>
    public void Jump(float fill)
    {
        Fill = _shown = _loss = fill;
        Show();
    }

    protected internal override void OnActivated() => Jump(Fill);

    protected internal override void OnLateFrame()
    {
        if (_shown == Fill && _loss == _shown) return;
        if (Fill < _shown) _lossUntil = World.Time.RealNow + LossDelay;
        _shown = Approach(_shown, Fill);
        if (_loss < _shown) _loss = _shown;
        else if (World.Time.RealNow > _lossUntil) _loss = Approach(_loss, _shown);
        Show();
    }

    private void Show()
    {
        Show(Bar, _shown);
        if (Loss is { } loss) Show(loss, _loss);
    }

    /// <summary>Never shorter than its rounded ends need.</summary>
    private static void Show(UiTransform bar, float share)
    {
        var room = ((UiTransform)bar.Parent!).Size;
        if (share > 0 && room.X > 0) share = MathF.Max(share, MathF.Min(1, room.Y / room.X));
        bar.AnchorMax = new Vector2(share, bar.AnchorMax.Y);
    }

    private static float Approach(float from, float to)
    {
        var next = from + (to - from) * (1 - MathF.Exp(-Speed * (float)Clock.FrameLength));
        return MathF.Abs(next - to) < 0.0005f ? to : next;
    }
}
