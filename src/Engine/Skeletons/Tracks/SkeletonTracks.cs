namespace Eightfold.Engine;

/// <summary>
/// Animation tracks of a skeleton, and their events. A call such as <see cref="Play"/> raises all resulting events
/// before it returns. If an event listener makes the call, the tracks change immediately, but the events are raised
/// after the listener has returned.
/// </summary>
internal sealed class SkeletonTracks(Skeleton skeleton)
{
    /// <summary>
    /// Maximum number of times that event listeners may interfere by starting another animation while a track's
    /// animation is being replaced.
    /// </summary>
    private const int MaxInterruptions = 8;

    private const int MaxPooled = 32;

    private readonly TrackEntry?[] _playing = new TrackEntry?[Skeleton.TrackCount];

    /// <summary>First queued entry of each track. <see cref="TrackEntry.Next"/> leads to the others.</summary>
    private readonly TrackEntry?[] _queued = new TrackEntry?[Skeleton.TrackCount];

    private readonly Queue<TrackEvent> _events = new();

    /// <summary>Pool of entries that have left their tracks: units in a fight play the same few animations repeatedly.</summary>
    private readonly List<TrackEntry> _pool = new(MaxPooled);
    private bool _isRaising;
    private bool _isStopped;

    /// <summary>Whether an entry has started or ended since the last pose was mixed.</summary>
    public bool NeedsBlend { get; set; }

    /// <summary>Duration of the blend to the next pose, in frames; null for that of the animation.</summary>
    public float? BlendFrames { get; set; }

    public TrackEntry? this[int track] => _playing[track];

    /// <summary>Takes an entry for an animation from the pool, or returns null.</summary>
    public TrackEntry? TakeFromPool(int track, string name)
    {
        // Queued events may still refer to pooled entries.
        for (var i = _isRaising ? -1 : _pool.Count - 1; i >= 0; i--)
        {
            if (_pool[i] is var entry && (entry.TrackIndex != track || entry.Name != name)) continue;
            _pool.RemoveAt(i);
            return entry;
        }
        return null;
    }

    public TrackEntry Play(TrackEntry entry)
    {
        var track = entry.TrackIndex;
        for (var i = 0; i < MaxInterruptions; i++)
        {
            ClearQueue(track);
            if (_playing[track] is null) break;
            End(track);
            RaiseEvents();
        }
        ClearQueue(track);
        if (_playing[track] is not null) End(track);
        Start(entry);
        RaiseEvents();
        return entry;
    }

    public TrackEntry Queue(TrackEntry entry)
    {
        var track = entry.TrackIndex;
        if (_queued[track] is { } last)
        {
            while (last.Next is { } next) last = next;
            last.Next = entry;
        }
        else if (_playing[track] is { } playing)
        {
            playing.EndFrame = EndOfPass(playing);
            playing.Next = _queued[track] = entry;
        }
        else if (entry.DelayFrames > 0) _queued[track] = entry;
        else
        {
            Start(entry);
            RaiseEvents();
        }
        return entry;
    }

    public void Clear(int track)
    {
        ClearQueue(track);
        if (_playing[track] is null) return;
        End(track);
        RaiseEvents();
    }

    public void ClearAll()
    {
        for (var track = 0; track < _playing.Length; track++)
        {
            ClearQueue(track);
            if (_playing[track] is not null) End(track);
        }
        RaiseEvents();
    }

    /// <summary>Stops everything without raising events.</summary>
    public void Stop()
    {
        _isStopped = true;
        _events.Clear();
        Array.Clear(_playing);
        Array.Clear(_queued);
    }

    /// <param name="frames">Frames that have passed; 0 raises the events at the start of new entries.</param>
    /// <param name="locomotionSpeedFactor">Speed factor for animations that move over the ground.</param>
    public void Advance(double frames, float locomotionSpeedFactor)
    {
        for (var track = 0; track < _playing.Length && !_isStopped; track++)
        {
            if (_playing[track] is { } playing)
            {
                playing.Frame += frames * playing.TimeScale * (playing.Clip?.GroundSpeed > 0 ? locomotionSpeedFactor : 1);
                QueueEvents(playing);
                RaiseEvents();
                StartNext(playing);
            }
            else if (_queued[track] is { } queued && (queued.DelayFrames -= frames) <= 0) StartQueued(queued, 0);
        }
    }

    /// <summary>Starts the next queued entry if it's due.</summary>
    private void StartNext(TrackEntry playing)
    {
        var track = playing.TrackIndex;
        if (_playing[track] != playing || _queued[track] is not { } next) return;
        var lateFrames = playing.Frame - playing.EndFrame - next.DelayFrames;
        if (lateFrames < -SkeletonClip.Tolerance) return;
        End(track);
        RaiseEvents();
        // A listener may have started or queued something else.
        if (_playing[track] is null && _queued[track] == next) StartQueued(next, lateFrames);
    }

    private void StartQueued(TrackEntry entry, double lateFrames)
    {
        _queued[entry.TrackIndex] = entry.Next;
        entry.Frame = Math.Max(0, lateFrames) * entry.TimeScale;
        entry.EndFrame = entry.LengthFrames;
        Start(entry);
        QueueEvents(entry);
        RaiseEvents();
    }

    private void Start(TrackEntry entry)
    {
        _playing[entry.TrackIndex] = entry;
        NeedsBlend = true;
        _events.Enqueue(new TrackEvent(EventKind.Started, entry));
    }

    private void End(int track)
    {
        var entry = _playing[track]!;
        _events.Enqueue(new TrackEvent(EventKind.Ended, entry));
        ReturnToPool(entry);
        _playing[track] = null;
        NeedsBlend = true;
    }

    /// <summary>Clears the queue of a track.</summary>
    private void ClearQueue(int track)
    {
        for (var entry = _queued[track]; entry is not null; entry = entry.Next) ReturnToPool(entry);
        _queued[track] = null;
    }

    private void ReturnToPool(TrackEntry entry)
    {
        if (_pool.Count == MaxPooled) _pool.RemoveAt(0);
        _pool.Add(entry);
    }

    private static double EndOfPass(TrackEntry entry) =>
        entry.Loops && entry.LengthFrames > 0 ? (Math.Floor(entry.Frame / entry.LengthFrames) + 1) * entry.LengthFrames : entry.LengthFrames;

    /// <summary>Queues the events that an entry has passed since the last call, and one for each completed pass.</summary>
    private void QueueEvents(TrackEntry entry)
    {
        var (from, to) = (entry.LastRaisedFrame, entry.Frame + SkeletonClip.Tolerance);
        if (to <= from) return;
        entry.LastRaisedFrame = to;
        var length = entry.LengthFrames;
        var isLooping = entry.Loops && length > 0;
        for (var start = isLooping ? Math.Floor(Math.Max(0, from) / length) * length : 0; start <= to; start += length)
        {
            if (entry.Clip is { } clip)
                foreach (var clipEvent in clip.Events)
                    if (start + clipEvent.Frame > from && start + clipEvent.Frame <= to)
                        _events.Enqueue(new TrackEvent(EventKind.EventReached, entry, clipEvent.Name));
            if (start + length > from && start + length <= to) _events.Enqueue(new TrackEvent(EventKind.Completed, entry));
            if (!isLooping) return;
        }
    }

    private void RaiseEvents()
    {
        if (_isRaising || _isStopped) return;
        _isRaising = true;
        while (_events.TryDequeue(out var trackEvent))
            switch (trackEvent.Kind)
            {
                case EventKind.Started: skeleton.Started.Notify(trackEvent.Entry); break;
                case EventKind.EventReached: skeleton.EventReached.Notify(new SkeletonEvent(trackEvent.Entry, trackEvent.EventName)); break;
                case EventKind.Completed: skeleton.Completed.Notify(trackEvent.Entry); break;
                case EventKind.Ended: skeleton.Ended.Notify(trackEvent.Entry); break;
            }
        _isRaising = false;
    }

    private enum EventKind : byte { Started, EventReached, Completed, Ended }

    private readonly record struct TrackEvent(EventKind Kind, TrackEntry Entry, string EventName = "");
}
