namespace Eightfold;

/// <summary>Rotating star on the campaign button. The first time it is shown, it has an entrance animation.</summary>
public sealed class CampaignButtonStar : SceneComponent
{
    private static bool _wasSeen;

    [FromTemplate] private ClipPlayer Graphic { get; set; } = null!;

    [FromTemplate] private ParticleEmitter Sparks { get; set; } = null!;

    /// <summary>Emits sparks, except during the story at the beginning of the tutorial.</summary>
    public void SpawnVfx()
    {
        if (!TutorialManager.IsStoryRunning) Sparks.Play();
    }

    protected override void OnActivated()
    {
        Graphic.Play(_wasSeen ? "idle" : "appear");
        _wasSeen = true;
    }
}
