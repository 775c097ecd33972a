namespace Eightfold;

/// <summary>Lets the entries of a list arrive one after another: each waits for those before it.</summary>
public sealed class AnimationSlotController : SceneComponent
{
    private const float DelayStart = 0.1f;
    private const float Delay = 0.05f;

    [FromTemplate] private Appearance Anima { get; set; } = null!;

    protected override void OnActivated()
    {
        Anima.Delay = DelayStart + Transform.SiblingIndex * Delay;
        Anima.Show();
    }
}
