using System.Numerics;

namespace Eightfold;

/// <summary>Bar chart of the last frames' durations. A bar has full height if the frame took the whole time available.</summary>
public sealed class FrameTimeGraph : Graphic
{
    private const int FramesPerUpdate = 20;
    private const float BarSpacing = 1;

    private readonly float[] _frameMilliseconds = new float[120];
    private int _frameCount;
    private double _lastUpdateTime;

    /// <summary>Label for the average duration of the last frames.</summary>
    [FromTemplate] private Text AverageTime { get; set; } = null!;

    /// <summary>Label for the frames per second.</summary>
    [FromTemplate] private Text FrameRate { get; set; } = null!;

    protected override void Paint(Batch batch)
    {
        _frameMilliseconds[_frameCount++ % _frameMilliseconds.Length] = (float)World.LastFrameDuration.TotalMilliseconds;
        if (_frameCount % FramesPerUpdate == 0) UpdateLabels();
        var area = Rect.Area;
        var step = area.Width / _frameMilliseconds.Length;
        for (var i = 0; i < _frameMilliseconds.Length; i++)
        {
            var fraction = _frameMilliseconds[(_frameCount + i) % _frameMilliseconds.Length] / 1000 / (float)Clock.FrameLength;
            var bar = new Area(area.Min + new Vector2(i * step, 0), new Vector2(step - BarSpacing, area.Height * MathF.Min(1, fraction)));
            batch.Fill(Rect.ToWorld2D, bar, Tint);
        }
    }

    private void UpdateLabels()
    {
        var sum = 0f;
        for (var i = 1; i <= FramesPerUpdate; i++) sum += _frameMilliseconds[(_frameCount - i) % _frameMilliseconds.Length];
        AverageTime.Write($"{sum / FramesPerUpdate:0.0} ms");
        var now = World.Time.UnscaledNow;
        FrameRate.Write($"{FramesPerUpdate / (now - _lastUpdateTime):0}");
        _lastUpdateTime = now;
    }
}
