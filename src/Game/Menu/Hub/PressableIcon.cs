/*
 * Plays the clip named by AnimationName on activation, stops it on pointer down, and plays it
 * again once the pointer goes out.
 */
namespace Eightfold;

/// <summary>Animated icon that stands still while it is pressed.</summary>
public sealed class PressableIcon : SceneComponent
{
    public string AnimationName { get; set; } = "idle";

    [FromTemplate] private ClipPlayer Graphic { get; set; } = null!;

    public void OnPointerDown()
    {
        Graphic.Play(AnimationName);
        Graphic.Stop();
    }

    public void OnPointerOut() => Graphic.Play(AnimationName);

    protected override void OnActivated() => Graphic.Play(AnimationName);
}
