using R3;

namespace Eightfold;

/// <summary>Text that shows a countdown. It follows the server's clock, like the events and offers that it counts to.</summary>
public sealed class CountdownText : SceneComponent
{
    private long _endTime;
    private Color _normalColor;
    private IDisposable? _timer;

    /// <summary>Key of a text with placeholders for hours, minutes and seconds. If it is null, the format is 01:02:05.</summary>
    [TextKey] public string? FormatKey { get; set; }

    /// <summary>Remaining seconds from which the text is red; 0 for never.</summary>
    public int WarningSeconds { get; set; }

    /// <summary>Called when the countdown ends.</summary>
    public Action? OnEnded { get; set; }

    public bool IsOver => RemainingSeconds == 0;

    [FromTemplate] private Text TimeText { get; set; } = null!;

    private int RemainingSeconds => (int)Math.Max(0, _endTime - GameManager.GetCurrentTime());

    public void Init(int seconds)
    {
        _endTime = GameManager.GetCurrentTime() + seconds;
        _timer?.Dispose();
        _timer = World.Streams.Interval(1, isRealTime: true).Subscribe(_ => Show()).AddTo(this);
        Show();
    }

    protected override void OnCreated() => _normalColor = TimeText.Color;

    private void Show()
    {
        var remaining = RemainingSeconds;
        if (WarningSeconds > 0) TimeText.Color = remaining > WarningSeconds ? _normalColor : TextColors.Bad;
        if (remaining > 0 && FormatKey is null) TimeText.WriteTimeSpan(remaining);
        else TimeText.Content = remaining == 0 ? "" : UtilityGame.Format(FormatKey!.Localize(), remaining / 3600, remaining / 60 % 60, remaining % 60);
        if (remaining > 0) return;
        _timer?.Dispose();
        OnEnded?.Invoke();
    }
}
