namespace Eightfold;

/// <summary>Background of event pages, with its own music; if it has none, the hub's music continues.</summary>
public sealed class EventBackground : SceneComponent
{
    public SoundClip? Music { get; set; }

    protected override void OnActivated() => SoundManager.Instance.PlayMusicDelayed(Music);

    protected override void OnDeactivated()
    {
        if (Music is not null) SoundManager.Instance.PlayMusicDelayed(null);
    }
}
