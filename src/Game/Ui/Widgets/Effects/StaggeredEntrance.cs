namespace Eightfold;

/// <summary>Plays the entrance animation of a list entry. The delay grows with the entry's index, so that entries appear one after another.</summary>
public sealed class StaggeredEntrance : SceneComponent
{
    private const float FirstDelaySeconds = 0.1f;
    private const float DelaySecondsPerEntry = 0.05f;

    [FromTemplate] private ShowHideAnimation Entrance { get; set; } = null!;

    protected override void OnActivated()
    {
        Entrance.Delay = FirstDelaySeconds + Transform.SiblingIndex * DelaySecondsPerEntry;
        Entrance.Show();
    }
}
