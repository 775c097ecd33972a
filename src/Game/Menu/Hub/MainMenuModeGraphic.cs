namespace Eightfold;

/// <summary>The star that turns on the way into the next battle. The first time it is seen, it comes in with sparks.</summary>
public sealed class MainMenuModeGraphic : SceneComponent
{
    private static bool _wasSeen;

    [FromTemplate] private ClipPlayer Graphic { get; set; } = null!;

    [FromTemplate] private ParticleEmitter AppearVfx { get; set; } = null!;

    /// <summary>Not while the story of the beginning is told.</summary>
    public void SpawnVfx()
    {
        if (!TutorialManager.IsStoryTold) AppearVfx.Play();
    }

    protected override void OnActivated()
    {
        Graphic.Play(_wasSeen ? "idle" : "appear");
        _wasSeen = true;
    }
}
