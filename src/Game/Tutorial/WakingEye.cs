namespace Eightfold;

/// <summary>Who wakes from the dream sees his home through an eye that opens.</summary>
public sealed class WakingEye : SceneComponent
{
    private const float SecondsToOpen = 4;

    /// <summary>Then even the corners are clear.</summary>
    private const float Open = 1.6f;

    protected override void OnFirstFrame()
    {
        if (!TutorialManager.IsStoryTold) return;
        var eye = Object.Get<VisionEye>()!;
        Object.Count(0, Open, SecondsToOpen, hole => (eye.HoleSize, eye.Enabled) = (hole, hole < Open));
    }
}
