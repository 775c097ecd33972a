/*
 * Derives timestamps and UTC time from the getTime delegate and runs timers when Run is called.
 * CreateTimer sets a timer through Change, which puts it into the provider's list if it is
 * running; Run then ticks the listed timers and drops those that have stopped. The list has no
 * lock, so Change and Run must not overlap on different threads.
 */
namespace Eightfold.Engine;

/// <summary>
/// Time provider for libraries, based on one of the game's clocks. Its timers run on the main thread, before the
/// routines. An overdue timer makes up for all missed ticks.
/// </summary>
internal sealed class GameTimeProvider(Func<double> getTime) : TimeProvider
{
    private static readonly DateTimeOffset Start = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly List<Timer> _timers = [];

    private double Now => getTime();

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => (long)(Now * TimeSpan.TicksPerSecond);

    public override DateTimeOffset GetUtcNow() => Start.AddSeconds(Now);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    public void Run()
    {
        var time = Now + Clock.WaitTolerance;
        var end = _timers.Count;
        var kept = 0;
        // Timers added by callbacks land at end or beyond and wait for a later run. Survivors move
        // down to kept, which never exceeds i, so no unread entry is overwritten.
        for (var i = 0; i < end; i++)
        {
            var timer = _timers[i];
            timer.Tick(time);
            if (timer.IsRunning) _timers[kept++] = timer;
            else timer.IsListed = false;
        }
        _timers.RemoveRange(kept, end - kept);
    }

    private sealed class Timer(GameTimeProvider provider, TimerCallback callback, object? state) : ITimer
    {
        private double _dueTime;
        private double _period;

        /// <summary>First frame in which the timer may tick. It's later than the frame in which the timer was set.</summary>
        private long _earliestFrame;

        public bool IsRunning { get; private set; }

        public bool IsListed;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            // A negative due time, such as Timeout.InfiniteTimeSpan, leaves the timer stopped.
            IsRunning = dueTime >= TimeSpan.Zero;
            _dueTime = provider.Now + dueTime.TotalSeconds;
            _period = period.TotalSeconds;
            _earliestFrame = World.Time.FrameNumber + 1;
            // A stopped timer stays listed until the next Run, so IsListed keeps a restart from
            // adding it twice.
            if (!IsRunning || IsListed) return true;
            IsListed = true;
            provider._timers.Add(this);
            return true;
        }

        public void Tick(double time)
        {
            while (IsRunning && _dueTime <= time && _earliestFrame <= World.Time.FrameNumber)
            {
                // Advanced before the call, so that a Change made by the callback stands. With due
                // time 1, period 0.5 and time 2.1, it ticks for 1, 1.5 and 2, then waits for 2.5.
                if (_period > 0) _dueTime += _period;
                else IsRunning = false;
                Call();
            }
        }

        private void Call()
        {
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                Log.Error($"timer: {error}");
            }
        }

        public void Dispose() => IsRunning = false;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
