/*
 * Plays the clip on activation and when the pointer leaves.
 */
namespace Eightfold;

/// <summary>Animated icon that stands still while it is pressed.</summary>
public sealed class AdsAnimController : SceneComponent
{
    public string AdsAnimName { get; set; } = "idle";

    [FromTemplate] private ClipPlayer Graphic { get; set; } = null!;

    public void OnPointerDown()
    {
        // Played first so that the icon stops in the clip currently named by AdsAnimName.
        Graphic.Play(AdsAnimName);
        Graphic.Stop();
    }

    public void OnPointerOut() => Graphic.Play(AdsAnimName);

    protected override void OnActivated() => Graphic.Play(AdsAnimName);
}
