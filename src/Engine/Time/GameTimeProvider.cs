namespace Eightfold.Engine;

/// <summary>
/// Time provider for libraries, based on one of the game's clocks. Its timers run on the main thread, before the
/// routines. An overdue timer makes up for all missed ticks.
/// </summary>
internal sealed class GameTimeProvider(Func<double> now) : TimeProvider
{
    private static readonly DateTimeOffset Start = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly List<Timer> _running = [];

    private double Now => now();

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
        var end = _running.Count;
        var kept = 0;
        for (var i = 0; i < end; i++)
        {
            var timer = _running[i];
            timer.Tick(time);
            if (timer.IsRunning) _running[kept++] = timer;
            else timer.IsListed = false;
        }
        _running.RemoveRange(kept, end - kept);
    }

    private sealed class Timer(GameTimeProvider timers, TimerCallback callback, object? state) : ITimer
    {
        private double _due;
        private double _period;
        private long _firstFrame;

        public bool IsRunning { get; private set; }

        public bool IsListed;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            IsRunning = dueTime >= TimeSpan.Zero;
            _due = timers.Now + dueTime.TotalSeconds;
            _period = period.TotalSeconds;
            _firstFrame = World.Time.FrameNumber + 1;
            if (!IsRunning || IsListed) return true;
            IsListed = true;
            timers._running.Add(this);
            return true;
        }

        public void Tick(double time)
        {
            while (IsRunning && _due <= time && _firstFrame <= World.Time.FrameNumber)
            {
                if (_period > 0) _due += _period;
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
