namespace Eightfold.Engine;

/// <summary>
/// Plays the <see cref="NamedClip"/>s of its object, one at a time. One that has played through leaves everything as it is at
/// its end.
/// </summary>
public sealed class ClipPlayer : SceneComponent
{
    private NamedClip? _clip;
    private double _time;
    private int _starts;

    public List<NamedClip> Clips { get; } = [];

    /// <summary>The clip that begins whenever the object is switched on.</summary>
    public string? OnActivation { get; set; }

    /// <summary>Goes on while the game is paused.</summary>
    public bool RealTime { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>A clip that doesn't loop has played through.</summary>
    public Listeners<NamedClip> Ended { get; } = new();

    /// <summary>The clip that plays or was the last to play; null before the first.</summary>
    public NamedClip? Current => _clip;

    public bool IsPlaying { get; private set; }

    /// <summary>1 when it has played through once; a loop counts on.</summary>
    public float NormalizedTime => _clip is null ? 0 : (float)(_time / _clip.Length);

    /// <summary>Starts a clip from its beginning, which shows at once.</summary>
    public void Play(string name)
    {
        if (Clips.Find(clip => clip.Name == name) is not { } found)
        {
            Log.Error($"{Object.Path} has no clip \"{name}\"");
            return;
        }
        (_clip, _time, IsPlaying) = (found, 0, true);
        _starts++;
        Show(found, 0);
        Call(found, -1, 0);
    }

    /// <summary>Stops where it is.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnActivated()
    {
        if (OnActivation is not null) Play(OnActivation);
    }

    protected internal override void OnDeactivated() => Stop();

    protected internal override void OnEveryFrame()
    {
        if (!IsPlaying || _clip is not { } clip) return;
        var (before, starts) = (_time, _starts);
        _time += (RealTime ? (float)Clock.FrameLength : World.Time.Delta) * Speed;
        var isOver = !clip.Loop && _time >= clip.Length;
        if (isOver) _time = clip.Length;
        Show(clip, _time);
        Call(clip, before, _time);
        if (!isOver || !IsPlaying || _starts != starts) return;
        IsPlaying = false;
        Ended.Tell(clip);
    }

    private static void Show(NamedClip clip, double time)
    {
        if (clip.Loop) time %= clip.Length;
        foreach (var track in clip.Tracks) track.Show((float)time);
    }

    /// <summary>Makes the calls of the time that passed, round by round; one of them may start another clip.</summary>
    private void Call(NamedClip clip, double after, double until)
    {
        if (clip.Events.Count == 0) return;
        var starts = _starts;
        for (var round = Math.Floor(Math.Max(0, after) / clip.Length) * clip.Length; round <= until && (clip.Loop || round == 0); round += clip.Length)
            foreach (var happening in clip.Events)
            {
                var time = round + happening.Time;
                if (time <= after || time > until) continue;
                happening.Call();
                if (_starts != starts || !IsPlaying) return;
            }
    }
}
