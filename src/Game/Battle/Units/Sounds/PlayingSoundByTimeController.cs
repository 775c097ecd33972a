namespace Eightfold;

/// <summary>A thing that makes itself heard from time to time. Stands beside its <see cref="SoundController"/>.</summary>
public sealed class PlayingSoundByTimeController : SceneComponent
{
    private SoundController _sounds = null!;

    public UnitSound Sound { get; set; } = new();

    /// <summary>Seconds, each with a sound of its own.</summary>
    public float[] SecondDelays { get; set; } = [];

    /// <summary>At once, and again after each delay; otherwise once after it.</summary>
    public bool IsLoop { get; set; } = true;

    protected override void OnCreated() => _sounds = Object.GetOrAdd<SoundController>();

    protected override void OnActivated()
    {
        foreach (var seconds in SecondDelays) Start(Repeat(seconds));
    }

    private IEnumerator<Wait> Repeat(float seconds)
    {
        if (!IsLoop) yield return Wait.Seconds(seconds);
        do
        {
            _sounds.PlayAudioFileGeneral(Sound);
            yield return Wait.Seconds(seconds);
        }
        while (IsLoop);
    }
}
