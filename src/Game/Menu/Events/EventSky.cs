namespace Eightfold;

/// <summary>What lies behind the pages of a season, and its music. Without one the hub's plays on.</summary>
public sealed class EventSky : SceneComponent
{
    public SoundClip? Music { get; set; }

    protected override void OnActivated() => SoundManager.Instance.PlayOnceSettled(Music);

    protected override void OnDeactivated()
    {
        if (Music is not null) SoundManager.Instance.PlayOnceSettled(null);
    }
}
