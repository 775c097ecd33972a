namespace Eightfold.Engine;

/// <summary>
/// What a skeleton plays, and the notices of it. A command from outside tells all that it caused before it returns;
/// one from inside a notice changes the tracks at once, and its notices wait for their turn.
/// </summary>
internal sealed class Tracks(Skeleton owner)
{
    /// <summary>How often a listener may put something in the way of the same command.</summary>
    private const int Patience = 8;

    private const int MostSpare = 32;

    private readonly TrackEntry?[] _playing = new TrackEntry?[Skeleton.TrackCount];
    private readonly TrackEntry?[] _queued = new TrackEntry?[Skeleton.TrackCount];
    private readonly Queue<Notice> _notices = new();

    /// <summary>Those that have left their tracks: who fights plays the same few again and again.</summary>
    private readonly List<TrackEntry> _spare = new(MostSpare);
    private bool _telling;
    private bool _isOver;

    /// <summary>Something came or went since the pose was mixed last.</summary>
    public bool HasChanged { get; set; }

    /// <summary>Frames in which the next pose goes over from the last one; null leaves that to the animation.</summary>
    public float? Mix { get; set; }

    public TrackEntry? this[int track] => _playing[track];

    /// <summary>A spare entry for an animation, or null.</summary>
    public TrackEntry? Take(int track, string name)
    {
        // Notices that are still to be told may speak of them.
        for (var i = _telling ? -1 : _spare.Count - 1; i >= 0; i--)
        {
            if (_spare[i] is var entry && (entry.Track != track || entry.Name != name)) continue;
            _spare.RemoveAt(i);
            return entry;
        }
        return null;
    }

    public TrackEntry Set(TrackEntry entry)
    {
        var track = entry.Track;
        for (var i = 0; i < Patience; i++)
        {
            Forget(track);
            if (_playing[track] is null) break;
            Leave(track);
            Tell();
        }
        Forget(track);
        if (_playing[track] is not null) Leave(track);
        Enter(entry);
        Tell();
        return entry;
    }

    public TrackEntry Queue(TrackEntry entry)
    {
        var track = entry.Track;
        if (_queued[track] is { } last)
        {
            while (last.Next is { } next) last = next;
            last.Next = entry;
        }
        else if (_playing[track] is { } playing)
        {
            playing.Until = EndOfRound(playing);
            playing.Next = _queued[track] = entry;
        }
        else if (entry.Delay > 0) _queued[track] = entry;
        else
        {
            Enter(entry);
            Tell();
        }
        return entry;
    }

    public void Clear(int track)
    {
        Forget(track);
        if (_playing[track] is null) return;
        Leave(track);
        Tell();
    }

    public void ClearAll()
    {
        for (var track = 0; track < _playing.Length; track++)
        {
            Forget(track);
            if (_playing[track] is not null) Leave(track);
        }
        Tell();
    }

    /// <summary>Ends it all without a word.</summary>
    public void Stop()
    {
        _isOver = true;
        _notices.Clear();
        Array.Clear(_playing);
        Array.Clear(_queued);
    }

    /// <param name="frames">Frames that have passed; 0 tells what is due at the start of what just began.</param>
    /// <param name="stride">How fast those play that belong to a way over the ground.</param>
    public void Advance(double frames, float stride)
    {
        for (var track = 0; track < _playing.Length && !_isOver; track++)
        {
            if (_playing[track] is { } playing)
            {
                playing.Frame += frames * playing.TimeScale * (playing.Clip?.Speed > 0 ? stride : 1);
                Pass(playing);
                Tell();
                Follow(playing);
            }
            else if (_queued[track] is { } waiting && (waiting.Delay -= frames) <= 0) Begin(waiting, 0);
        }
    }

    /// <summary>Lets what is queued behind an entry take its track once it is due.</summary>
    private void Follow(TrackEntry playing)
    {
        var track = playing.Track;
        if (_playing[track] != playing || _queued[track] is not { } next) return;
        var late = playing.Frame - playing.Until - next.Delay;
        if (late < -Clip.Grain) return;
        Leave(track);
        Tell();
        // Whoever heard the end may have wanted something else.
        if (_playing[track] is null && _queued[track] == next) Begin(next, late);
    }

    private void Begin(TrackEntry entry, double late)
    {
        _queued[entry.Track] = entry.Next;
        entry.Frame = Math.Max(0, late) * entry.TimeScale;
        entry.Until = entry.Length;
        Enter(entry);
        Pass(entry);
        Tell();
    }

    private void Enter(TrackEntry entry)
    {
        _playing[entry.Track] = entry;
        HasChanged = true;
        _notices.Enqueue(new Notice(NoticeKind.Started, entry));
    }

    private void Leave(int track)
    {
        var entry = _playing[track]!;
        _notices.Enqueue(new Notice(NoticeKind.Ended, entry));
        Spare(entry);
        _playing[track] = null;
        HasChanged = true;
    }

    /// <summary>What is queued on a track won't play.</summary>
    private void Forget(int track)
    {
        for (var entry = _queued[track]; entry is not null; entry = entry.Next) Spare(entry);
        _queued[track] = null;
    }

    private void Spare(TrackEntry entry)
    {
        if (_spare.Count == MostSpare) _spare.RemoveAt(0);
        _spare.Add(entry);
    }

    private static double EndOfRound(TrackEntry entry) =>
        entry.Loop && entry.Length > 0 ? (Math.Floor(entry.Frame / entry.Length) + 1) * entry.Length : entry.Length;

    /// <summary>Notes the events that an entry has come past, and the rounds it has completed.</summary>
    private void Pass(TrackEntry entry)
    {
        var (from, to) = (entry.Told, entry.Frame + Clip.Grain);
        if (to <= from) return;
        entry.Told = to;
        var length = entry.Length;
        var rounds = entry.Loop && length > 0;
        for (var start = rounds ? Math.Floor(Math.Max(0, from) / length) * length : 0; start <= to; start += length)
        {
            if (entry.Clip is { } clip)
                foreach (var due in clip.Events)
                    if (start + due.Frame > from && start + due.Frame <= to)
                        _notices.Enqueue(new Notice(NoticeKind.Happened, entry, due.Name));
            if (start + length > from && start + length <= to) _notices.Enqueue(new Notice(NoticeKind.Completed, entry));
            if (!rounds) return;
        }
    }

    private void Tell()
    {
        if (_telling || _isOver) return;
        _telling = true;
        while (_notices.TryDequeue(out var notice))
            switch (notice.Kind)
            {
                case NoticeKind.Started: owner.Started.Tell(notice.Entry); break;
                case NoticeKind.Happened: owner.Happened.Tell(new SkeletonEvent(notice.Entry, notice.Event)); break;
                case NoticeKind.Completed: owner.Completed.Tell(notice.Entry); break;
                case NoticeKind.Ended: owner.Ended.Tell(notice.Entry); break;
            }
        _telling = false;
    }

    private enum NoticeKind : byte { Started, Happened, Completed, Ended }

    private readonly record struct Notice(NoticeKind Kind, TrackEntry Entry, string Event = "");
}
