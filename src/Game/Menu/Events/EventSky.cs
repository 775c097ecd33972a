namespace Eightfold;

/// <summary>Background of event pages, with its own music; if it has none, the hub's music continues.</summary>
public sealed class EventSky : SceneComponent
{
    public SoundClip? Music { get; set; }

    protected override void OnActivated() => SoundManager.Instance.PlayOnceSettled(Music);

    protected override void OnDeactivated()
    {
        if (Music is not null) SoundManager.Instance.PlayOnceSettled(null);
    }
}
