namespace Eightfold;

/// <summary>Plays the entrance animation of a list entry. The delay grows with the entry's index, so that entries appear one after another.</summary>
public sealed class AnimationSlotController : SceneComponent
{
    private const float DelayStart = 0.1f;
    private const float DelayPerEntry = 0.05f;

    [FromTemplate] private ShowHideAnimation Anima { get; set; } = null!;

    protected override void OnActivated()
    {
        Anima.Delay = DelayStart + Transform.SiblingIndex * DelayPerEntry;
        Anima.Show();
    }
}
