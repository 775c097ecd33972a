namespace Eightfold.Engine;

/// <summary>Plays the <see cref="NamedClip"/>s of its object, one at a time. The final values of a finished clip remain.</summary>
public sealed class ClipPlayer : SceneComponent
{
    private NamedClip? _clip;
    private double _time;

    /// <summary>Number of clips started so far. It shows whether a listener has started another clip.</summary>
    private int _startCount;

    public List<NamedClip> Clips { get; } = [];

    /// <summary>Name of the clip that starts whenever the object is activated; null for none.</summary>
    public string? AutoPlayClip { get; set; }

    /// <summary>Whether clips continue while the game is paused.</summary>
    public bool UsesRealTime { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>Raised when a clip that doesn't loop has finished.</summary>
    public Listeners<NamedClip> Ended { get; } = new();

    /// <summary>Current or last played clip; null before the first.</summary>
    public NamedClip? Current => _clip;

    public bool IsPlaying { get; private set; }

    /// <summary>Playback position as a fraction of the length. In a loop, it continues beyond 1.</summary>
    public float NormalizedTime => _clip is null ? 0 : (float)(_time / _clip.Length);

    /// <summary>Starts a clip from the beginning and applies its first values immediately.</summary>
    public void Play(string name)
    {
        if (Clips.Find(clip => clip.Name == name) is not { } found)
        {
            Log.Error($"{Object.Path} has no clip \"{name}\"");
            return;
        }
        (_clip, _time, IsPlaying) = (found, 0, true);
        _startCount++;
        Apply(found, 0);
        RaiseEvents(found, -1, 0);
    }

    /// <summary>Stops and keeps the current values.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnActivated()
    {
        if (AutoPlayClip is not null) Play(AutoPlayClip);
    }

    protected internal override void OnDeactivated() => Stop();

    protected internal override void OnEveryFrame()
    {
        if (!IsPlaying || _clip is not { } clip) return;
        var (previousTime, startCount) = (_time, _startCount);
        _time += (UsesRealTime ? (float)Clock.FrameLength : World.Time.Delta) * Speed;
        var isFinished = !clip.Loop && _time >= clip.Length;
        if (isFinished) _time = clip.Length;
        Apply(clip, _time);
        RaiseEvents(clip, previousTime, _time);
        if (!isFinished || !IsPlaying || _startCount != startCount) return;
        IsPlaying = false;
        Ended.Notify(clip);
    }

    private static void Apply(NamedClip clip, double time)
    {
        if (clip.Loop) time %= clip.Length;
        foreach (var track in clip.Tracks) track.Apply((float)time);
    }

    /// <summary>Raises the events of a time range, loop by loop. A listener may start another clip.</summary>
    private void RaiseEvents(NamedClip clip, double from, double to)
    {
        if (clip.Events.Count == 0) return;
        var startCount = _startCount;
        for (var start = Math.Floor(Math.Max(0, from) / clip.Length) * clip.Length; start <= to && (clip.Loop || start == 0); start += clip.Length)
            foreach (var clipEvent in clip.Events)
            {
                var time = start + clipEvent.Time;
                if (time <= from || time > to) continue;
                clipEvent.Call();
                if (_startCount != startCount || !IsPlaying) return;
            }
    }
}
