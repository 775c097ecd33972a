namespace Eightfold;

/// <summary>Fades the window to black, changes the scene, and fades in the new one.</summary>
public sealed class Curtain : SceneComponent
{
    /// <summary>Maximum wait for the new scene's textures.</summary>
    private const float MostSecondsToPictures = 1;

    [FromTemplate] private Appearance Cloth { get; set; } = null!;

    /// <param name="change">Loads the next scene. Called when the window is black.</param>
    /// <param name="isDark">Whether the window is already black, so that no fade-out is needed.</param>
    public static void Fall(Action change, bool isDark = false)
    {
        // Each change has its own instance, as the previous one may still be fading in.
        var curtain = World.Assets.Template("ui/menu/curtain")!.CreateInactive().Get<Curtain>()!;
        curtain.Object.PersistAcrossScenes();
        var seconds = curtain.Cloth.Seconds;
        if (isDark) curtain.Cloth.Seconds = 0;
        curtain.Object.ActiveSelf = true;
        curtain.StartForLife(curtain.Change(change, curtain.Cloth.Seconds));
        curtain.Cloth.Seconds = seconds;
    }

    private IEnumerator<Wait> Change(Action change, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        var before = World.Scenes.Current;
        change();
        yield return Wait.For(() => World.Scenes.Current != before);
        // The first frames of a scene are the slowest, and are left out of the fade.
        yield return Wait.Frames(2);
        var start = World.Time.RealNow;
        yield return Wait.For(() => World.Assets.Atlas.IsComplete || World.Time.RealNow - start > MostSecondsToPictures);
        Cloth.Hide(Object.Destroy);
    }
}
