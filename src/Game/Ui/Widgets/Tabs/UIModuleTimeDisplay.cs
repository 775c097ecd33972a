using R3;

namespace Eightfold;

/// <summary>Text that shows a countdown.</summary>
public sealed class UIModuleTimeDisplay : SceneComponent
{
    private double _end;
    private Color _calm;
    private IDisposable? _ticking;

    /// <summary>Key of a text with placeholders for hours, minutes and seconds. If it is null, the format is 01:02:05.</summary>
    [TextKey] public string? Localize { get; set; }

    /// <summary>Remaining seconds from which the text is red; 0 for never.</summary>
    public int LastSeconds { get; set; }

    /// <summary>Called when the countdown ends.</summary>
    public Action? OnTimeComplete { get; set; }

    public bool CheckTimeComplete => Left == 0;

    [FromTemplate] private Text TimeTxt { get; set; } = null!;

    private int Left => (int)Math.Max(0, Math.Ceiling(_end - World.Time.WallNow - 0.001));

    public void Init(int seconds)
    {
        _end = World.Time.WallNow + seconds;
        _ticking?.Dispose();
        _ticking = World.Streams.Interval(1, real: true).Subscribe(_ => Show()).AddTo(this);
        Show();
    }

    protected override void OnCreated() => _calm = TimeTxt.Color;

    private void Show()
    {
        var left = Left;
        if (LastSeconds > 0) TimeTxt.Color = left > LastSeconds ? _calm : Ink.Bad;
        if (left > 0 && Localize is null) TimeTxt.WriteTimeSpan(left);
        else TimeTxt.Content = left == 0 ? "" : UtilityGame.Format(Localize!.Localize(), left / 3600, left / 60 % 60, left % 60);
        if (left > 0) return;
        _ticking?.Dispose();
        OnTimeComplete?.Invoke();
    }
}
