namespace Eightfold;

/// <summary>Intro in which the hero wakes up: the scene is seen through an opening eye, and the UI appears after the story dialog.</summary>
public sealed class WakingEye : SceneComponent
{
    /// <summary>Maximum wait for the scene's textures.</summary>
    private const float MostSecondsToPictures = 1;

    private const float SecondsOfCurtain = 0.25f, SecondsToScreens = 0.6f;

    /// <summary>
    /// Steps of the eye's opening: size of the hole, and seconds until it is reached. The eye almost closes once, and
    /// finally opens beyond the corners of the screen.
    /// </summary>
    private static readonly (float Hole, float Seconds)[] Blinks = [(0.5f, 0.9f), (0.08f, 0.4f), (1.6f, 2.2f)];

    protected override void OnFirstFrame()
    {
        if (!TutorialManager.IsStoryTold && TutorialManagerNew.Step != TutorialManagerNew.STEP_CAMPAIGN11) return;
        Start(Open(Object.Get<VisionEye>()!));
        Start(ShowScreens(MainMenuCanvas.Instance!.Object.GetOrAdd<Group>()));
    }

    private IEnumerator<Wait> Open(VisionEye eye)
    {
        (eye.HoleSize, eye.Enabled) = (0, true);
        var latest = World.Time.RealNow + MostSecondsToPictures;
        yield return Wait.For(() => World.Assets.Atlas.IsComplete || World.Time.RealNow > latest);
        yield return Wait.Seconds(SecondsOfCurtain);
        foreach (var (hole, seconds) in Blinks)
        {
            Object.Count(eye.HoleSize, hole, seconds, size => eye.HoleSize = size);
            yield return Wait.Seconds(seconds);
        }
        eye.Enabled = false;
    }

    private IEnumerator<Wait> ShowScreens(Group screens)
    {
        screens.Alpha = 0;
        yield return Wait.For(static () => !TutorialManager.IsStoryTold);
        screens.FadeTo(1, SecondsToScreens);
    }
}
