namespace Eightfold;

/// <summary>Plays a sound at intervals. Belongs on the same object as the <see cref="SoundController"/>.</summary>
public sealed class IntervalSounds : SceneComponent
{
    private SoundController _sounds = null!;

    public UnitSound Sound { get; set; } = new();

    /// <summary>Intervals in seconds. The sound is played independently for each of them.</summary>
    public float[] IntervalSeconds { get; set; } = [];

    /// <summary>Whether to play the sound at once and then at each interval. Otherwise it is played once, after the interval.</summary>
    public bool IsLoop { get; set; } = true;

    protected override void OnCreated() => _sounds = Object.GetOrAdd<SoundController>();

    protected override void OnActivated()
    {
        foreach (var seconds in IntervalSeconds) Start(Repeat(seconds));
    }

    private IEnumerator<Wait> Repeat(float seconds)
    {
        if (!IsLoop) yield return Wait.Seconds(seconds);
        do
        {
            _sounds.Play(Sound);
            yield return Wait.Seconds(seconds);
        }
        while (IsLoop);
    }
}
