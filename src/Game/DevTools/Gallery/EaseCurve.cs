using System.Numerics;

namespace Eightfold;

/// <summary>
/// Graph of an easing function, with time on the x axis. One marker follows the curve, and another one beside it is
/// moved by a real tween.
/// </summary>
public sealed class EaseCurve : Graphic
{
    private const int SegmentCount = 192;
    private const float LoopSeconds = 1.8f;
    private const float LineWidth = 5;

    private static readonly TweenProperty<EaseCurve> TimeProperty = new(_ => default, (curve, time) => curve.Mark.AnchoredPosition = curve.GetPoint(time.X));

    public Ease Ease { get; set; }

    /// <summary>Marker that follows the curve.</summary>
    [FromTemplate] private UiTransform Mark { get; set; } = null!;

    /// <summary>Marker beside the curve, which a tween moves.</summary>
    [FromTemplate] private UiTransform Runner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        Object.Animate(this, TimeProperty, Vector4.One, LoopSeconds).Ease(Ease.Linear).Loop(yoyo: true);
        Runner.SlideTo(new Vector2(0, Rect.Size.Y), LoopSeconds).Ease(Ease).Loop(yoyo: true);
    }

    protected override void Paint(Batch batch)
    {
        var toCanvas = Matrix3x2.CreateTranslation(Rect.Area.Min) * Rect.ToWorld2D;
        var color = Batch.Pack(Tint);
        Span<RibbonPoint> points = stackalloc RibbonPoint[SegmentCount + 1];
        for (var i = 0; i <= SegmentCount; i++)
            points[i] = new RibbonPoint(Vector2.Transform(GetPoint((float)i / SegmentCount), toCanvas), LineWidth, color);
        Ribbon.Draw(batch, points);
    }

    private Vector2 GetPoint(float time) => new Vector2(time, Easing.Apply(Ease, time)) * Rect.Size;
}
