using R3;

namespace Eightfold;

/// <summary>
/// Tab that is available for a limited time, which it shows. At the end, the tab disappears, and its screen closes if
/// the tab was selected.
/// </summary>
public sealed class TimedTab : SceneComponent
{
    private IDisposable? _timer;

    [FromTemplate] private Toggle Tab { get; set; } = null!;

    [FromTemplate] private Text TimeRemainTxt { get; set; } = null!;

    /// <param name="endTime">Server time in seconds.</param>
    public void InitTime(long endTime)
    {
        _timer?.Dispose();
        _timer = World.Streams.Interval(1, isRealTime: true).Subscribe(_ => Show(endTime)).AddTo(this);
        Show(endTime);
    }

    private void Show(long endTime)
    {
        var remaining = endTime - GameManager.GetCurrentTime();
        if (remaining > 0)
        {
            TimeRemainTxt.WriteTimeSpan(remaining);
            return;
        }
        _timer?.Dispose();
        var isOpen = IsActive && Tab.On;
        Object.ActiveSelf = false;
        if (isOpen) MainMenuCanvas.Instance?.Panels.CloseCurrent();
    }
}
