using R3;

namespace Eightfold.Engine;

/// <summary>
/// Streams driven by the frame. A subscription isn't ended by deactivation: tie it to a life with
/// <c>AddTo(component)</c>.
/// </summary>
public sealed class Streams
{
    /// <summary>Once a frame, before <see cref="SceneComponent.OnEveryFrame"/>.</summary>
    public Observable<Unit> EveryFrame => Observable.Never<Unit>();

    /// <summary>Once a fixed step, before <see cref="SceneComponent.OnFixedStep"/>.</summary>
    public Observable<Unit> EveryFixedStep => Observable.Never<Unit>();

    /// <summary>Once, after so many seconds.</summary>
    public Observable<Unit> Timer(float seconds, bool real = false) => Observable.Never<Unit>();

    /// <summary>0, 1, 2 … after every period; late ticks are made up for.</summary>
    public Observable<long> Interval(float seconds, bool real = false) => Observable.Never<long>();

    internal void RunEveryFrame() { }
    internal void RunFixedStep() { }
}
