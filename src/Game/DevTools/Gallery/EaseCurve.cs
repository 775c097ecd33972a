using System.Numerics;

namespace Eightfold;

/// <summary>
/// Graph of an easing function, with time on the x axis. One marker follows the curve, and another one beside it is
/// moved by a real tween.
/// </summary>
public sealed class EaseCurve : Graphic
{
    private const int Steps = 192;
    private const float Seconds = 1.8f;
    private const float Width = 5;

    private static readonly TweenProperty<EaseCurve> Time = new(_ => default, (curve, time) => curve.Mark.AnchoredPosition = curve.PlaceAt(time.X));

    public Ease Ease { get; set; }

    [FromTemplate] private UiTransform Mark { get; set; } = null!;

    [FromTemplate] private UiTransform Runner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        Object.Animate(this, Time, Vector4.One, Seconds).Ease(Ease.Linear).Loop(yoyo: true);
        Runner.SlideTo(new Vector2(0, Rect.Size.Y), Seconds).Ease(Ease).Loop(yoyo: true);
    }

    protected override void Paint(Batch batch)
    {
        var toPlane = Matrix3x2.CreateTranslation(Rect.Area.Min) * Rect.ToPlane;
        var color = Batch.Pack(Tint);
        Span<RibbonPoint> points = stackalloc RibbonPoint[Steps + 1];
        for (var i = 0; i <= Steps; i++)
            points[i] = new RibbonPoint(Vector2.Transform(PlaceAt((float)i / Steps), toPlane), Width, color);
        Ribbon.Draw(batch, points);
    }

    private Vector2 PlaceAt(float time) => new Vector2(time, Easing.Apply(Ease, time)) * Rect.Size;
}
