using R3;

namespace Eightfold.Engine;

/// <summary>
/// Observables that tick with the game's frames and clocks. Deactivation doesn't end a subscription: end it together
/// with a component, by <c>AddTo(component)</c> or <c>UntilDeactivated(component)</c>.
/// </summary>
public sealed class Streams
{
    private readonly StreamFrameProvider _frames = new();
    private readonly StreamFrameProvider _fixedSteps = new();
    private readonly GameTimeProvider _gameTimers = new(() => World.Time.Now);
    private readonly GameTimeProvider _realTimers = new(() => World.Time.UnscaledNow);

    public Streams()
    {
        EveryFrame = Observable.EveryUpdate(_frames);
        EveryFixedStep = Observable.EveryUpdate(_fixedSteps);
        // The operators of R3, such as Debounce and Delay, then use frames and game time as well.
        ObservableSystem.DefaultFrameProvider = _frames;
        ObservableSystem.DefaultTimeProvider = _gameTimers;
        ObservableSystem.RegisterUnhandledExceptionHandler(static error => Log.Error($"stream: {error}"));
    }

    /// <summary>Ticks once per frame, before <see cref="SceneComponent.OnEveryFrame"/>.</summary>
    public Observable<Unit> EveryFrame { get; }

    /// <summary>Ticks once per fixed step, before <see cref="SceneComponent.OnFixedStep"/>.</summary>
    public Observable<Unit> EveryFixedStep { get; }

    /// <summary>Ticks once after a delay.</summary>
    public Observable<Unit> Timer(float seconds, bool isRealTime = false) =>
        Observable.Timer(TimeSpan.FromSeconds(seconds), isRealTime ? _realTimers : _gameTimers);

    /// <summary>Counts 0, 1, 2 … at an interval, or every frame if the interval is 0. Missed ticks are made up for.</summary>
    public Observable<long> Interval(float seconds, bool isRealTime = false)
    {
        var period = TimeSpan.FromSeconds(seconds > 0 ? seconds : Clock.FrameLength);
        return Observable.Interval(period, isRealTime ? _realTimers : _gameTimers).Select(static (_, number) => (long)number);
    }

    internal void RunEveryFrame() => _frames.Run();

    internal void RunFixedStep() => _fixedSteps.Run();

    internal void RunTimers()
    {
        _gameTimers.Run();
        _realTimers.Run();
    }
}
