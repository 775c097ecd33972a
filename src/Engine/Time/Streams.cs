using R3;

namespace Eightfold.Engine;

/// <summary>
/// Streams driven by the frame. A subscription isn't ended by deactivation: tie it to a life with
/// <c>AddTo(component)</c>, or <c>UntilDeactivated(component)</c>.
/// </summary>
public sealed class Streams
{
    private readonly FrameSteps _frames = new();
    private readonly FrameSteps _fixedSteps = new();
    private readonly Timers _gameTimers = new(() => World.Time.Now);
    private readonly Timers _realTimers = new(() => World.Time.RealNow);

    public Streams()
    {
        EveryFrame = Observable.EveryUpdate(_frames);
        EveryFixedStep = Observable.EveryUpdate(_fixedSteps);
        // What R3 has besides, such as Debounce and Delay, counts in frames and game time too.
        ObservableSystem.DefaultFrameProvider = _frames;
        ObservableSystem.DefaultTimeProvider = _gameTimers;
        ObservableSystem.RegisterUnhandledExceptionHandler(static error => Log.Error($"stream: {error}"));
    }

    /// <summary>Once a frame, before <see cref="SceneComponent.OnEveryFrame"/>.</summary>
    public Observable<Unit> EveryFrame { get; }

    /// <summary>Once a fixed step, before <see cref="SceneComponent.OnFixedStep"/>.</summary>
    public Observable<Unit> EveryFixedStep { get; }

    /// <summary>Once, after so many seconds.</summary>
    public Observable<Unit> Timer(float seconds, bool real = false) =>
        Observable.Timer(TimeSpan.FromSeconds(seconds), real ? _realTimers : _gameTimers);

    /// <summary>0, 1, 2 … after every period, or every frame without one; late ticks are made up for.</summary>
    public Observable<long> Interval(float seconds, bool real = false)
    {
        var period = TimeSpan.FromSeconds(seconds > 0 ? seconds : Clock.FrameLength);
        return Observable.Interval(period, real ? _realTimers : _gameTimers).Select(static (_, number) => (long)number);
    }

    internal void RunEveryFrame() => _frames.Run();

    internal void RunFixedStep() => _fixedSteps.Run();

    internal void RunTimers()
    {
        _gameTimers.Run();
        _realTimers.Run();
    }
}
