/*
 * Each Paint stores the last frame's duration in a ring buffer of 120 entries and draws them all
 * as bars, oldest first. After every 20th picture, ShowNumbers refreshes both texts.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Bar chart of the last frames' durations. A bar has full height if the frame took the whole time available.</summary>
public sealed class FrameGraph : Graphic
{
    private const int PicturesBetweenNumbers = 20;
    private const float Gap = 1;

    private readonly float[] _costs = new float[120];
    private int _pictures;
    private double _numbersAt;

    /// <summary>Average duration of the last frames.</summary>
    [FromTemplate] private Text Cost { get; set; } = null!;

    /// <summary>Frames per second.</summary>
    [FromTemplate] private Text Rate { get; set; } = null!;

    protected override void Paint(Batch batch)
    {
        _costs[_pictures++ % _costs.Length] = (float)World.LastFrameDuration.TotalMilliseconds;
        if (_pictures % PicturesBetweenNumbers == 0) ShowNumbers();
        var area = Rect.Area;
        var step = area.Width / _costs.Length;
        for (var i = 0; i < _costs.Length; i++)
        {
            // The counter has already moved past the newest entry, so i = 0 reads the oldest:
            // after 121 pictures the bars run from index 1 round to index 0. Dividing by 1000
            // turns milliseconds into seconds.
            var share = _costs[(_pictures + i) % _costs.Length] / 1000 / (float)Clock.FrameLength;
            var bar = new Area(area.Min + new Vector2(i * step, 0), new Vector2(step - Gap, area.Height * MathF.Min(1, share)));
            batch.Fill(Rect.ToPlane, bar, Tint);
        }
    }

    private void ShowNumbers()
    {
        var sum = 0f;
        for (var i = 1; i <= PicturesBetweenNumbers; i++) sum += _costs[(_pictures - i) % _costs.Length];
        Cost.Write($"{sum / PicturesBetweenNumbers:0.0} ms");
        var now = World.Time.RealNow;
        // Pictures divided by the seconds since the previous update: 20 in 0.4 s give 50.
        Rate.Write($"{PicturesBetweenNumbers / (now - _numbersAt):0}");
        _numbersAt = now;
    }
}
