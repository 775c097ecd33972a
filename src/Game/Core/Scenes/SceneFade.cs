namespace Eightfold;

/// <summary>Fades the window to black, changes the scene, and fades in the new one.</summary>
public sealed class SceneFade : SceneComponent
{
    /// <summary>Maximum wait for the new scene's textures.</summary>
    private const float MaxTextureWaitSeconds = 1;

    /// <summary>Covers the window.</summary>
    [FromTemplate] private ShowHideAnimation BlackImage { get; set; } = null!;

    /// <param name="change">Loads the next scene. Called when the window is black.</param>
    /// <param name="isBlack">Whether the window is already black, so that no fade-out is needed.</param>
    public static void ChangeScene(Action change, bool isBlack = false)
    {
        // Each change has its own instance, as the previous one may still be fading in.
        var fade = World.Assets.Template("ui/menu/curtain")!.CreateInactive().Get<SceneFade>()!;
        fade.Object.PersistAcrossScenes();
        var seconds = fade.BlackImage.Seconds;
        if (isBlack) fade.BlackImage.Seconds = 0;
        fade.Object.ActiveSelf = true;
        fade.StartPersistent(fade.FadeAndChange(change, fade.BlackImage.Seconds));
        fade.BlackImage.Seconds = seconds;
    }

    private IEnumerator<Wait> FadeAndChange(Action change, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        var before = World.Scenes.Current;
        change();
        yield return Wait.For(() => World.Scenes.Current != before);
        // The first frames of a scene are the slowest, and are left out of the fade.
        yield return Wait.Frames(2);
        var start = World.Time.UnscaledNow;
        yield return Wait.For(() => World.Assets.Atlas.IsComplete || World.Time.UnscaledNow - start > MaxTextureWaitSeconds);
        BlackImage.Hide(Object.Destroy);
    }
}
