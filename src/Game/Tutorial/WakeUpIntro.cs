namespace Eightfold;

/// <summary>Intro in which the hero wakes up: the scene is seen through an opening eye, and the UI appears after the story dialog.</summary>
public sealed class WakeUpIntro : SceneComponent
{
    /// <summary>Maximum wait for the scene's textures.</summary>
    private const float MaxTextureWaitSeconds = 1;

    private const float SceneFadeSeconds = 0.25f, UiFadeSeconds = 0.6f;

    /// <summary>
    /// Steps of the eye's opening: size of the hole, and seconds until it is reached. The eye almost closes once, and
    /// finally opens beyond the corners of the screen.
    /// </summary>
    private static readonly (float Hole, float Seconds)[] EyeMovements = [(0.5f, 0.9f), (0.08f, 0.4f), (1.6f, 2.2f)];

    protected override void OnFirstFrame()
    {
        if (!TutorialManager.IsStoryRunning && TutorialManagerNew.CurrentStep != TutorialManagerNew.FirstStageStep) return;
        Start(OpenEye(Object.Get<VisionEye>()!));
        Start(ShowUi(MainMenuCanvas.Instance!.Object.GetOrAdd<UiGroup>()));
    }

    private IEnumerator<Wait> OpenEye(VisionEye eye)
    {
        (eye.HoleSize, eye.Enabled) = (0, true);
        var deadline = World.Time.UnscaledNow + MaxTextureWaitSeconds;
        yield return Wait.For(() => World.Assets.Atlas.IsComplete || World.Time.UnscaledNow > deadline);
        yield return Wait.Seconds(SceneFadeSeconds);
        foreach (var (hole, seconds) in EyeMovements)
        {
            Object.AnimateNumber(eye.HoleSize, hole, seconds, size => eye.HoleSize = size);
            yield return Wait.Seconds(seconds);
        }
        eye.Enabled = false;
    }

    private IEnumerator<Wait> ShowUi(UiGroup ui)
    {
        ui.Alpha = 0;
        yield return Wait.For(static () => !TutorialManager.IsStoryRunning);
        ui.FadeTo(1, UiFadeSeconds);
    }
}
