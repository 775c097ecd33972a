namespace Eightfold;

/// <summary>Background of event pages, with its own music; if it has none, the hub's music continues.</summary>
public sealed class EventBackground : SceneComponent
{
    public SoundClip? Music { get; set; }

    protected override void OnActivated() => SoundManager.Instance.PlayMusicDelayed(Music);

    protected override void OnDeactivated()
    {
        // Another background may be visible: that of the next page, or of the page behind a popup.
        var visibleMusic = World.Scenes.Find<EventBackground>().OrNull()?.Music;
        if (Music is not null || visibleMusic is not null) SoundManager.Instance.PlayMusicDelayed(visibleMusic);
    }
}
